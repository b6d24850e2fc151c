import { visiblePieces } from './visibleText';

const HIT = 'meeting-search-hit';

interface Marks {
  /** How often the phrase stands there. */
  count: number;
  first: HTMLElement | undefined;
  /** Leaves the text as it was. */
  remove: () => void;
}

/** From where to where within one text. */
type Span = readonly [start: number, end: number];

/** Of the whole text, whatever the case of its letters. */
function findPhrase(text: string, phrase: string): Span[] {
  const pattern = new RegExp(phrase.replace(/[.*+?^${}()|[\]\\]/g, '\\$&'), 'gi');
  return Array.from(text.matchAll(pattern), ({ index, 0: hit }) => [index, index + hit.length]);
}

/**
 * Marks spans of a text in new nodes behind it. The text node itself stays in its place with what comes before them:
 * whoever owns it can go on to change or remove it.
 */
function markSpans(node: Text, spans: readonly Span[]) {
  const whole = node.data;
  const before = whole.slice(0, spans[0][0]);
  const marks: HTMLElement[] = [];
  const added: ChildNode[] = spans.flatMap(([start, end], index) => {
    const mark = document.createElement('mark');
    mark.className = HIT;
    mark.textContent = whole.slice(start, end);
    marks.push(mark);
    return [mark, document.createTextNode(whole.slice(end, spans[index + 1]?.[0]))];
  });
  node.data = before;
  node.after(...added);
  const remove = () => {
    for (const other of added) other.remove();
    if (node.data === before) node.data = whole;
  };
  return { first: marks[0], remove };
}

/** Marks a phrase wherever it stands in what a reader sees, also where a part of it is written in bold. */
export function markPhrase(root: Element | null | undefined, phrase: string): Marks {
  const pieces = Array.from(visiblePieces(root));
  const hits = findPhrase(
    pieces.map(({ node, isNewLine }) => (isNewLine ? '\n' : '') + node.data).join(''),
    phrase,
  );
  const marked: ReturnType<typeof markSpans>[] = [];
  let offset = 0;
  let next = 0;
  for (const { node, isNewLine } of pieces) {
    const start = offset + Number(isNewLine);
    const end = start + node.data.length;
    offset = end;
    while (hits[next]?.[1] <= start) next += 1;
    const spans: Span[] = [];
    for (let index = next; hits[index]?.[0] < end; index += 1) {
      spans.push([Math.max(0, hits[index][0] - start), Math.min(end, hits[index][1]) - start]);
    }
    if (spans.length) marked.push(markSpans(node, spans));
  }
  return {
    count: hits.length,
    first: marked[0]?.first,
    remove: () => marked.forEach(({ remove }) => remove()),
  };
}
