import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { readTasks } from '~/chat/stored/readTasks';

const AT_A_TIME = 5;

/** Puts the rounds before the first one in front of it; false when there is nothing new. Only screens that open a conversation in part list its tasks. */
export async function loadEarlierTasks(): Promise<boolean> {
  const { qaList, taskIds, contextId, chatLoading, a2aClient: client } = appStore.getState().a2a;
  if (chatLoading || !client) return false;
  const position = taskIds.findIndex(({ taskId }) => taskId === qaList[0]?.taskId);
  if (position <= 0) {
    void showToast(translate('NoMoreData'), { icon: 'fail' });
    return false;
  }
  const first = Math.max(0, position - AT_A_TIME);
  try {
    const items = await readTasks(taskIds.slice(first, position), { client, contextId }, first + 1);
    const { a2a } = appStore.getState();
    if (a2a.contextId !== contextId) return false;
    appStore.dispatch(a2aActions.updateStorage([...items, ...a2a.qaList]));
    return true;
  } catch (error) {
    console.error('Earlier rounds could not be loaded', error);
    void showToast(translate('refreshFailed'), { icon: 'fail' });
    return false;
  }
}
