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

/**
 * Raw HTML may open an element in one block and close it in a later one, as around a long explanation that unfolds:
 * these blocks become one.
 */
export function groupHtml(blocks: MarkdownBlock[]): MarkdownBlock[] {
  if (!blocks.some(({ type }) => type === 'html')) return blocks;
  const groups: MarkdownBlock[] = [];
  let open: (string | MarkdownBlock)[] | null = null;
  for (const block of blocks) {
    if (block.type !== 'html') {
      (open ?? groups).push(block);
      continue;
    }
    if (!open) groups.push({ type: 'html', parts: (open = []) });
    open.push(...block.parts);
    if (isClosed(open)) open = null;
  }
  return groups;
}

/** Of how many blocks it was made. */
export const groupSize = (block: MarkdownBlock): number => (block.type === 'html' ? block.parts.length : 1);
