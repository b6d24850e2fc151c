import { recordsOf } from '~/app/base/records/read';
import { wait } from '~/app/base/wait';
import type { A2AClient } from '../client/A2AClient';
import { isPreparing, isUnknownTask } from '../client/a2aErrors';
import { taskCompletedAt } from '../protocol/answerTime';
import { createJsonRpcRequest } from '../client/createJsonRpcRequest';
import { answerArtifact } from '../client/handleStreamResponse';
import type { A2ATask, ResubscribeParams, TaskState } from '../protocol/StreamEvent';
import { isTaskFinished } from '../protocol/taskStates';
import { hasAnswerContent, soundTree, type UIState } from '../protocol/UIState';

const ATTEMPTS = 6;

const callOptions = ({ id }: ResubscribeParams) => ({ headers: { 'X-Routing-Key': id } });

/** A task can't be cancelled while the agent still prepares it: asked again, ever more slowly. */
async function requestCancel(client: A2AClient, params: ResubscribeParams, isWanted: () => boolean) {
  for (let attempt = 1; isWanted(); attempt += 1) {
    const request = createJsonRpcRequest('tasks/cancel', params);
    try {
      return (await client.cancelTask<A2ATask>(request, callOptions(params))).result ?? undefined;
    } catch (error) {
      if (!isPreparing(error) || attempt === ATTEMPTS) throw error;
      await wait(Math.min(1200, 200 * 2 ** (attempt - 1)));
    }
  }
  return undefined;
}

/**
 * Stops a task and gives its last state; "unknown" when the service has no such task, nothing when the stop couldn't be
 * confirmed. A task that refuses may have ended by itself, so it is asked for once.
 */
export async function cancelTask(
  client: A2AClient,
  params: ResubscribeParams,
  isWanted: () => boolean,
): Promise<A2ATask | 'unknown' | undefined> {
  try {
    return await requestCancel(client, params, isWanted);
  } catch (error) {
    console.error('[ChatListItem] Failed to cancel task:', error);
    if (isPreparing(error)) return undefined;
  }
  try {
    const request = createJsonRpcRequest('tasks/get', params);
    return (await client.getTask<A2ATask>(request, callOptions(params))).result ?? undefined;
  } catch (error) {
    return isUnknownTask(error) ? 'unknown' : undefined;
  }
}

interface StoppedAnswer {
  taskState: TaskState;
  completedAt?: string;
  uiState?: UIState;
}

/** What a stop's reply says about the task; nothing when it doesn't confirm the end of this very task. */
export function readStoppedAnswer(
  task: A2ATask | 'unknown' | undefined,
  taskId: string,
  contextIds: (string | undefined)[],
): StoppedAnswer | undefined {
  // A task that the service never had has nothing left to stop.
  if (task === 'unknown') return { taskState: 'canceled' };
  const state = task?.status?.state;
  if (!task || task.id !== taskId || !state || !isTaskFinished(state)) return undefined;
  if (task.contextId && !contextIds.includes(task.contextId)) return undefined;
  if (task.artifacts && !Array.isArray(task.artifacts)) return undefined;
  const uiState = recordsOf(answerArtifact(task)?.parts).find((part) => part.kind === 'data')?.data?.__ui__;
  return {
    taskState: state,
    completedAt: taskCompletedAt(task.status),
    ...(uiState && hasAnswerContent(uiState) && { uiState: soundTree(uiState) }),
  };
}
