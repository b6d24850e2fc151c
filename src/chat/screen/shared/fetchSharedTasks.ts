import { newId } from '~/app/base/records/dataHelpers';
import { recordsOf } from '~/app/base/records/read';
import { ensureChatRuntimeClient } from '~/chat/engine/client/withChatRuntimeClient';
import { createJsonRpcRequest } from '~/chat/engine/client/createJsonRpcRequest';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import type { A2ATask } from '~/chat/engine/protocol/StreamEvent';
import { getMockShareTasks } from '~/chat/engine/services/sharedConversation';
import { taskSnapshotToQAItems } from '~/chat/stored/taskSnapshotToQAItems';

/** The rounds of shared tasks, in the order in which the tasks were asked for. Their reader needs no session. */
export async function fetchSharedTasks(taskIds: readonly string[]): Promise<QAItem[]> {
  const tasks = taskIds.map((id) => ({ id, createTime: Date.now() }));
  const samples = await getMockShareTasks(tasks);
  if (samples) return samples.flat();

  const client = await ensureChatRuntimeClient();
  const request = createJsonRpcRequest('getBatchTasks', { taskQueryParams: tasks });
  const { result } = await client.getTask<A2ATask[]>(request);
  if (!result) throw new Error('Shared tasks could not be read');
  return recordsOf(result)
    .sort((one, other) => taskIds.indexOf(one.id) - taskIds.indexOf(other.id))
    .flatMap((task) => taskSnapshotToQAItems(task, { entry: { taskId: task.id } }))
    .map((item, position) => ({ ...item, index: newId(), questionIndex: position + 1 }));
}
