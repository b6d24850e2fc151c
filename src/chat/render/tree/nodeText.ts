import type { UINode } from '~/chat/engine/protocol/UIState';

/** The text of a node; agents that write piece by piece keep it as a list. */
export function nodeText({ properties }: UINode): string {
  const text = properties?.text;
  if (Array.isArray(text)) return text.join('');
  return typeof text === 'string' ? text : '';
}

/** What is left of a text for the reader's eye: characters without width and the kind of white space don't count. */
export const visibleText = (text: string): string =>
  text
    .replace(/[\u200B-\u200D\uFEFF]/g, '')
    .replace(/\s+/g, ' ')
    .trim();

/** Enough to tell two texts apart, nearly always. */
const HEAD_LENGTH = 200;

function startOf({ properties }: UINode): string {
  const text = properties?.text;
  if (!Array.isArray(text)) return typeof text === 'string' ? text.slice(0, HEAD_LENGTH) : '';
  let start = '';
  for (const piece of text) {
    start += piece;
    if (start.length >= HEAD_LENGTH) break;
  }
  return start;
}

const areRelated = (one: string, other: string) => one.startsWith(other) || other.startsWith(one);

/**
 * Tells whether one text is the other, continued or not. Answers of many pages are compared at every flush: only
 * those that begin alike are read to the end.
 */
export class ComparableText {
  private whole?: string;
  private readonly head: string;

  constructor(private readonly node: UINode) {
    this.head = visibleText(startOf(node));
  }

  get text(): string {
    this.whole ??= visibleText(nodeText(this.node));
    return this.whole;
  }

  get isEmpty(): boolean {
    return !this.head && !this.text;
  }

  /** "shorter" also when they are equal. */
  comparedTo(other: ComparableText): 'shorter' | 'longer' | 'unrelated' {
    if (!areRelated(this.head, other.head)) return 'unrelated';
    if (other.text.startsWith(this.text)) return 'shorter';
    return this.text.startsWith(other.text) ? 'longer' : 'unrelated';
  }
}
