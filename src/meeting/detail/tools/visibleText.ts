/** Controls, what isn't seen, and words that only stand where something is missing. */
const LEFT_OUT =
  'button, audio, video, script, style, annotation, .orvex-markdown-copy-table-header, .code-block-title, [hidden], [aria-hidden="true"], [role="alert"], .status-panel, .load-state, .meeting-processing, .meeting-empty-content, .ai-meeting-content-empty, .ai-meeting-inline-loading';

/** A text goes on through words in bold, but not from one of these to the next. */
const BLOCKS = 'h1, h2, h3, h4, h5, h6, p, li, article, section, div, blockquote, pre, td, th';

export interface TextPiece {
  node: Text;
  /** It begins a line. */
  isNewLine: boolean;
}

/** The texts that a reader sees within an element, in their order. */
export function* visiblePieces(root: Element | null | undefined): Generator<TextPiece> {
  if (!root || root.closest(LEFT_OUT)) return;
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT, {
    acceptNode: (node) =>
      node instanceof Element && node.matches(LEFT_OUT) ? NodeFilter.FILTER_REJECT : NodeFilter.FILTER_ACCEPT,
  });
  let block: Element | null | undefined;
  while (walker.nextNode()) {
    const node = walker.currentNode;
    if (node instanceof HTMLBRElement) block = undefined;
    if (!(node instanceof Text) || !node.data) continue;
    const around = node.parentElement?.closest(BLOCKS);
    yield { node, isNewLine: around !== block };
    block = around;
  }
}

export function hasVisibleText(root: Element | null | undefined): boolean {
  for (const { node } of visiblePieces(root)) if (node.data.trim()) return true;
  return false;
}

const cellOf = ({ parentElement }: Node) => parentElement?.closest<HTMLTableCellElement>('td, th');

/** Lines end between blocks; the cells of a row stay in one, under their headers. */
function separator(from: Node | undefined, to: Node): string {
  const [left, right] = [from && cellOf(from), cellOf(to)];
  if (!right) return '\n';
  if (left === right) return ' ';
  const isSameRow = left?.parentElement === right.parentElement;
  return (isSameRow ? '' : '\n') + '\t'.repeat(right.cellIndex - (isSameRow ? left!.cellIndex : 0));
}

/** What a reader sees, as plain text in lines. */
export function visibleTabText(root: Element | null | undefined): string {
  let text = '';
  let last: Node | undefined;
  for (const { node, isNewLine } of visiblePieces(root)) {
    text += (isNewLine ? separator(last, node) : '') + node.data.replace(/\s+/g, ' ');
    last = node;
  }
  return text
    .replace(/ +/g, ' ')
    .replace(/ ?([\n\t]) ?/g, '$1')
    .replace(/\n{2,}/g, '\n')
    .replace(/^[\n ]+|\s+$/g, '');
}
