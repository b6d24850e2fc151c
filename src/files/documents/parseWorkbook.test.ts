import { expect, it } from 'vitest';
import { write, utils } from '@e965/xlsx';
import { parseWorkbook } from './parseWorkbook';

function bookOf(rows: unknown[][]): ArrayBuffer {
  const book = utils.book_new();
  utils.book_append_sheet(book, utils.aoa_to_sheet(rows), 'A');
  return write(book, { type: 'array' });
}

it('keeps codes, and cuts a sheet after 300 rows and 60 columns', () => {
  const [sheet] = parseWorkbook(
    bookOf(Array.from({ length: 301 }, (_, row) => ['000001', ...Array(79).fill(row)])),
    false,
  );
  expect([sheet.rows.length, sheet.rows[0].length, sheet.isCut]).toEqual([300, 60, true]);
  expect(sheet.rows[1].slice(0, 2)).toEqual(['000001', '1']);
});

it('goes on behind blank rows, which it leaves out', () => {
  const [sheet] = parseWorkbook(bookOf([['a'], ...Array(900).fill([]), ['b', 'c']]), false);
  expect(sheet).toEqual({
    name: 'A',
    isCut: false,
    rows: [
      ['a', ''],
      ['b', 'c'],
    ],
  });
});

it('reads a CSV file as it is written', () => {
  const [sheet] = parseWorkbook(new TextEncoder().encode('000001,2026-01-05\n"a,b"').buffer, true);
  expect(sheet.rows).toEqual([
    ['000001', '2026-01-05'],
    ['a,b', ''],
  ]);
});
