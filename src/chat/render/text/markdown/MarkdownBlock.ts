import type { Token } from 'markdown-it';

/**
 * One block of a text. Words within a block stay markdown until they are drawn: what didn't change is compared as text
 * and never read again.
 */
export type MarkdownBlock =
  | { type: 'paragraph'; text: string; isTight: boolean }
  | { type: 'heading'; level: number; text: string }
  /** `isOpen`: more lines may come. */
  | { type: 'code'; code: string; language: string; isOpen: boolean }
  | { type: 'quote'; blocks: MarkdownBlock[] }
  | { type: 'list'; start: number | null; items: ListItem[] }
  | { type: 'table'; head: TableRow; rows: TableRow[] }
  | { type: 'chart'; definition: string }
  | { type: 'rule' }
  /** Defines an address for links elsewhere; shows nothing. */
  | { type: 'definition' }
  /** Raw HTML, with the blocks that stand between its tags. */
  | { type: 'html'; parts: (string | MarkdownBlock)[] };

export interface ListItem {
  /** Null unless it is an item of a task list. */
  isChecked: boolean | null;
  blocks: MarkdownBlock[];
}

export interface TableCell {
  text: string;
  align: 'left' | 'center' | 'right' | null;
}
export type TableRow = TableCell[];

const TASK = /^\[([ xX])\]\s/;

function codeOf({ content, info, map, type }: Token): MarkdownBlock {
  const [first, end] = map ?? [0, 0];
  const lines = content ? content.replace(/\n$/, '').split('\n').length : 0;
  // Its lines and the fence above: the one below is still missing.
  const isOpen = type === 'fence' && end - first === lines + 1;
  return { type: 'code', code: content, language: /^[\w+#.-]*/.exec(info.trim())?.[0] ?? '', isOpen };
}

/** Reads the parser's flat list, in which containers are pairs of an opening and a closing token. */
export function toBlocks(tokens: Token[]): MarkdownBlock[] {
  let at = 0;

  /** What `read` makes of the tokens up to the end of the container whose opening was read last. */
  function untilClosed<Part>(read: (token: Token) => Part): Part[] {
    const parts: Part[] = [];
    while (at < tokens.length && tokens[at].nesting !== -1) parts.push(read(tokens[at++]));
    at++;
    return parts;
  }

  /** The words of a block, whose opening was read last. */
  function words(): string {
    const { content } = tokens[at];
    at += 2;
    return content;
  }

  function listItem(): ListItem {
    const blocks = siblings();
    const [first] = blocks;
    const [mark, state] = (first?.type === 'paragraph' && TASK.exec(first.text)) || [];
    if (!mark || first?.type !== 'paragraph') return { isChecked: null, blocks };
    const text = first.text.slice(mark.length);
    return { isChecked: state !== ' ', blocks: [{ ...first, text }, ...blocks.slice(1)] };
  }

  function cell(opening: Token): TableCell {
    const align = /left|center|right/.exec(String(opening.attrGet('style') ?? ''))?.[0] ?? null;
    return { text: words(), align: align as TableCell['align'] };
  }

  const rows = () => untilClosed(() => untilClosed(cell));

  function block(token: Token): MarkdownBlock {
    switch (token.type) {
      case 'heading_open':
        return { type: 'heading', level: Number(token.tag.slice(1)), text: words() };
      case 'fence':
      case 'code_block':
        return codeOf(token);
      case 'blockquote_open':
        return { type: 'quote', blocks: siblings() };
      case 'bullet_list_open':
        return { type: 'list', start: null, items: untilClosed(listItem) };
      case 'ordered_list_open':
        return { type: 'list', start: Number(token.attrGet('start') ?? 1), items: untilClosed(listItem) };
      case 'table_open': {
        const [[head], body = []] = untilClosed(rows);
        return { type: 'table', head, rows: body };
      }
      case 'chart':
        return { type: 'chart', definition: token.content };
      case 'hr':
        return { type: 'rule' };
      case 'reference_definition':
        return { type: 'definition' };
      case 'html_block':
        return { type: 'html', parts: [token.content] };
      default:
        return { type: 'paragraph', text: words(), isTight: token.hidden };
    }
  }

  const siblings = () => untilClosed(block);
  return siblings();
}
