import MarkdownIt, { type MarkdownIt as Parser, type StateBlock, type StateInline } from 'markdown-it';

/** What a formula's token carries beside its `content`. */
export interface FormulaMeta {
  isDisplay: boolean;
  /** The formula as it was written, for one that can't be typeset. */
  origin: string;
}

/**
 * "$$…$$" and "$…$" count where a line or a piece of text begins, "$ … $" anywhere, and a sign before a number or a code
 * ends no formula: prices stay prices, also in "$100 to $120", and "$AAPL" a share.
 */
const DOLLAR_FORMULAS: { pattern: RegExp; isDisplay: boolean; startsText: boolean }[] = [
  { pattern: /\$\$([^$]+)\$\$/y, isDisplay: true, startsText: true },
  { pattern: /\$([^$]+)\$(?!\d|[A-Z]{2})/y, isDisplay: false, startsText: true },
  { pattern: /\$\s([^$]+)\s\$(?!\s?\d)/y, isDisplay: false, startsText: false },
];

/** Brackets may stand within, one level deep. "[^1]" is a footnote. */
const BRACKET_FORMULA = /\\?\[(?!\^)((?:[^[\]]|\[[^[\]]*\])+)\]/y;

/**
 * Amounts on both sides of a link or of bold words are no formula. Nor is what holds a bare percent sign: in a formula it
 * begins a comment, and all words behind it would vanish.
 */
