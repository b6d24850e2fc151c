/*
 * Writes PDF files by hand, object by object, without a library. `pdfOf` and `annualReport` turn
 * their content into lines that are already wrapped and sized, and `pdfPages` places these from
 * the top and builds the objects, the table of their offsets and the trailer. Objects refer to
 * each other by number, and the table to byte positions, so the order of the objects and the
 * length of the written text both matter.
 */
import type { Report } from './report';

/**
 * A4 upright, in points; a wide page swaps the two.
 */
const [WIDTH, HEIGHT] = [595, 842];
const MARGIN = 56;
const LINE = 16;

interface Line {
  text: string;
  size: number;
}

/**
 * Lines must fit before they come here: `pdfPages` neither wraps them nor starts another page.
 */
interface Page {
  lines: Line[];
  /** Wider than high. */
  isWide?: boolean;
}

/** Chinese characters are as wide as high, others half as wide. */
const widthOf = (text: string) =>
  [...text].reduce((width, character) => width + (character > '\u2e80' ? 1 : 0.5), 0);

/** Breaks between words, and anywhere in Chinese. */
function wrapped(text: string, size: number, width = WIDTH): string[] {
  // The room is measured in multiples of the font size: (595 - 112) / 11 is about 43.9, enough for
  // 43 Chinese characters or 87 Latin ones.
  const room = (width - 2 * MARGIN) / size;
  const lines = [''];
  // A piece is one Chinese character, a word with the space behind it, or a lone space. An empty
  // text matches nothing and yields one empty line.
  for (const piece of text.match(/[\u2e80-\uffff]|[^\s\u2e80-\uffff]+ ?| /g) ?? []) {
    const last = lines.length - 1;
    // The space behind a word does not count, so a word that just fits is not pushed down because
    // of it.
    if (widthOf(lines[last] + piece.trimEnd()) <= room) lines[last] += piece;
    else lines.push(piece);
  }
  return lines.map((line) => line.trimEnd());
}

const isLatin = (text: string) => /^[\x20-\x7e]*$/.test(text);

/** Latin letters in a font that every reader has; Chinese in one that it must find on the device. */
function show({ text, size }: Line): string {
  // Parentheses delimit a PDF string and the backslash escapes in it, so the three are escaped:
  // `f(x)` becomes `f\(x\)`.
  if (isLatin(text)) return `/F1 ${size} Tf (${text.replace(/[\\()]/g, '\\$&')}) Tj`;
  // One character outside ASCII sends the whole line here. The encoding wants two bytes with the
  // high one first, hence the swap: 中 is U+4E2D and is written as 4e2d.
  return `/F2 ${size} Tf <${Buffer.from(text, 'utf16le').swap16().toString('hex')}> Tj`;
}

/** The texts of pages, line by line from the top. */
export function pdfPages(pages: readonly Page[]): Buffer {
  // The order fixes the numbers 3 to 6, which the font entries and the pages' resources name
  // literally. Another font in between would shift them.
  const fonts = [
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
    '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [5 0 R] >>',
    '<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 2 >> /DW 1000 /W [1 95 500] /FontDescriptor 6 0 R >>',
    '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880] /ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>',
  ];
  // Catalog and page tree are 1 and 2, the four fonts 3 to 6, so pages begin at 7. Each takes two
  // numbers, the page and then its content: page index 1 is 9 with content 10.
  const first = 3 + fonts.length;
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Kids [${pages.map((_, index) => `${first + 2 * index} 0 R`).join(' ')}] /Count ${pages.length} >>`,
    ...fonts,
    ...pages.flatMap(({ lines, isWide }, index) => {
      const [width, height] = isWide ? [HEIGHT, WIDTH] : [WIDTH, HEIGHT];
      // PDF measures height from the bottom edge. On an upright page the first line stands at 842
      // - 56 = 786 and the next at 770, whatever their size.
      const stream = lines
        .map((line, row) => `BT ${MARGIN} ${height - MARGIN - row * LINE} Td ${show(line)} ET`)
        .join('\n');
      // `stream.length` counts characters, which equals bytes because `show` gives nothing but
      // ASCII.
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] /Resources << /Font << /F1 3 0 R /F2 4 0 R >> >> /Contents ${first + 1 + 2 * index} 0 R >>`,
        `<< /Length ${stream.length} >>\nstream\n${stream}\nendstream`,
      ];
    }),
  ];
  const parts = ['%PDF-1.4\n'];
  let place = parts[0].length;
  // Notes where each object starts before moving on by its length. The first starts at 9, right
  // after the header, and is entered as 0000000009; the format demands ten digits and entries of
  // equal length.
  const places = objects.map((object, index) => {
    const part = `${index + 1} 0 obj\n${object}\nendobj\n`;
    const start = String(place).padStart(10, '0');
    place += part.length;
    parts.push(part);
    return `${start} 00000 n \n`;
  });
  // By now `place` lies behind the last object, which is where `xref` begins. The extra one in
  // both counts is the reserved entry for object 0.
  parts.push(
    `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${places.join('')}`,
    `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${place}\n%%EOF\n`,
  );
  return Buffer.from(parts.join(''), 'latin1');
}

