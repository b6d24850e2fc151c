import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { loadA2AHistory } from '~/chat/stored/loadA2AHistory';

const AT_A_TIME = 5;

/** Puts the rounds before the first one in front of it; false when there is nothing new. Only screens that open a conversation in part list its tasks. */
export async function loadEarlierTasks(): Promise<boolean> {
  const { qaList, taskIds, contextId, chatLoading } = appStore.getState().a2a;
  if (chatLoading) return false;
  const position = taskIds.findIndex(({ taskId }) => taskId === qaList[0]?.taskId);
  if (position <= 0) {
    void showToast(translate('NoMoreData'), { icon: 'fail' });
    return false;
  }
  const first = Math.max(0, position - AT_A_TIME);
  const earlier = taskIds
    .slice(first, position)
    .map((task, place) => ({ ...task, index: first + place + 1 }));
  const items = await loadA2AHistory(contextId, earlier);
  const { a2a } = appStore.getState();
  if (a2a.contextId !== contextId) return false;
  if (!items) {
    void showToast(translate('refreshFailed'), { icon: 'fail' });
    return false;
  }
  appStore.dispatch(a2aActions.updateStorage([...items, ...a2a.qaList]));
  return true;
}
