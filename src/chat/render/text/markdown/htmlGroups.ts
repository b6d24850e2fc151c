import type { MarkdownBlock } from './MarkdownBlock';

const END = 'end';

/** Whether all elements that the pieces of HTML open are closed again. */
function isClosed(parts: (string | MarkdownBlock)[]): boolean {
  const html = parts.filter((part) => typeof part === 'string').join('');
  const { body } = new DOMParser().parseFromString(`<body>${html}<!--${END}-->`, 'text/html');
  const last = body.lastChild;
  // The browser ends a paragraph by itself where the next block begins.
  const end = last instanceof HTMLParagraphElement ? last.lastChild : last;
  return end instanceof Comment && end.data === END;
}

/** Elements that only their own tag closes. */
const OPENING = /^\s*<(details|div|section|blockquote|table|ul|ol|center|span)\b/i;

/** How many more of these elements the HTML opens than it closes. */
function balanceOf(html: string, name: string): number {
  const count = (mark: string) => html.match(new RegExp(`<${mark}${name}\\b`, 'gi'))?.length ?? 0;
  return count('') - count('/');
}

/**
 * Raw HTML may open an element in one block and close it in a later one, as around a long explanation that unfolds:
 * these blocks become one.
 */
export function groupHtml(blocks: MarkdownBlock[]): MarkdownBlock[] {
  if (!blocks.some(({ type }) => type === 'html')) return blocks;
  const groups: MarkdownBlock[] = [];
  let open: (string | MarkdownBlock)[] | null = null;
  /** The element that the group begins with, and how many of its kind are open: until then nothing has to be parsed. */
  let first = '';
  let balance = 0;
  for (const block of blocks) {
    if (block.type !== 'html') {
      (open ?? groups).push(block);
      continue;
    }
    const html = block.parts.filter((part) => typeof part === 'string').join('');
    if (!open) {
      groups.push({ type: 'html', parts: (open = []) });
      [, first = ''] = OPENING.exec(html) ?? [];
      balance = 0;
    }
    open.push(...block.parts);
    if (first) balance += balanceOf(html, first);
    if (balance <= 0 && isClosed(open)) open = null;
  }
  return groups;
}

/** Of how many blocks it was made. */
export const groupSize = (block: MarkdownBlock): number => (block.type === 'html' ? block.parts.length : 1);