export function pdfOf({ title, sections }: Report): Buffer {
  const text = (content: string, size: number) =>
    wrapped(content, size).map((line) => ({ text: line, size }));
  // Texts are wrapped, rows are not. Cells are padded to 18 half widths with at least one space
  // between them: 营收 takes 4 and gets 14 spaces.
  const lines = [
    ...text(title, 18),
    ...sections.flatMap(({ heading, paragraphs, rows = [] }) => [
      { text: '', size: 10 },
      ...text(heading, 13),
      ...paragraphs.flatMap((paragraph) => text(paragraph, 10)),
      ...rows.map((row) => ({
        text: row.map((cell) => cell + ' '.repeat(Math.max(1, 18 - 2 * widthOf(cell)))).join(''),
        size: 10,
      })),
    ]),
  ];
  // (842 - 112) / 16 is 45.6, so 45 lines go on a page.
  const perPage = Math.floor((HEIGHT - 2 * MARGIN) / LINE);
  return pdfPages(
    Array.from({ length: Math.ceil(lines.length / perPage) }, (_, page) => ({
      lines: lines.slice(page * perPage, (page + 1) * perPage),
    })),
  );
}

const DIGITS = '零一二三四五六七八九';

/** From 1 to 999, as pages are counted. */
export function chineseNumber(number: number): string {
  const [hundreds, tens, ones] = [Math.floor(number / 100), Math.floor(number / 10) % 10, number % 10];
  // 一 before 十 is spoken only after hundreds: 15 is 十五, but 115 is 一百一十五. An empty tens place
  // between hundreds and ones needs 零: 205 is 二百零五, while 200 is just 二百.
  const rest = tens
    ? `${tens > 1 || hundreds ? DIGITS[tens] : ''}十${ones ? DIGITS[ones] : ''}`
    : (hundreds && ones ? '零' : '') + (ones ? DIGITS[ones] : '');
  return (hundreds ? `${DIGITS[hundreds]}百` : '') + rest;
}

/** A report that is long: each page bears its number, and the sixth is wider than high. */
export function annualReport(pageCount: number): Buffer {
  const text =
    '报告期内，公司营业收入与净利润保持增长，经营活动产生的现金流量净额同比上升，资产负债结构稳健。';
  return pdfPages(
    Array.from({ length: pageCount }, (_, index) => {
      const isWide = index === 5;
      // Must wrap to the width that `isWide` gives the page. The 564 characters make 14 lines
      // upright and 9 on the wide page, so they stay within one page.
      const body = wrapped(text.repeat(12), 11, isWide ? HEIGHT : WIDTH);
      return {
        isWide,
        lines: [
          { text: `第${chineseNumber(index + 1)}页`, size: 18 },
          { text: '', size: 10 },
          ...body.map((line) => ({ text: line, size: 11 })),
        ],
      };
    }),
  );
}