const NO_FORMULA = /`|\*\*|\]\(|(?:^|[^\\])%/;

const beginsLine = ({ src, pos }: StateInline) => pos === 0 || src[pos - 1] === '\n';

function beginsText(state: StateInline): boolean {
  const last = state.tokens[state.tokens.length - 1];
  // An escaped character is text too, in a token of its own.
  return beginsLine(state) || (!state.pending && last?.type !== 'text_special');
}

function addFormula(state: StateInline, silent: boolean, content: string, meta: FormulaMeta): true {
  state.pos += meta.origin.length;
  if (!silent) Object.assign(state.push('formula', 'math', 0), { content, meta });
  return true;
}

/** Read from the source, before escapes and emphasis could change what stands in the formula. */
function dollarFormula(state: StateInline, silent: boolean): boolean {
  if (state.src[state.pos] !== '$') return false;
  const mayStart = beginsText(state);
  // It ends a word, as in "where $P$ is the price and $E$ the earnings": nothing begins there.
  if (!mayStart && /[\w$)\]}%]/.test(state.src[state.pos - 1])) return false;
  for (const { pattern, isDisplay, startsText } of DOLLAR_FORMULAS) {
    if (startsText && !mayStart) continue;
    pattern.lastIndex = state.pos;
    const [origin, content] = pattern.exec(state.src) ?? [];
    if (!origin || NO_FORMULA.test(content)) continue;
    return addFormula(state, silent, content, { isDisplay, origin });
  }
  return false;
}

/** "[…]" or "\[…\]" at the start of a line. Links come first. */
function bracketFormula(state: StateInline, silent: boolean): boolean {
  if (!beginsLine(state) || state.linkLevel > 0) return false;
  BRACKET_FORMULA.lastIndex = state.pos;
  const [origin, content] = BRACKET_FORMULA.exec(state.src) ?? [];
  if (!origin || NO_FORMULA.test(content)) return false;
  return addFormula(state, silent, content.replace(/\\$/, ''), { isDisplay: true, origin });
}

const CHART_START = /^(?:<<<|>>>)echarts+/;
const CHART_END = '<<<';

/**
 * A chart definition, on one line from "<<<echarts" to "<<<" or on several from ">>>echarts" to "<<<". It ends at an
 * empty line at the latest, so that one without an end doesn't swallow the answer; then it has no content.
 */
function chartBlock(state: StateBlock, startLine: number, endLine: number, silent: boolean): boolean {
  const lineText = (line: number) =>
    state.src.slice(state.bMarks[line] + state.tShift[line], state.eMarks[line]);
  const first = lineText(startLine);
  const [mark] = CHART_START.exec(first) ?? [];
  if (!mark) return false;
  if (silent) return true;

  let definition = first.slice(mark.length);
  let next = startLine + 1;
  while (!definition.includes(CHART_END) && next < endLine && !state.isEmpty(next)) {
    definition += lineText(next++);
  }
  const token = state.push('chart', '', 0);
  token.map = [startLine, next];
  token.content = definition.slice(0, Math.max(definition.lastIndexOf(CHART_END), 0)).replace(/<br\/>/g, '');
  state.line = next;
  return true;
}

const WWW_ADDRESS = /^[\w-]+(?:\.[\w-]+)+(?::\d+)?(?:[/?#][^\s<>，。；、！？）】》”]*)?/;

const CJK = /[\u2e80-\u2fff\u3001-\u9fff\uac00-\ud7af\uf900-\ufaff]/;

/** Where a factor may end and begin: "25*12.56", "(P1-P0)*100%". */
const FACTOR = { end: /[\w)）%％]/, start: /[\w(（]/ };
/** The same in any script: "股价*总股本" is a product only where something is calculated. */
const WORD = { end: /[\p{L}\p{N})）%％]/u, start: /[\p{L}\p{N}(（]/u };
const CLAUSE_END = /[，。；！？;!?\n]/;
/** Far enough for any formula in words; the whole text would be searched anew for each sign. */
const CLAUSE_LENGTH = 100;

/** "*ST康美" is the name of a share that may be delisted; of two in a line neither would keep its sign. */
const SHARE_AT_RISK = /\*\[?ST(?![\w*])/y;

/** Behind a word and before one of these stands the sign of a footnote: "净利润*、营收*". */
const NEVER_FIRST = /[\s、，。；：！？）】》」』”’,.;:!?)\]|]/;
/** And before a word the sign in front of the note itself: "*未经审计、*同上". */
const NEVER_LAST = /[\s、（【《「『“‘([|]/;

/** Whether a single asterisk may begin emphasis, and end it: one that multiplies may not. */
function emphasisAt(src: string, at: number): { mayOpen: boolean; mayClose: boolean } {
  const [last = ' ', next = ' '] = [src[at - 1], src[at + 1]];
  SHARE_AT_RISK.lastIndex = at;
  if (SHARE_AT_RISK.test(src)) return { mayOpen: false, mayClose: false };
  const isBetween = ({ end, start }: typeof FACTOR) => end.test(last) && start.test(next);
  if (isBetween(FACTOR)) return { mayOpen: false, mayClose: false };
  if (!isBetween(WORD)) return { mayOpen: true, mayClose: true };
  const left = src.slice(Math.max(0, at - CLAUSE_LENGTH), at);
  const right = src.slice(at + 1, at + CLAUSE_LENGTH);
  const clause = `${left.split(CLAUSE_END).pop()}${right.split(CLAUSE_END, 1)[0]}`;
  const isCalculated = (words = '') => `${clause}${words}`.includes('=');
  return {
    // "净利润*（亿元）" has a footnote, too.
    mayOpen: !/[(（]/.test(next) && !isCalculated(right.split('*', 1)[0]),
    mayClose: !isCalculated(left.split('*').pop()),
  };
}

/**
 * Chinese puts no blanks between words, by which markdown tells the beginning of bold words from their end: without this
 * rule the asterisks of 增长**20%**的 would show. And a single one between factors is a sign: taken for markup, it would be
 * missing from the calculation.
 */
function readAsterisks(parser: Parser): void {
  parser.inline.State = class extends parser.inline.State {
    override scanDelims(start: number, canSplitWord: boolean) {
      const run = super.scanDelims(start, canSplitWord);
      const before = this.src[start - 1] ?? ' ';
      const after = this.src[start + run.length] ?? ' ';
      if (canSplitWord && (CJK.test(before) || CJK.test(after))) {
        run.can_open ||= !NEVER_FIRST.test(after);
        run.can_close ||= !NEVER_LAST.test(before);
      }
      if (run.length === 1 && this.src[start] === '*') {
        const { mayOpen, mayClose } = emphasisAt(this.src, start);
        run.can_open &&= mayOpen;
        run.can_close &&= mayClose;
      }
      return run;
    }
  };
}

/** Footnotes show as they are written. Taken for the address of a link, one of a single word would vanish. */
function keepFootnotes({ block: { ruler } }: Parser): void {
  const [paragraph] = ruler.getRules('').slice(-1);
  ruler.before(
    'reference',
    'footnote',
    (state, line, endLine, silent) =>
      state.src.startsWith('[^', state.bMarks[line] + state.tShift[line]) &&
      paragraph(state, line, endLine, silent),
  );
}

/** ">30%" compares; the sign of a quotation stands apart from a number. */
function keepComparisons({ block: { ruler } }: Parser): void {
  const [paragraph] = ruler.getRules('').slice(-1);
  ruler.before(
    'blockquote',
    'comparison',
    (state, line, endLine, silent) =>
      /^>=?[\d$¥￥]/.test(state.src.slice(state.bMarks[line] + state.tShift[line], state.eMarks[line])) &&
      paragraph(state, line, endLine, silent),
  );
}

function createParser(): Parser {
  const parser = new MarkdownIt({ html: true, linkify: true });
  readAsterisks(parser);
  keepFootnotes(parser);
  keepComparisons(parser);
  // Addresses are judged where they are drawn, since only there the ones of this application are known.
  parser.validateLink = () => true;
  parser.linkify.add('www.', {
    validate: (text: string, position: number) => WWW_ADDRESS.exec(text.slice(position))?.[0].length ?? 0,
    normalize: (match: { url: string }) => {
      match.url = `http://${match.url}`;
    },
  });
  parser.inline.ruler.before('escape', 'dollar_formula', dollarFormula);
  parser.inline.ruler.before(
    'escape',
    'escaped_bracket_formula',
    (state, silent) => state.src.startsWith('\\[', state.pos) && bracketFormula(state, silent),
  );
  parser.inline.ruler.after(
    'link',
    'bracket_formula',
    (state, silent) => state.src[state.pos] === '[' && bracketFormula(state, silent),
  );
  parser.block.ruler.before('blockquote', 'chart', chartBlock, {
    alt: ['paragraph', 'reference', 'blockquote', 'list'],
  });
  return parser;
}

/** Markdown as answers use it: with tables, bare addresses, raw HTML, formulas and charts. */
export const markdownSyntax = createParser();
