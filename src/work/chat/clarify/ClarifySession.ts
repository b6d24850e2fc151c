import { recordOf, textOf } from '~/app/base/records/read';
import { isInputRequestMessage } from '../../data/records/messageRecords';
import {
  type GroupChatMessage,
  readMessage,
  readTask,
  type WorkSocketEvent,
  type WorkTask,
} from '../../data/records/WorkRecords';
import type { ClarifyDraft } from './clarifyAnswers';
import type { ClarifyReply } from './ClarifyTask';

/** A reply on its way, or the last one that failed: the same answers go out under the same id. */
interface ClarifyOperation {
  fingerprint: string;
  busy: boolean;
  payload: ClarifyReply;
  clientMsgId: string;
}

/** What the user has done about the requests of a chat; all screens that show them share it. */
export interface ClarifySession {
  drafts: Record<string, ClarifyDraft>;
  dismissed: Record<string, boolean>;
  completed: Record<string, boolean>;
  replies: Record<string, ClarifyReply>;
  errors: Record<string, string>;
  operations: Record<string, ClarifyOperation>;
  /** What the line has told and the lists don't know yet. */
  eventMessages: Record<string, GroupChatMessage>;
  eventTasks: Record<string, WorkTask>;
  /** The request that the user wants to see. */
  requested: string | null;
  focusKey: number;
}

export const emptySession: ClarifySession = {
  drafts: {},
  dismissed: {},
  completed: {},
  replies: {},
  errors: {},
  operations: {},
  eventMessages: {},
  eventTasks: {},
  requested: null,
  focusKey: 0,
};

interface Known {
  chatId: string;
  messages: readonly GroupChatMessage[];
  tasks: readonly WorkTask[];
}

/** Takes in what a frame tells of requests and answers; the session itself when that is nothing. */
export function takeEvent(session: ClarifySession, event: WorkSocketEvent, known: Known): ClarifySession {
  const { type, payload } = event;
  if (!type || !['chat:new', 'chat:updated', 'task:updated'].includes(type)) return session;
  const body = recordOf(payload?.message ?? payload?.task ?? payload);
  const id = [body.id, body.messageId, body.message_id, body.taskId, body.task_id].map(textOf).find(Boolean);
  const chatId = textOf(
    body.group_chat_id ?? body.groupChatId ?? payload?.group_chat_id ?? payload?.groupChatId,
  );
  if (!id || (chatId && chatId !== known.chatId)) return session;

  if (type === 'task:updated') {
    const before = session.eventTasks[id] ?? known.tasks.find((task) => task.id === id);
    const task = readTask(body);
    if ((!chatId && !before) || !task?.status) return session;
    return { ...session, eventTasks: { ...session.eventTasks, [id]: { ...before, ...task, id } } };
  }
  const before = session.eventMessages[id] ?? known.messages.find((message) => message.id === id);
  if (!chatId && !before) return session;
  const news = readMessage(body);
  const message = { ...before, ...news, id };
  if (typeof news?.content === 'string') message.content = { text: news.content, ...news.contentJson };
  if (!isInputRequestMessage(message) && message.kind !== 'clarify_reply') return session;
  return { ...session, eventMessages: { ...session.eventMessages, [id]: message } };
}
