import { findNames } from './names';

const TITLE_LENGTH = 20;

/** The question in a few words, without its tags and small talk. */
export function titleOf(conversation: string): string {
  const [question] = conversation.split('\n');
  const plain = question.replace(/\{[^{}|]*?[:：]([^{}|]*)[^{}]*\}/g, '$1 ').replace(/\s+/g, ' ');
  const [first] = findNames(plain);
  const short = plain.replace(/^(请问?|帮我|麻烦|please|can you)\s*/i, '').replace(/[?？。.!！\s]+$/, '');
  const title = short.length > 2 ? short : (first?.security.name ?? short);
  return title.length > TITLE_LENGTH && /\p{Script=Han}/u.test(title)
    ? `${title.slice(0, TITLE_LENGTH)}…`
    : title.slice(0, 3 * TITLE_LENGTH);
}
