import { expect, it } from 'vitest';
import { errorFrame, tableFrame } from './frames';

const hex = (text: string) => text.replace(/\s/g, '').toLowerCase();
const name = (text: string) => Buffer.from(text).toString('hex').padEnd(96, '0');

it('lays a table out as readers expect it', () => {
  const frame = tableFrame(9, {
    columns: [
      { name: 'NAME', kind: 'text' },
      { name: 'MATCH', kind: 'price', decimals: 2 },
      { name: 'TIME', kind: 'time' },
    ],
    rows: [['平安', null, Date.UTC(2026, 0, 5, 9, 31)]],
    total: 4,
    firstRow: 2,
  });
  expect(frame.toString('hex')).toBe(
    hex(`
      EF7856CD 39010000 09000000 00000000
      0000 04000000 02000000 00 03000000 20000000 18000000 03000000 00
      ${name('NAME')} 5200 08000000 00000000 00000000 00000000 18000000 01
      ${name('MATCH')} 1200 08000000 00000000 02000000 08000000 19000000 01
      ${name('TIME')} 0200 08000000 00000000 00000000 10000000 1A000000 01
      01000000 00000000 20000000 00000000
      E5B9B3E5AE890000 0000000000000000 20DC7E8D9B010020 0003000000000000
      00000000 00000000`),
  );
});

it('says why there is no table', () => {
  expect(errorFrame(3, 65_536, 'no').toString('hex')).toBe(
    hex('EF7856CD 14000000 03000000 00000100 0200 6E6F'),
  );
});
