import { recordsOf } from '~/app/base/records/read';
import { openChatWithHandoff } from '~/chat/engine/conversation/assistantHandoff';
import { hasActiveQuestion, isBusy } from '~/chat/engine/conversation/sendLock';
import { listContextTasks } from '~/chat/engine/services/chatDataApi';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { personalAssistantChatPath } from '~/chat/partners/personalAssistantChatPath';
import { dropOpenedConversation } from '~/chat/session/dropOpenedConversation';
import { loadA2AHistory } from '~/chat/stored/loadA2AHistory';
import { loadConversation, MOST_TASKS } from '~/chat/stored/loadConversation';
import { translate } from '~/i18n/translate';
import { showToast } from '~/ui/showToast';
import { waitWithToast } from '~/ui/waitWithToast';
import type { SessionListItem } from './rows/SessionListItem';

interface OpenOptions {
  navigate: (path: string, options?: { replace: boolean }) => void;
  /** Closes the drawer, which stays open when the conversation can't be loaded. */
  close: () => void;
}

/** An address that still names the conversation before would lead nowhere when its notice is tapped again. */
function leaveNamedConversation(navigate: OpenOptions['navigate']): void {
  const [path, search] = window.location.hash.slice(1).split('?');
  const query = new URLSearchParams(search);
  if (!query.has('contextId')) return;
  dropOpenedConversation(query);
  navigate(`${path}?${String(query)}`, { replace: true });
}

/** Puts what was asked elsewhere behind the conversation on the screen. What runs or is being written here isn't disturbed. */
async function catchUp(contextId: string): Promise<void> {
  const isKnown = ({ taskId }: { taskId: string }) =>
    appStore.getState().a2a.qaList.some((item) => item.taskId === taskId);
  const { data } = await listContextTasks({ contextId, pageNo: 1, pageSize: MOST_TASKS });
  const tasks = recordsOf(data).map((task, place) => ({ ...task, index: place + 1 }));
  const items = await loadA2AHistory(contextId, tasks.slice(tasks.map(isKnown).lastIndexOf(true) + 1));
  const { a2a } = appStore.getState();
  const news = items?.filter((item) => !isKnown(item));
  if (!news?.length || a2a.contextId !== contextId || isBusy(a2a)) return;
  const qaList = [...a2a.qaList, ...news];
  appStore.dispatch(a2aActions.updateStorage(qaList));
  appStore.dispatch(a2aActions.setChatLoading(hasActiveQuestion({ qaList, contextId })));
}

/** Goes on with an earlier conversation in the chat beside the drawer. */
export async function openSession(
  conversation: SessionListItem,
  { navigate, close }: OpenOptions,
): Promise<void> {
  const { contextId = '', personalAssistant } = conversation;
  const { a2a } = appStore.getState();
  window.__digitalHomeHistoryContext = contextId;
  const isWithPerson = !!personalAssistant || !!a2a.qaContextInfo.personalAssistant;
  if (contextId === a2a.contextId && a2a.qaList.length > 0) {
    close();
    if (!isWithPerson) await catchUp(contextId).catch(() => undefined);
    return;
  }
  // The address says with whom the chat talks.
  if (isWithPerson) {
    close();
    openChatWithHandoff({ path: personalAssistantChatPath(personalAssistant, conversation), navigate });
    return;
  }
  const outcome = await waitWithToast(translate('Loading'), loadConversation(contextId));
  if (outcome.success) {
    appStore.dispatch(a2aActions.setContextInfo(conversation));
    leaveNamedConversation(navigate);
    close();
  } else if (!outcome.stale) void showToast(translate('refreshFailed'), { icon: 'fail' });
}
