import type { ContextTaskRef } from '~/chat/engine/store/A2AState';
import type { A2AClient } from '~/chat/engine/client/A2AClient';
import { isUnknownTask } from '~/chat/engine/client/a2aErrors';
import { createJsonRpcRequest } from '~/chat/engine/client/createJsonRpcRequest';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import type { A2ATask } from '~/chat/engine/protocol/StreamEvent';
import { isTaskActive } from '~/chat/engine/protocol/taskStates';
import { addedRounds } from './addedRounds';
import { taskSnapshotToQAItems } from './taskSnapshotToQAItems';

/** A conversation may hold a thousand tasks; more requests than this at a time would only wait for each other. */
const AT_A_TIME = 8;

interface ReadOptions {
  client: A2AClient;
  contextId: string;
  workAgent?: boolean;
  /** Asked before each request: a reader that isn't wanted any more asks for nothing further. */
  isWanted?: () => boolean;
}

type Items = ReturnType<typeof taskSnapshotToQAItems>;

async function readTask(
  entry: ContextTaskRef,
  { client, contextId, workAgent }: ReadOptions,
): Promise<Items> {
  const place = entry.contextId || contextId;
  const request = createJsonRpcRequest('tasks/get', { id: entry.taskId, contextId: place });
  let task: A2ATask | null | undefined;
  try {
    task = (await client.getTask<A2ATask>(request)).result;
  } catch (error) {
    // It was filed, but its question never reached the agent.
    if (isUnknownTask(error)) return [];
    throw error;
  }
  if (typeof task?.status?.state !== 'string' || (task.id && task.id !== entry.taskId)) {
    throw new Error('Invalid task snapshot');
  }
  const items = taskSnapshotToQAItems(task, { entry, contextId: place, workAgent });
  if (items.length === 0 && isTaskActive(task.status.state)) {
    throw new Error('Running task snapshot has no recoverable question');
  }
  return items;
}

/** The questions of these tasks in their order; all that the agent knows, or none. `firstIndex` is the place of the first, from 1. */
export async function readStoredTasks(
  entries: ContextTaskRef[],
  options: ReadOptions,
  firstIndex = 1,
): Promise<QAItem[]> {
  const byTask: Items[] = [];
  const { isWanted = () => true } = options;
  let next = 0;
  const work = async () => {
    while (next < entries.length && isWanted()) {
      const position = next++;
      try {
        byTask[position] = await readTask(entries[position], options);
      } catch (error) {
        next = entries.length;
        throw error;
      }
    }
  };
  await Promise.all(Array.from({ length: AT_A_TIME }, work));
  const added = addedRounds(options.contextId);
  return byTask.flat().map((item, position) => ({
    ...item,
    ...(added.includes(item.taskId) && { isAdded: true }),
    questionIndex: firstIndex + position,
  }));
}
