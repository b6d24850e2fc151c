import { wait } from '~/app/base/wait';
import { isSessionError } from '~/app/net/sessionRecovery';
import { A2AClientJSONRPCError, isPreparing } from '~/chat/engine/client/a2aErrors';
import { createAgentClient } from '~/chat/engine/client/createAgentClient';
import { createJsonRpcRequest } from '~/chat/engine/client/createJsonRpcRequest';
import type { UnheardQuestion } from './unheardQuestion';

const FIRST_PAUSE_MS = 2000;
/** How long a question may be on its way before its agent knows it. */
const LONGEST_WAY_MS = 10_000;

/** Whether the agent knows the question. Only its own word counts: a broken line is tried again as long as it is wanted. */
export async function hasArrived(question: UnheardQuestion, isWanted: () => boolean): Promise<boolean> {
  const { taskId: id, contextId, agentUrl: url, sentAt } = question;
  if (!sentAt) return false;
  const client = createAgentClient({ url });
  for (let pauseMs = FIRST_PAUSE_MS; isWanted(); pauseMs *= 2) {
    try {
      await client.getTask(createJsonRpcRequest('tasks/get', { id, contextId }));
      return true;
    } catch (error) {
      if (isPreparing(error)) return true;
      // Agents have codes of their own for tasks that they don't know.
      const isUnknown = error instanceof A2AClientJSONRPCError && !isSessionError(error);
      if (isUnknown && Date.now() - sentAt > LONGEST_WAY_MS) return false;
    }
    await wait(pauseMs);
  }
  return true;
}
