import { isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';
import type { GroupChatMessage, MessageExtras } from './WorkRecords';

export const messageContent = ({ content }: Pick<GroupChatMessage, 'content'>): MessageExtras =>
  isRecord(content) ? content : {};

/** An expert asks the user for something. */
export const isInputRequestMessage = ({ kind }: Pick<GroupChatMessage, 'kind'>): boolean =>
  kind === 'waiting' || kind === 'awaiting_input';

interface InputRequest {
  inputId: string;
  /** As the service writes them. */
  questions: unknown[];
}

/** What a message, a to-do or a pending action asks for; services put it in several places. */
export function readClarifyInput(item: object): InputRequest {
  const own = recordOf(item);
  const content = isRecord(own.content) ? own.content : own;
  const places = [content, content.contentJson, own.contentJson].flatMap((place) => {
    const record = recordOf(place);
    return [record.input, record.clarify, record.needs_input, place];
  });
  const inputId = places
    .flatMap((place) => [textOf(recordOf(place).inputId), textOf(recordOf(place).input_id)])
    .find(Boolean);
  const questions = places
    .map((place) => (Array.isArray(place) ? place : listOf(recordOf(place).questions)))
    .find(({ length }) => length > 0);
  return { inputId: inputId ?? '', questions: questions ?? [] };
}

/** The words of a message; of a request without any its questions. */
export function messageDisplayText(message: GroupChatMessage): string {
  const { content } = message;
  if (typeof content === 'string' && content) return content;
  const { text } = messageContent(message);
  if (typeof text === 'string' && text) return text;
  if (!isInputRequestMessage(message)) return '';
  return readClarifyInput(message)
    .questions.map((question) => textOf(recordOf(question).question))
    .filter(Boolean)
    .join('；');
}
