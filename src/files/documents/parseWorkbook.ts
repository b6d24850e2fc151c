import { type ParsingOptions, read, SSF, utils, type WorkSheet } from '@e965/xlsx';
import { decodeText, utf16Of } from '~/app/base/text/decodeText';
import { parseCsvRows } from '../citation/parseCsvRows';
import { MAX_COLUMNS, MAX_ROWS, type WorkbookSheet } from './WorkbookSheet';

function fit(name: string, rows: readonly string[][]): WorkbookSheet {
  const shown = rows.slice(0, MAX_ROWS).map((row) => row.slice(0, MAX_COLUMNS));
  const width = Math.max(0, ...shown.map(({ length }) => length));
  return {
    name,
    rows: shown.map((row) => Array.from({ length: width }, (_, index) => row[index] ?? '')),
    isCut: rows.length > MAX_ROWS,
  };
}

/** Some sheets claim thousands of columns that hold nothing. */
function rowsOf(sheet: WorkSheet): string[][] {
  const { s: start, e: end } = utils.decode_range(sheet['!ref'] ?? 'A1');
  const width = Math.min(MAX_COLUMNS, end.c - start.c + 1);
  const rows = (sheet['!data'] ?? []).slice(start.r, end.r + 1);
  return Array.from(rows, (cells = []) =>
    Array.from({ length: width }, (_, column) => utils.format_cell(cells[start.c + column])),
  ).filter((row) => row.some(Boolean));
}

/** Whether rows are left that were not read. */
const hasMore = (sheet: WorkSheet) =>
  !!sheet['!fullref'] &&
  utils.decode_range(sheet['!fullref']).e.r > utils.decode_range(sheet['!ref'] ?? 'A1').e.r;

const DAY = 'yyyy-mm-dd';
const YEAR_MONTH = 'yyyy"年"m"月"';
const MONTH_DAY = 'm"月"d"日"';

/** Formats that a file names by number only, and that every country writes in its own way. */
const LOCAL_FORMATS = Object.entries({
  14: DAY,
  22: `${DAY} hh:mm`,
  27: YEAR_MONTH,
  28: MONTH_DAY,
  29: MONTH_DAY,
  30: DAY,
  31: 'yyyy"年"m"月"d"日"',
  36: YEAR_MONTH,
  50: YEAR_MONTH,
  51: MONTH_DAY,
  52: YEAR_MONTH,
  53: MONTH_DAY,
  54: MONTH_DAY,
  57: YEAR_MONTH,
  58: MONTH_DAY,
});

/** The library begins each file with the American formats, then asks for its options. */
function readingOptions(sheetRows: number): ParsingOptions {
  let isLocal = false;
  return {
    type: 'array',
    dense: true,
    cellDates: true,
    cellText: true,
    get cellNF() {
      if (!isLocal) for (const [id, format] of LOCAL_FORMATS) SSF.load(format, Number(id));
      isLocal = true;
      return false;
    },
    sheetRows,
  };
}

/** Trading programs call text and web pages ".xls", too. In workbooks zeros stand from the beginning. */
function isText(bytes: ArrayBuffer): boolean {
  const head = new Uint8Array(bytes, 0, Math.min(512, bytes.byteLength));
  return !!utf16Of(head) || !head.includes(0);
}

/** Spreadsheets take dates and codes in a text file for numbers: some programs write ="000001" against it. */
function readTable(text: string): string[][] {
  const isTabbed = text.slice(0, text.search(/[\r\n]|$/)).includes('\t');
  return isTabbed ? parseCsvRows(text.replace(/(^|\t)="/gm, '$1"'), '\t') : parseCsvRows(text);
}

/** Reads the cells as a spreadsheet shows them, and stops soon after the last row that is shown. */
export function parseWorkbook(bytes: ArrayBuffer, isCsv: boolean): WorkbookSheet[] {
  const text = isCsv || isText(bytes) ? decodeText(bytes) : undefined;
  if (text !== undefined && (isCsv || !/^\s*</.test(text))) return [fit('CSV', readTable(text))];
  for (let sheetRows = MAX_ROWS + 100; ; sheetRows *= 8) {
    const book =
      text === undefined
        ? read(new Uint8Array(bytes), readingOptions(sheetRows))
        : read(text, { type: 'string', dense: true, raw: true, sheetRows });
    const sheets = book.SheetNames.map((name) => ({
      name,
      sheet: book.Sheets[name],
      rows: rowsOf(book.Sheets[name]),
    }));
    // Blank rows don't count: behind many of them there may be more to show.
    if (sheets.some(({ sheet, rows }) => rows.length <= MAX_ROWS && hasMore(sheet))) continue;
    return sheets.map(({ name, rows }) => fit(name, rows));
  }
}
