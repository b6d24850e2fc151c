import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { getShare, listContextTasks } from '~/chat/engine/services/chatDataApi';
import { appStore } from '~/chat/engine/store/store';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { resetConversation } from '~/chat/session/resetConversation';
import { MOST_TASKS, restoreMode, restoreSkill } from '~/chat/stored/loadConversation';
import { readStoredTasks } from '~/chat/stored/readStoredTasks';

async function readShared(shareId: string, isWanted: () => boolean) {
  const { code, data } = await getShare({ shareId, businessCode: DEFAULT_BUSINESS_CODE });
  const contextId = data?.contextId;
  if (Number(code) !== 200 || !contextId) throw new Error(`share-code-${code}`);
  const tasks = await listContextTasks({ contextId, pageSize: MOST_TASKS, pageNo: 1 });
  if (Number(tasks.code) !== 200 || !tasks.data) throw new Error(`task-list-code-${tasks.code}`);
  const client = appStore.getState().a2a.a2aClient;
  return client ? readStoredTasks(tasks.data, { client, contextId, isWanted }) : [];
}

/** Shows somebody else's rounds as the beginning of a conversation of one's own. */
export async function openSharedConversation(shareId: string, isWanted: () => boolean): Promise<void> {
  const contextId = resetConversation();
  const isCurrent = () => isWanted() && appStore.getState().a2a.contextId === contextId;
  try {
    const items = await readShared(shareId, isCurrent);
    if (!isCurrent()) return;
    const last = items[items.length - 1];
    restoreMode(last);
    restoreSkill(last?.selectedSkillIds?.[0], isCurrent);
    appStore.dispatch(a2aActions.updateStorage(items));
  } catch (error) {
    console.error('Shared conversation could not be loaded', error);
    if (isCurrent()) void showToast(translate('sharedConversationFailed'), { duration: 2000 });
  }
}
