// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { parseTemplateContent } from '~/market/data/api/loadTemplateData';
import { picksTitle } from './HkHotCards';
import { hkArea, hkLine, hkTicks } from './hkIntradayModel';
import { buildHkSparkline } from './HkMarketPane';
import { hkMoneyText, shortSectorName } from './hkRows';
import { sectorColumns } from './HkSectorPages';

const minute = (time: string, price: number) => ({ time, price });

// The first price, 100, is the base, and the furthest distance of 10 gives a reach of 12. So 110
// lies 10/12 of 101 above the middle at 109, which is 24.83, and 95 lies 5/12 below, at 151.08.
// The ticks take the same reach and run from 112 down to 88.
it("draws Hong Kong's day around its first price", () => {
  const points = [minute('0930', 100), minute('0931', 110), minute('0800', 500), minute('0932', 95)];
  const line = hkLine([points[0], points[1], points[3]], { slots: ['0930', '0931', '0932'] });
  expect(line).toBe('8.00,109.00 180.00,24.83 352.00,151.08');
  expect(hkArea(line)).toBe(`${line} 352.00,210 8.00,210`);
  expect(hkTicks(points.slice(0, 2))).toMatchObject([
    { y: 8, price: '112.00', percent: '+12.00%', trend: 'up' },
    { price: '106.00' },
    { y: 109, price: '100.00', percent: '0.00%', trend: 'flat' },
    { percent: '-6.00%', trend: 'down' },
    { y: 210 },
  ]);
  // Without a price there is no scale, and the line is an empty string.
  expect(hkLine([], { slots: [] })).toBe('');
});

// Two minutes after the opening is already the right edge at 88, because the latest slot sets the
// width. Two points in the opening minute share slot 0 and are still spread from edge to edge.
it('lets a small line reach the edge at its latest minute, and spreads the opening one', () => {
  const profile = null;
  expect(buildHkSparkline([minute('0930', 1), minute('0932', 2)], 'HSI.HI', profile)).toBe(
    '0.0,30.0 88.0,0.0',
  );
  expect(buildHkSparkline([minute('0930', 1), minute('0930', 2)], 'HSI.HI', profile)).toBe(
    '0.0,30.0 88.0,0.0',
  );
});

// Covers the sign, the step to 万亿, the grouping of thousands, and zero, which counts as no amount.
it.each([
  [-2_345_000_000, '-23.45亿'],
  [2e12, '2.00万亿'],
  [123_456_789_012, '1,234.57亿'],
  [0, null],
])('tells an amount of %s as %s', (amount, text) => expect(hkMoneyText(amount)).toBe(text));

it('puts sectors into columns, and their names in short', () => {
  const named = (name: string) => ({ zoltCode: name, name, changeRateText: '', trend: 'up' as const });
  // Writes each column as a string of its sectors' letters, so the layout can be read at a glance.
  const codes = (names: string) =>
    sectorColumns([...names].map(named)).map((column) => column.map(({ name }) => name).join(''));
  // The sixth sector is dropped and the fourth and fifth share a column; with three sectors no
  // empty fourth column is left.
  expect(codes('abcdef')).toEqual(['a', 'b', 'c', 'de']);
  expect(codes('abc')).toEqual(['a', 'b', 'c']);
  expect(shortSectorName('半导体[HK]指数')).toBe('半导体');
});

// The times are in UTC, eight hours behind Shanghai: 08:59 is still 16:59 there, 09:00 is 17:00
// and turns the title, and 16:00 is midnight, where it turns back.
it.each([
  ['2026-01-05T08:59Z', '今天炒什么'],
  ['2026-01-05T09:00Z', '明天炒什么'],
  ['2026-01-05T16:00Z', '今天炒什么'],
])('at %s asks "%s"', (time, title) => expect(picksTitle(new Date(time))).toBe(title));

// Topics win over data even when their list is empty, and an entry without a name is dropped.
// Content may be JSON wrapped in JSON, and text that can't be parsed gives an empty list instead
// of an error.
it.each([
  ['topics', { content: { topics: [{ name: 'a', zoltcode: '1' }, {}], data: [{ name: 'b' }] } }, ['a']],
  ['no topics, which is an answer, too', { content: { topics: [], data: [{ name: 'b' }] } }, []],
  ['JSON in JSON', { content: JSON.stringify({ content: '{"data":[{"stock_name":"c"}]}' }) }, ['c']],
  ['stocks beside a text', { content: { content: 'text', data: [{ label: { name: 'd' } }] } }, ['d']],
  ['what is no JSON', { content: '{' }, []],
])('reads a template with %s', (_name, entry, titles) =>
  expect(parseTemplateContent(entry).map(({ title }) => title)).toEqual(titles),
);
