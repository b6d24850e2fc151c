import { isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';
import { isInputRequestMessage, messageContent, readClarifyInput } from '../../data/records/messageRecords';
import { listOfAll, type ReadBy, recordReader, text } from '../../data/records/recordReader';
import { uniqueBy } from '../../data/records/workPages';
import type {
  GroupChatMessage,
  PendingAction,
  ProjectLedger,
  WorkTask,
} from '../../data/records/WorkRecords';

interface ClarifyOption {
  value: string;
  label: string;
  description: string;
}

export interface ClarifyQuestion {
  /** Always something; for lists. */
  id: string;
  /** As the service gave it, "" without one. */
  questionId: string;
  question: string;
  type: 'radio' | 'select' | 'textarea';
  options: ClarifyOption[];
  /** One may answer in one's own words, too. */
  allowCustom: boolean;
  customPlaceholder: string;
}

/** What an expert needs to know before it goes on. */
export interface ClarifyTask {
  inputId: string;
  questions: ClarifyQuestion[];
  taskTitle: string;
  /** The expert who asks. */
  recipient: string;
  messageId?: string;
}

const readAnswers = listOfAll(recordReader({ questionId: text, question: text, answer: text }));

/** The answers as a message carries them. */
export interface ClarifyReply {
  inputId: string;
  taskTitle?: string;
  answeredAt?: number;
  answers: ReadBy<typeof readAnswers>;
}

const first = (...values: unknown[]) => values.map(textOf).find(Boolean) ?? '';

const TYPES = ['radio', 'select', 'textarea'] as const;

export function readQuestions(raw: readonly unknown[]): ClarifyQuestion[] {
  return raw
    .filter(isRecord)
    .map((question, index) => {
      const { id, type, options } = question;
      const isMulti = question.multiSelect || question.multi_select;
      return {
        id: textOf(id) || `question-${index + 1}`,
        questionId: textOf(id),
        question: textOf(question.question),
        type: TYPES.find((one) => one === type) ?? (isMulti ? ('select' as const) : ('radio' as const)),
        options: listOf(options)
          .map(recordOf)
          .map(({ value, label, description }) => ({
            value: first(value, label),
            label: first(label, value),
            description: textOf(description),
          }))
          .filter(({ value }) => value),
        allowCustom: (question.allowCustom ?? question.allow_custom) !== false,
        customPlaceholder: first(question.customPlaceholder, question.custom_placeholder),
      };
    })
    .filter(({ question }) => question);
}

/** The answers that a message carries, if any. */
export function readClarifyReply(message: GroupChatMessage): ClarifyReply | undefined {
  const content = messageContent(message);
  const found = [content.clarify, content.contentJson?.clarify, message.contentJson?.clarify].find(Boolean);
  const { inputId, input_id, ...reply } = recordOf(found);
  const answers = readAnswers(reply.answers);
  return answers && { ...reply, inputId: first(inputId, input_id), answers };
}

interface Sources {
  chatId: string;
  messages: readonly GroupChatMessage[];
  pending: readonly PendingAction[];
  tasks: readonly WorkTask[];
}

interface Clarifications {
  tasks: ClarifyTask[];
  /** By the id of the request. */
  completed: Record<string, boolean>;
  replies: Record<string, ClarifyReply>;
}

/** The same request may stand in the chat, in the ledger and among what is pending. */
export function mergeClarifyTasks({ chatId, messages, pending, tasks }: Sources): Clarifications {
  const found = new Map<string, ClarifyTask>();
  const completed: Record<string, boolean> = {};
  const replies: Record<string, ClarifyReply> = {};

  const add = (source: PendingAction | WorkTask | GroupChatMessage, otherwise = '', messageId?: string) => {
    const input = readClarifyInput(source);
    const inputId = input.inputId || otherwise;
    const known = found.get(inputId);
    const questions = readQuestions(input.questions);
    if (!inputId || (!known && !questions.length)) return inputId;
    const { task_title, taskTitle, sender } = source as WorkTask;
    found.set(inputId, {
      ...known,
      inputId,
      questions: questions.length ? questions : (known?.questions ?? []),
      taskTitle: first(task_title, taskTitle, known?.taskTitle),
      recipient: first(sender?.name, known?.recipient),
      ...(messageId && { messageId }),
    });
    return inputId;
  };
  const isHere = ({ group_chat_id, groupChatId }: WorkTask) =>
    [chatId, ''].includes(group_chat_id || groupChatId || '');

  for (const action of pending) if (action.kind === 'awaiting_input' && isHere(action)) add(action);
  for (const task of tasks) if (task.status === 'awaiting_input' && isHere(task)) add(task);
  for (const message of messages) {
    const reply = readClarifyReply(message);
    if (reply?.inputId) {
      completed[reply.inputId] = true;
      replies[reply.inputId] = reply;
    }
    if (!isInputRequestMessage(message)) continue;
    const inputId = add(message, message.id, message.id);
    if (message.status === 'complete') completed[inputId] = true;
  }
  return { tasks: [...found.values()], completed, replies };
}

/** Of one chat, and those that belong to none. */
export function tasksOfChat({ tasks = [], group_chats = [] }: ProjectLedger, chatId: string): WorkTask[] {
  const own = group_chats.filter(({ group_chat_id, id }) => (group_chat_id || id) === chatId);
  return uniqueBy([...tasks, ...own.flatMap((chat) => chat.tasks ?? [])], 'id');
}
