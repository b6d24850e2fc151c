import { read, utils, type WorkSheet } from '@e965/xlsx';
import { decodeText } from '~/app/base/text/decodeText';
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
  if (!sheet['!ref']) return [];
  const range = utils.decode_range(sheet['!ref']);
  range.e.c = Math.min(range.e.c, range.s.c + MAX_COLUMNS - 1);
  const cells = utils.sheet_to_json<unknown[]>(sheet, {
    header: 1,
    raw: false,
    blankrows: false,
    defval: '',
    range,
  });
  return cells.map((row) => row.map((cell) => String(cell ?? '')));
}

/** Whether rows are left that were not read. */
const hasMore = (sheet: WorkSheet) =>
  !!sheet['!fullref'] &&
  utils.decode_range(sheet['!fullref']).e.r > utils.decode_range(sheet['!ref'] ?? 'A1').e.r;

/** Reads the cells as a spreadsheet shows them, and stops soon after the last row that is shown. */
export function parseWorkbook(bytes: ArrayBuffer, isCsv: boolean): WorkbookSheet[] {
  // Spreadsheets take dates and codes in a text file for numbers.
  if (isCsv) return [fit('CSV', parseCsvRows(decodeText(bytes)))];
  for (let sheetRows = MAX_ROWS + 100; ; sheetRows *= 8) {
    const book = read(bytes, { dense: true, cellDates: true, cellNF: false, cellText: true, sheetRows });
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
