import { openChatWithHandoff } from '~/chat/engine/conversation/assistantHandoff';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { personalAssistantChatPath } from '~/chat/partners/personalAssistantChatPath';
import { dropOpenedConversation } from '~/chat/session/dropOpenedConversation';
import { loadConversation } from '~/chat/stored/loadConversation';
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
    leaveNamedConversation(navigate);
    close();
  } else if (!outcome.stale) void showToast(translate('refreshFailed'), { icon: 'fail' });
}
