import { isRecord, textOf } from '~/app/base/records/read';
import { checkTaskReply, readTasks } from './taskRequest';

interface UnreadCount {
  /** The task or alert. */
  source: string;
  count: number;
}

/** How many records of each task and alert the user hasn't read. */
export async function getTaskRecordUnreadCounts(): Promise<UnreadCount[]> {
  const reply = await readTasks('/api/scheduled/records/unread-counts');
  const list = Array.isArray(reply) ? reply : checkTaskReply(reply).data;
  if (!Array.isArray(list)) throw new Error('Invalid unread counts');
  return list.filter(isRecord).flatMap((entry) => {
    const source = textOf(entry.source);
    return source ? { source, count: Math.max(Number(entry.count) || 0, 0) } : [];
  });
}
