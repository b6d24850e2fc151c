import { recordsOf } from '~/app/base/records/read';
import { messageContent } from '../../data/records/messageRecords';
import type { GroupChatMessage } from '../../data/records/WorkRecords';

export interface MessageAction {
  id: 'retry' | 'terminate';
  label: string;
}

const isOffered = (action: { id?: string; label?: string }): action is MessageAction =>
  (action.id === 'retry' || action.id === 'terminate') && !!action.label;

/** Where somebody has to decide how it goes on. */
const STUCK = ['failed', 'pending_assignment'];

/** What the service offers to do about a piece of work, unless that has gone on meanwhile. */
export function messageActions(
  message: GroupChatMessage,
  todoStatuses: ReadonlyMap<string, string>,
): MessageAction[] {
  const { actions, contentJson } = messageContent(message);
  const status = todoStatuses.get(message.task_id ?? '');
  if (!message.task_id || (status && !STUCK.includes(status))) return [];
  return recordsOf(actions ?? contentJson?.actions).filter(isOffered);
}
