import { tagText } from '~/chat/tags/codec/serializeTagSegments';
import { normalizeSegmentText } from '~/chat/tags/codec/tagTexts';
import { CARET_SPACE, chipRecord, isChip } from './chips';

/** What a node of the editor's content adds to the question. */
interface Piece {
  node: Node;
  text: string;
  /** The line break before or behind a block, and not the node itself. */
  isEdge?: boolean;
}

const isBlock = (node: Node | null) => node?.nodeName === 'DIV' || node?.nodeName === 'P';

/** Walks the content in the order of the text. Browsers keep lines in blocks, behind <br>, or both mixed. */
function* contentPieces(parent: Node, locale: string): Generator<Piece> {
  for (const node of parent.childNodes) {
    if (node.previousSibling && (isBlock(node) || isBlock(node.previousSibling)))
      yield { node, text: '\n', isEdge: true };
    if (node instanceof Text) {
      // The last line break of all only holds the line open, and so does a last <br>.
      const data = node.nextSibling ? node.data : node.data.replace(/\n$/, '');
      yield { node, text: normalizeSegmentText(data) };
    } else if (isChip(node)) {
      const record = chipRecord(node);
      yield { node, text: record ? tagText(record, locale) : '' };
    } else if (node.nodeName === 'BR') {
      yield { node, text: node.nextSibling && !isBlock(node.nextSibling) ? '\n' : '' };
    } else {
      yield* contentPieces(node, locale);
    }
  }
}

export function contentText(parent: Node, locale: string): string {
  let text = '';
  for (const piece of contentPieces(parent, locale)) text += piece.text;
  return text;
}

export interface ContentPoint {
  node: Node;
  offset: number;
}

/** How long the question is up to a point of the content. */
export function positionOfPoint(root: Node, { node, offset }: ContentPoint, locale: string): number {
  const point = document.createRange();
  point.setStart(node, offset);
  let position = 0;
  for (const piece of contentPieces(root, locale)) {
    if (piece.node === node && node instanceof Text && !piece.isEdge)
      return position + normalizeSegmentText(node.data.slice(0, offset)).length;
    if (point.comparePoint(piece.node, 0) > 0) break;
    position += piece.text.length;
  }
  return position;
}

/** Steps over the characters that aren't part of the text. */
function offsetIn({ data }: Text, length: number): number {
  let offset = 0;
  for (let left = length; left > 0; offset += 1) if (data[offset] !== CARET_SPACE) left -= 1;
  return offset;
}

/** The point at a position of the question; within a tag, the end of its chip. */
export function pointAtPosition(root: Node, position: number, locale: string): ContentPoint {
  let left = Math.max(0, position);
  for (const { node, text, isEdge } of contentPieces(root, locale)) {
    if (node instanceof Text && !isEdge) {
      if (left <= text.length) return { node, offset: offsetIn(node, left) };
    } else {
      const index = Array.prototype.indexOf.call(node.parentNode?.childNodes, node);
      if (left === 0) return { node: node.parentNode!, offset: index };
      if (left < text.length) return { node: node.parentNode!, offset: index + 1 };
    }
    left -= text.length;
  }
  return { node: root, offset: root.childNodes.length };
}
