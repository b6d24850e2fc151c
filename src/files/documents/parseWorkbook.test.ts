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

it('writes dates as its readers do, and errors as they are', () => {
  const book = utils.book_new();
  const sheet = utils.aoa_to_sheet([Array(4).fill(46027.5)]);
  // By number only, as Excel keeps them.
  const SSF = { 14: 'short', 22: 'short with time', 31: 'long' };
  Object.values(SSF).forEach((z, column) => Object.assign(sheet[utils.encode_col(column) + 1], { z }));
  Object.assign(sheet.D1, { t: 'e', v: 42 });
  utils.book_append_sheet(book, sheet, 'A');
  const bytes = write(Object.assign(book, { SSF }), { type: 'array' });
  expect(parseWorkbook(bytes, false)[0].rows).toEqual([
    ['2026-01-05', '2026-01-05 12:00', '2026年1月5日', '#N/A'],
  ]);
});

const EXPORTED = '代码\t名称\r\n="000001"\t平安银行\r\n';
const WEB_PAGE =
  '<table><tr><td>代码</td><td>名称</td></tr><tr><td>000001</td><td>平安银行</td></tr></table>';

it.each([
  ['text', new TextEncoder().encode(EXPORTED)],
  [
    'text that Windows calls Unicode',
    new Uint8Array(Uint16Array.from(`\ufeff${EXPORTED}`, (sign) => sign.charCodeAt(0)).buffer),
  ],
  ['a web page', new TextEncoder().encode(WEB_PAGE)],
])('reads %s that is called a workbook', (_what, bytes) => {
  expect(parseWorkbook(bytes.buffer, false)[0].rows).toEqual([
    ['代码', '名称'],
    ['000001', '平安银行'],
  ]);
});
