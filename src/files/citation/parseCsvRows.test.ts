import { expect, it } from 'vitest';
import { parseCsvRows } from './parseCsvRows';

it.each([
  [
    'a line break at the end',
    'a,b\n1,2\n',
    [
      ['a', 'b'],
      ['1', '2'],
    ],
  ],
  ['lines of Windows, of old Macs, and empty ones', 'a\r\nb\r,,\n \nc', [['a'], ['b'], ['c']]],
  ['a doubled quote and a comma inside quotes', 'a,"say ""no"", now",c', [['a', 'say "no", now', 'c']]],
  ['a line break inside quotes', '"a\r\nb",c', [['a\r\nb', 'c']]],
  ['quotes that begin late, and blanks around', '\uFEFF a , x"1,2"y ', [['a', 'x1,2y']]],
  ['an empty quoted field', '"",b', [['', 'b']]],
  ['a quote that never ends', 'a,"b\nc', [['a', 'b\nc']]],
])('reads %s', (_name, text, rows) => expect(parseCsvRows(text)).toEqual(rows));
