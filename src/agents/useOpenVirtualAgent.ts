/*
 * Opens an agent's stored conversation in the chat. Reading and showing are kept apart:
 * readConversation gathers the client, the tasks and the last rounds into one value, and only then
 * does showInChat write to the store. Between the two, the hook checks that this opening is still
 * the latest, so a slow read can't replace a conversation that was opened after it.
 */
import { useTranslation } from 'react-i18next';
import { useLatest } from '~/app/net/useLatest';
import type { A2AClient } from '~/chat/engine/client/A2AClient';
import { createAgentClient } from '~/chat/engine/client/createAgentClient';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { listContextTasks } from '~/chat/engine/services/chatDataApi';
import type { ContextTaskRef } from '~/chat/engine/store/A2AState';
import { a2aActions } from '~/chat/engine/store/a2aSlice';
import { appStore } from '~/chat/engine/store/store';
import { prepareChat } from '~/chat/session/preparedChat';
import { resetConversation } from '~/chat/session/resetConversation';
import { MOST_TASKS, restoreMode } from '~/chat/stored/loadConversation';
import { readStoredTasks } from '~/chat/stored/readStoredTasks';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { rememberVirtualAgent } from '~/chat/stored/virtualAgents';
import { showToast } from '~/ui/showToast';
import { waitWithToast } from '~/ui/waitWithToast';
import type { VirtualAgent } from './virtualAgentApi';

/** The chat brings the earlier ones when its list is pulled down. */
const ROUNDS_AT_FIRST = 5;

interface StoredConversation {
  client: A2AClient;
  tasks: ContextTaskRef[];
  rounds: QAItem[];
}

async function readConversation({ contextId }: VirtualAgent, url: string): Promise<StoredConversation> {
  const client = createAgentClient({ url });
  const { code, data } = await listContextTasks({ contextId, pageSize: MOST_TASKS, pageNo: 1 });
  // An empty list passes, as an agent without questions can be opened too; missing data counts as
  // a failure even with code 200.
  if (Number(code) !== 200 || !data) throw new Error(`Tasks of an agent: ${code}`);
  // Numbered from 1 over the whole list before it is cut, so that the last rounds keep their true
  // places. Of 12 tasks the last five carry 8 to 12, and 8 is handed on as the first index;
  // without tasks that index is undefined.
  const tasks = data.map((task, position) => ({ ...task, index: position + 1 }));
  const last = tasks.slice(-ROUNDS_AT_FIRST);
  const rounds = await readStoredTasks(last, { client, contextId }, last[0]?.index);
  return { client, tasks, rounds };
}

/**
 * Runs without awaiting, so no other opening can come between its steps. The reset stands first
 * because it sets up the context and client that the later steps fill.
 */
function showInChat(agent: VirtualAgent, url: string, conversation: StoredConversation): void {
  const { client, tasks, rounds } = conversation;
  const { dispatch } = appStore;
  resetConversation({ contextId: agent.contextId, client });
  dispatch(a2aActions.setTaskIds(tasks));
  // A copy, so the caller's agent stays unchanged. The url is written last and replaces one that
  // the config already has.
  const descriptor = { ...agent, config: { ...agent.config, url } };
  rememberVirtualAgent(agent.contextId, descriptor);
  dispatch(a2aActions.setQaContextInfo(descriptor));
  restoreMode(rounds.at(-1));
  dispatch(a2aActions.updateStorage(rounds));
  prepareChat(agent.contextId);
}

/**
 * Puts an agent's conversation into the chat, once it has been read: until then, and when that fails, the chat keeps
 * what it has. True when the chat holds it.
 */
export function useOpenVirtualAgent() {
  const { t } = useTranslation();
  const latest = useLatest();
  return async (agent: VirtualAgent, url: string | undefined): Promise<boolean> => {
    // Taken before the wait and asked again after it: an opening that was overtaken neither writes
    // to the chat nor shows the failure toast, and it returns false.
    const isLatest = latest();
    try {
      // Thrown inside the try, so that a missing url or agentId ends in the same toast and false
      // as a failed read, before any request is made.
      if (!url || !agent.agentId) throw new Error('The agent has no address');
      const conversation = await waitWithToast(t('loading'), failWhenLate(readConversation(agent, url)));
      if (isLatest()) showInChat(agent, url, conversation);
      return isLatest();
    } catch (error) {
      console.error('Conversation of an agent could not be read', error);
      if (isLatest()) void showToast(t('Agent_GetTaskListFail'), { icon: 'fail' });
      return false;
    }
  };
}
