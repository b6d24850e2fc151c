import { CITATION_PATTERN } from '~/app/base/conversation/answerPatterns';

/** The beginning of a marker that is still arriving. */
const OPEN_MARKER = /【(?:\d+(?:\([^【】]*\)?)?)?$/;

/** A link that may still go on, or what stands before a sign that isn't markup. */
const OPEN_LINK = /!?\[[^[\]\n]*(?:\](?:\((?:[^()\s]|\([^()\s]*\))*(?:\([^()\s]*)?)?)?$|\\$/;

/** One asterisk before a word: within one it multiplies, behind one it is a footnote's, and "*ST康美" is a share. */
const OPEN_EMPHASIS = /(?:^|[^\w*)%])\*(?![\s*、，。；：！？）】》」』”’,.;:!?)\]|]|\[?ST\W)[^*]*$/;

/** The same when it has ended: its last asterisk begins nothing, also where Chinese follows without a blank. */
const WHOLE_EMPHASIS = /(^|[^\w*)%])\*(?![\s*])[^*]*[^\s*]\*/g;

/** A tag with its attributes: "<MA20 and" is none. */
const OPEN_TAG = /<\/?(?:[a-z][a-z\d-]*(?:\s+[\w:-]+="[^"]*")*\s*(?:[\w:-]+(?:=(?:"[^"]*)?)?)?)?$/i;

/** The last of the dollar signs, with what a formula may begin with: amounts and names of securities aren't formulas. */
const OPEN_FORMULA = /^\$\s?(?:(?!\d|[A-Z]{2})[^\s\u2e80-\uffef][^\u2e80-\uffef]*)?$/;

/** What may become a fence, a list, a rule or a chart shows nothing of its own. */
const OPEN_BLOCK = /^\s*(?:[-=+#]+|`{1,3}[\w+#.-]*)$/;
const CHART_MARKS = ['>>>echarts', '<<<echarts'];

/** In characters: a mark without a counterpart is text. */
const LONGEST_WAIT = 80;
/** Formulas in lines of their own are longer. */
const LONGEST_FORMULA = 600;
const LONGEST_PARAGRAPH = 4000;

const TABLE_LINE = /^\s*\|/;
const TABLE_RULE = /^[\s|:-]*$/;

/** "$ … $" counts anywhere, "$…$" where a line begins. */
function startOfInlineFormula(line: string): number {
  const start = line.lastIndexOf('$');
  if (line.split('$').length % 2 || (start > 0 && /\S/.test(line[start + 1] ?? ''))) return -1;
  return OPEN_FORMULA.test(line.slice(start)) ? start : -1;
}

/** Where words in italics begin that don't end yet, or what may be the first of two asterisks. */
function startOfEmphasis(line: string): number {
  const singles = line
    .replace(/\*\*/g, '  ')
    .replace(WHOLE_EMPHASIS, (whole, before: string) => before.padEnd(whole.length));
  const before = singles.replace(/\*$/, '');
  const start = before.search(OPEN_EMPHASIS);
  if (before === singles) return start < 0 ? start : singles.indexOf('*', start);
  return start < 0 ? before.length : -1;
}

/** Where half a link, a tag or formula, or half of some bold words or code, begins in a line that is still being written. */
function startOfHalf(line: string): number {
  if (OPEN_BLOCK.test(line) || (line && CHART_MARKS.some((mark) => mark.startsWith(line)))) return 0;
  const startOf = (mark: string, text: string) => (text.split(mark).length % 2 ? -1 : text.lastIndexOf(mark));
  // Three asterisks are a mark of their own: as two and one, the last would begin words in italics.
  const simple = line.replace(/\*{3}/g, '   ');
  const starts = [startOf('***', line), startOf('**', simple), startOf('`', line)];
  starts.push(
    line.search(OPEN_LINK),
    line.search(OPEN_TAG),
    startOfInlineFormula(line),
    startOfEmphasis(simple),
  );
  const waiting = starts.filter((start) => start >= 0 && line.length - start < LONGEST_WAIT);
  return Math.min(line.length, ...waiting);
}

/** Where a formula in lines of its own begins whose end is missing. */
function startOfFormula(text: string): number {
  const tail = text.slice(-LONGEST_PARAGRAPH);
  const start = tail.lastIndexOf('\n\n') + 1;
  if (!start && tail.length < text.length) return text.length;
  const paragraph = tail.slice(start);
  const [dollars, bracket] = ['$$', '\\['].map((mark) => paragraph.lastIndexOf(mark));
  const waiting = [
    paragraph.split('$$').length % 2 ? -1 : dollars,
    paragraph.includes('\\]', bracket) ? -1 : bracket,
  ].filter((open) => open >= 0 && paragraph.length - open < LONGEST_FORMULA);
  return text.length - paragraph.length + Math.min(paragraph.length, ...waiting);
}

/** A table is one only from its second line on, the one that rules it off: until then its head waits. */
function startOfTable(text: string): number {
  const last = text.lastIndexOf('\n') + 1;
  const head = text.lastIndexOf('\n', last - 2) + 1;
  const before = text.lastIndexOf('\n', head - 2) + 1;
  const isTable = (start: number, end: number) => start < end && TABLE_LINE.test(text.slice(start, end));
  if (!isTable(head, last)) return isTable(last, text.length) ? last : text.length;
  return !isTable(before, head) && TABLE_RULE.test(text.slice(last)) ? head : text.length;
}

/** Where the raw marks of what is only half there begin. */
function endOfWhole(text: string): number {
  const line = text.lastIndexOf('\n') + 1;
  return Math.min(line + startOfHalf(text.slice(line)), startOfFormula(text), startOfTable(text));
}

/** A text that broke off, without what is only half there. */
export function withoutHalf(text: string): string {
  const complete = text.slice(0, OPEN_MARKER.exec(text)?.index);
  return complete.slice(0, endOfWhole(complete));
}

/**
 * A growing text as it is shown: without citation markers, and without the raw marks of what is only half there. Reads
 * only what is new each time.
 */
export function runningText(): (text: string) => string {
  let previous = '';
  let read = 0;
  let shown = '';
  return (text) => {
    if (!text.startsWith(previous)) {
      read = 0;
      shown = '';
    }
    previous = text;
    const fresh = text.slice(read);
    const complete = fresh.slice(0, OPEN_MARKER.exec(fresh)?.index);
    read += complete.length;
    shown += complete.replace(CITATION_PATTERN, '');
    return shown.slice(0, endOfWhole(shown));
  };
}
