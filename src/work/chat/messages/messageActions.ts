import { recordsOf } from '~/app/base/records/read';
import { messageContent } from '../../data/records/messageRecords';
import type { GroupChatMessage } from '../../data/records/WorkRecords';

export interface MessageAction {
  id: 'retry' | 'terminate';
  label: string;
}

const isOffered = (action: { id?: string; label?: string }): action is MessageAction =>
  (action.id === 'retry' || action.id === 'terminate') && !!action.label;

/** What the service offers to do about a piece of work. */
export function messageActions(message: GroupChatMessage): MessageAction[] {
  const { actions, contentJson } = messageContent(message);
  return message.task_id ? recordsOf(actions ?? contentJson?.actions).filter(isOffered) : [];
}
