import { openChatWithHandoff } from '~/chat/engine/conversation/assistantHandoff';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { loadConversation } from '~/chat/stored/loadConversation';
import { translate } from '~/i18n/translate';
import { personalAssistantChatPath } from '~/markets/links/personalAssistantChatPath';
import { showToast } from '~/ui/showToast';
import { waitWithToast } from '~/ui/waitWithToast';
import type { SessionListItem } from './rows/SessionListItem';

interface OpenOptions {
  navigate: (path: string) => void;
  /** Closes the drawer, which stays open when the conversation can't be loaded. */
  close: () => void;
}

/** Goes on with an earlier conversation in the chat beside the drawer. */
export async function openSession(
  conversation: SessionListItem,
  { navigate, close }: OpenOptions,
): Promise<void> {
  const { contextId = '', personalAssistant } = conversation;
  const { a2a } = appStore.getState();
  window.__digitalHomeHistoryContext = contextId;
  if (contextId === a2a.contextId && a2a.qaList.length > 0) {
    close();
    return;
  }
  // The address says with whom the chat talks.
  if (personalAssistant || a2a.qaContextInfo.personalAssistant) {
    close();
    openChatWithHandoff({ path: personalAssistantChatPath(personalAssistant, conversation), navigate });
    return;
  }
  const outcome = await waitWithToast(translate('Loading'), loadConversation(contextId));
  if (outcome.success) {
    appStore.dispatch(a2aActions.setContextInfo(conversation));
    close();
  } else if (!outcome.stale) void showToast(translate('refreshFailed'), { icon: 'fail' });
}
