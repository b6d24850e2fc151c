import { keepTyped, readTyped } from '~/app/net/typedTexts';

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

export function readUnheard(boxName: string): UnheardQuestion | undefined {
  const kept = readTyped(fieldOf(boxName));
  return kept ? (JSON.parse(kept) as UnheardQuestion) : undefined;
}

export function forgetUnheard(boxName: string, { taskId }: UnheardQuestion): void {
  if (readUnheard(boxName)?.taskId === taskId) keepTyped(fieldOf(boxName), '');
}
