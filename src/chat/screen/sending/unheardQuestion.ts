import { keepTyped, readTyped, watchTypedElsewhere } from '~/app/net/typedTexts';

/** A question that has left the message box, and of which its agent hasn't said a word yet. */
export interface UnheardQuestion {
  /** As the message box held it. */
  text: string;
  taskId: string;
  contextId: string;
  agentUrl?: string;
  /** When its request went out, in milliseconds. Without it, the agent can't have it. */
  sentAt?: number;
}

const fieldOf = (boxName: string) => `${boxName} unheard`;

export const keepUnheard = (boxName: string, question: UnheardQuestion): void =>
  keepTyped(fieldOf(boxName), JSON.stringify(question));

const read = (kept: string) => (kept ? (JSON.parse(kept) as UnheardQuestion) : undefined);

export const readUnheard = (boxName: string): UnheardQuestion | undefined =>
  read(readTyped(fieldOf(boxName)));

/** Tells of questions that another page of the phone has asked. */
export const watchAskedElsewhere = (boxName: string, tell: (text: string) => void): (() => void) =>
  watchTypedElsewhere(fieldOf(boxName), (kept) => {
    const question = read(kept);
    if (question) tell(question.text);
  });

export function forgetUnheard(boxName: string, { taskId }: UnheardQuestion): void {
  if (readUnheard(boxName)?.taskId === taskId) keepTyped(fieldOf(boxName), '');
}
