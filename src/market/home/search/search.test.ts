// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { changePercentText, popularPage } from './popularPage';
import { readSecurityHistory, recordSecurityHistory } from '~/market/data/api/securitySearchHistory';

it.each([
  ['+1.2345', 2, '+1.23%'],
  ['-0.5', 2, '-0.50%'],
  ['1.5%', null, '1.5%'],
  ['abc', 2, 'abc%'],
  [' ', 2, ''],
])('writes a change of "%s" with %s decimals as "%s"', (percent, precision, text) => {
  expect(changePercentText(percent, precision)).toBe(text);
});

it('goes through the popular ones and begins again', () => {
  const list = Array.from({ length: 23 }, (_, index) => index);
  const starts = [0, 10, 20];
  expect(starts.map((start) => popularPage(list, start))).toMatchObject([
    { next: 10, hasOthers: true },
    { next: 20 },
    { entries: [20, 21, 22], next: 0 },
  ]);
  expect(popularPage(list.slice(0, 10), 0).hasOthers).toBe(false);
});

function historyWith(text: string | null) {
  const kept = { text };
  const storage = {
    getItem: () => kept.text,
    setItem(_key: string, value: string) {
      kept.text = value;
    },
    removeItem() {},
  };
  return { kind: 'search', userId: 'u1', storage } as const;
}
const entry = (code: string) => ({ code, name: code, securityType: '' });

it('keeps each security once, the latest first, and no more than a hundred', () => {
  const history = historyWith(JSON.stringify([entry('600000.sh'), entry('600000.SH')]));
  expect(readSecurityHistory(history)).toHaveLength(1);
  for (let count = 0; count < 100; count += 1)
    recordSecurityHistory({ ...history, item: entry(`${count}.SZ`) });
  recordSecurityHistory({ ...history, item: entry('5.sz') });
  const codes = readSecurityHistory(history).map(({ code }) => code);
  expect([codes.length, codes[0], codes[1], codes.includes('600000.SH')]).toEqual([
    100,
    '5.SZ',
    '99.SZ',
    false,
  ]);
});

it.each(['{"code":"1"}', 'no json', null])('reads %s as no history', (text) => {
  expect(readSecurityHistory(historyWith(text))).toEqual([]);
});
