/*
 * Turns the elements of laid-out minutes into the paragraphs and tables of a Word file. `blocksOf`
 * gathers inline nodes until a block element ends the paragraph, then calls itself for what is
 * nested in that block. `runsOf` makes styled runs of the gathered nodes, and `tableOf` hands each
 * cell back to `blocksOf`. The page is sized by the table row with the most cells.
 */
import {
  Document,
  HeadingLevel,
  type IParagraphOptions,
  type IRunOptions,
  Packer,
  Paragraph,
  Table,
  TableCell,
  TableRow,
  TextRun,
} from 'docx';

type Block = Paragraph | Table;

const HEADINGS: Record<string, IParagraphOptions['heading']> = {
  H1: HeadingLevel.HEADING_1,
  H2: HeadingLevel.HEADING_2,
  H3: HeadingLevel.HEADING_3,
  H4: HeadingLevel.HEADING_4,
};
/**
 * `h5` and `h6` are blocks without an entry in `HEADINGS`, so they become ordinary paragraphs.
 */
const BLOCKS = 'address, blockquote, div, h1, h2, h3, h4, h5, h6, li, ol, p, pre, table, ul';
const STYLES: Record<string, IRunOptions> = {
  STRONG: { bold: true },
  B: { bold: true },
  EM: { italics: true },
  I: { italics: true },
  S: { strike: true },
};

/** The words of an element, as they are emphasised. */
function runsOf(nodes: Iterable<Node>, style: IRunOptions = {}): TextRun[] {
  return Array.from(nodes).flatMap((node) => {
    if (node instanceof HTMLBRElement) return new TextRun({ break: 1 });
    if (node instanceof Text) {
      if (!node.parentElement?.closest('pre')) {
        // Blanks shrink to one space as in a browser, but don't vanish: the space between two bold
        // words is often a node of its own.
        return new TextRun({ ...style, text: node.data.replace(/\s+/g, ' ') });
      }
      // Without `trimEnd` the line end that closes a code block would add an empty line. "a\n
      // b\n" gives "a" without a break and "  b" after one.
      const lines = node.data.trimEnd().split('\n');
      return lines.map((text, index) => new TextRun({ ...style, text, break: index && 1 }));
    }
    // As it was written: without their lines and heights, signs would mean something else.
    if (node instanceof Element && node.matches('math')) {
      return new TextRun({ ...style, text: node.querySelector('annotation')?.textContent ?? '' });
    }
    // Styles add up on the way down, so italics within bold are both. An element that `STYLES`
    // doesn't know adds nothing.
    return runsOf(node.childNodes, { ...style, ...STYLES[node.nodeName] });
  });
}

const isBlock = (node: Node): node is HTMLElement => node instanceof HTMLElement && node.matches(BLOCKS);

function tableOf(table: HTMLElement): Table {
  const rows = Array.from(table.querySelectorAll('tr'), (row) => {
    const cells = Array.from(row.children, (cell) => new TableCell({ children: blocksOf(cell) }));
    return new TableRow({ children: cells });
  });
  return new Table({ rows });
}

/** Words that stand between blocks are a paragraph of their own; `first` is laid over the first of all. */
function blocksOf(element: Element, indent = 0, first: IParagraphOptions = {}, mark = ''): Block[] {
  const blocks: Block[] = [];
  let words: Node[] = [];
  const endParagraph = () => {
    // Line ends and indents between block elements are text nodes too; they must not become empty
    // paragraphs.
    const isBlank = words.every((node) => !node.textContent?.trim());
    const runs = isBlank ? [] : runsOf(words);
    words = [];
    if (!runs.length) return;
    // The bullet or number goes only before the first paragraph of an item; later ones are merely
    // indented.
    const start = blocks.length ? '' : mark;
    blocks.push(
      new Paragraph({
        indent: { left: indent },
        spacing: { after: 120 },
        ...(blocks.length ? {} : first),
        children: start ? [new TextRun(start), ...runs] : runs,
      }),
    );
  };
  for (const node of Array.from(element.childNodes)) {
    if (!isBlock(node)) {
      words.push(node);
      continue;
    }
    // What was gathered so far stands before this block, so it has to be written first.
    endParagraph();
    // Tables without a line between them become one.
    if (node instanceof HTMLTableElement) blocks.push(tableOf(node), new Paragraph({}));
    else if (node instanceof HTMLUListElement || node instanceof HTMLOListElement) {
      Array.from(node.children).forEach((item, index) => {
        // Numbering follows the list's own `start`: with 3, the second item is "4. ".
        const sign = node instanceof HTMLOListElement ? `${node.start + index}. ` : '• ';
        blocks.push(...blocksOf(item, indent + 360, {}, sign));
      });
    } else {
      const heading = HEADINGS[node.tagName];
      // An item may begin with a block, such as a `p`. Then `mark` is handed down to it, or the
      // bullet would be lost.
      const isFirst = !blocks.length;
      blocks.push(
        ...blocksOf(node, indent, heading ? { heading } : isFirst ? first : {}, isFirst ? mark : ''),
      );
    }
  }
  endParagraph();
  return blocks;
}

/** Twentieths of a point. */
const A4 = { width: 11_906, height: 16_838 };
const MARGIN = 1440;
const COLUMN = 1000;
const WIDEST = 31_680;

/** Nobody reads a table whose numbers break within a column: its page is wider than others. */
function pageSize(paper: HTMLElement) {
  // The 0 stands in for a paper without tables, where `Math.max` would give -Infinity.
  const columns = Math.max(0, ...Array.from(paper.querySelectorAll('tr'), (row) => row.children.length));
  // Nine columns need 9 × 1000 + 2 × 1440 = 11,880 and still fit A4; ten need 12,880 and widen the
  // page.
  return { ...A4, width: Math.min(WIDEST, Math.max(A4.width, columns * COLUMN + 2 * MARGIN)) };
}

/** A Word document of what stands on the paper. */
export function writeMinutesWord(paper: HTMLElement, title: string): Promise<Blob> {
  const font = { ascii: 'Calibri', hAnsi: 'Calibri', eastAsia: 'Microsoft YaHei', cs: 'Calibri' };
  // Sizes of runs are half points, so 22 is 11 point.
  const file = new Document({
    title,
    styles: { default: { document: { run: { font, size: 22 } } } },
    sections: [{ properties: { page: { size: pageSize(paper) } }, children: blocksOf(paper) }],
  });
  return Packer.toBlob(file);
}
