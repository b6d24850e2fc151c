import type { Env, Token } from 'markdown-it';
import { keepEqual } from '~/app/base/records/keepEqual';
import { groupHtml, groupSize } from './htmlGroups';
import { toBlocks, type MarkdownBlock, type TableRow } from './MarkdownBlock';
import { markdownSyntax } from './markdownSyntax';

/** Addresses that a text defines in lines of their own and its links name. */
export type References = NonNullable<Env['references']>;

const CLOSING_TAG = /<\/([a-z][a-z\d-]*)/gi;

const isBlockStart = ({ level, nesting }: Token) => level === 0 && nesting >= 0;

function offsetOfLine(text: string, line: number): number {
  let offset = 0;
  while (line-- > 0) offset = text.indexOf('\n', offset) + 1;
  return offset;
}

function parse(source: string, known: References) {
  const env = { references: { ...known } };
  const tokens: Token[] = [];
  markdownSyntax.block.parse(source, markdownSyntax, env, tokens);
  const lines = tokens.filter(isBlockStart).map(({ map }) => map![0]);
  return { blocks: groupHtml(toBlocks(tokens)), lines, references: env.references };
}

/**
 * Reads a text that grows. Blocks that more text can't change are never read again, nor are the rows of a long table; of
 * what is read again, whatever is still the same keeps its identity.
 */
export class MarkdownReader {
  blocks: MarkdownBlock[] = [];
  references: References = {};
  /** Names of the elements that raw HTML closes anywhere in the text. */
  closedTags: ReadonlySet<string> = new Set();

  private text = '';
  /** Where the unread part begins, in the text and in the list of blocks. */
  private start = 0;
  private finished = 0;
  private finishedReferences: References = {};
  /** The first two lines of the table in whose middle the unread part begins, and the rows before it. */
  private tableHead = '';
  private tableRows: TableRow[] = [];

  /** Another text altogether is read from its start. */
  read(text: string): void {
    const source = text.includes('\r') ? text.replace(/\r\n?/g, '\n') : text;
    if (source === this.text) return;
    if (!source.startsWith(this.text)) {
      this.start = this.finished = 0;
      this.finishedReferences = {};
      this.closedTags = new Set();
      this.leaveTable();
    }
    this.text = source;

    const rest = this.tableHead + source.slice(this.start);
    this.noteClosedTags(rest);
    const { blocks, lines, references } = parse(rest, this.finishedReferences);
    const [first] = blocks;
    if (this.tableHead && first.type === 'table') first.rows = [...this.tableRows, ...first.rows];
    const unfinished = keepEqual(this.blocks.slice(this.finished), blocks);
    this.blocks = [...this.blocks.slice(0, this.finished), ...unfinished];
    this.references = keepEqual(this.references, references);

    if (blocks.length === 1 && first.type === 'table') this.finishRows(rest, first, lines[0]);
    else this.finishBlocks(rest, blocks, lines);
  }

  private noteClosedTags(rest: string): void {
    const names = Array.from(rest.matchAll(CLOSING_TAG), ([, name]) => name.toLowerCase());
    if (names.some((name) => !this.closedTags.has(name)))
      this.closedTags = new Set([...this.closedTags, ...names]);
  }

  private leaveTable(): void {
    this.tableHead = '';
    this.tableRows = [];
  }

  /** The last block may go on, and the line in which it begins may still turn out to belong to the one before. */
  private finishBlocks(rest: string, blocks: MarkdownBlock[], lines: number[]): void {
    const startOf = (index: number) => {
      const before = blocks.slice(0, index).reduce((count, block) => count + groupSize(block), 0);
      return offsetOfLine(rest, lines[before]);
    };
    let done = blocks.length - 1;
    if (done > 0 && !rest.includes('\n', startOf(done))) done--;
    if (done < 1) return;

    const end = startOf(done);
    if (Object.keys(this.references).length > Object.keys(this.finishedReferences).length) {
      this.finishedReferences = parse(rest.slice(0, end), this.finishedReferences).references;
    }
    this.start += end - this.tableHead.length;
    this.finished += done;
    this.leaveTable();
  }

  /** Each row is one line, and only the last of them may still grow. */
  private finishRows(rest: string, { rows }: { rows: TableRow[] }, line: number): void {
    const unread = rows.length - this.tableRows.length;
    if (unread < 2) return;
    const body = offsetOfLine(rest, line + 2);
    this.start += offsetOfLine(rest, line + 1 + unread) - this.tableHead.length;
    this.tableHead = rest.slice(offsetOfLine(rest, line), body);
    this.tableRows = rows.slice(0, -1);
  }
}
