// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { parseTemplateContent } from '~/market/data/api/loadTemplateData';
import type { IndexQuoteRow } from '~/market/data/lists/listRows';
import { type Leaders, leaderLookup } from './boardLeaders';
import { buildEtfSparkline, buildRankTrendPath } from './EtfLines';
import { fundSizeText, rankEtfs } from './etfRanking';
import { picksTitle } from './HkHotCards';
import { hkArea, hkLine, hkTicks } from './hkIntradayModel';
import { buildHkSparkline } from './HkMarketPane';
import { hkMoneyText, shortSectorName } from './hkRows';
import { sectorColumns } from './HkSectorPages';
import { buildUsRankPath } from './UsRankSparkline';
import { readUsBoard, type UsBoard, usPriceText } from './usRows';

/**
 * The funds hold a tie, a and d at 1, and a missing figure, b.
 */
const funds = [
  ['a', 1],
  ['b', null],
  ['c', 3],
  ['d', 1],
] as const;
const items = funds.map(([code]) => ({ code, name: code }));
/**
 * One number serves as change rate and as net asset, so "scale" must give the same order as "up".
 */
const rows = new Map(
  funds.map(([code, changeRate]) => [code, { changeRate, fundNetAsset: changeRate } as IndexQuoteRow]),
);

// "hot" keeps the order of the items. Going up, c (3) leads, a and d stay in list order and b
// closes; going down, a and d come before c, yet b is still last.
it.each([
  ['hot', 'abcd'],
  ['up', 'cadb'],
  ['speed', 'cadb'],
  ['down', 'adcb'],
  ['scale', 'cadb'],
] as const)('ranks funds by "%s", those without the figure last', (rank, order) => {
  expect(
    rankEtfs(items, rows, rank)
      .map(({ item }) => item.code)
      .join(''),
  ).toBe(order);
});

// 56,789 is 5.6789 times 万 (10,000), told as 5.68; 999 is below that unit and keeps two decimals.
it.each([
  [123_456_789, '1.23亿'],
  [56_789, '5.68万'],
  [999, '999.00'],
  [null, '--'],
])('tells a size of %s as %s', (size, text) => expect(fundSizeText(size)).toBe(text));

it('draws a fund through its day, flat at the bottom, and two days without a gap', () => {
  const at = (time: string, price: number) => ({ time, price });
  expect(buildEtfSparkline([at('0930', 3), at('1500', 3)], '510300.SH', null)).toBe('0.0,30.0 88.0,30.0');
  // With NaN as the second price only one usable point is left, and the answer is null, not a
  // broken line.
  expect(buildEtfSparkline([at('0930', 3), at('0931', NaN)], '510300.SH', null)).toBe(null);
  // The three points are spaced evenly, at 0, 29 and 58, since they carry no time.
  expect(buildRankTrendPath([{ price: 1 }, { price: 2 }, { price: 1 }])).toBe(
    'M 0.0 27.0 L 29.0 3.0 L 58.0 27.0',
  );
  expect(buildRankTrendPath([{ price: 1 }])).toBe('');
});

const minute = (time: string, price: number) => ({ time, price });

it("draws Hong Kong's day around its first price", () => {
  const points = [minute('0930', 100), minute('0931', 110), minute('0800', 500), minute('0932', 95)];
  const line = hkLine([points[0], points[1], points[3]], { slots: ['0930', '0931', '0932'] });
  // The first price, 100, sits at y 109. The largest move, 10, is widened by a fifth to 12, which
  // spans 101 units: 110 lies at 109 - 10 / 12 * 101 = 24.83, and 95 at 109 + 5 / 12 * 101 =
  // 151.08.
  expect(line).toBe('8.00,109.00 180.00,24.83 352.00,151.08');
  expect(hkArea(line)).toBe(`${line} 352.00,210 8.00,210`);
  // Five ticks in steps of 6%, from 12% above the first price at y 8 down to the floor at y 210.
  expect(hkTicks(points.slice(0, 2))).toMatchObject([
    { y: 8, price: '112.00', percent: '+12.00%', trend: 'up' },
    { price: '106.00' },
    { y: 109, price: '100.00', percent: '0.00%', trend: 'flat' },
    { percent: '-6.00%', trend: 'down' },
    { y: 210 },
  ]);
  expect(hkLine([], { slots: [] })).toBe('');
});

// The latest minute, not the close of the day, sets the width: 0932 stands at 88. Two prices in
// the same minute are put at the two edges instead of on top of each other.
it('lets a small line reach the edge at its latest minute, and spreads the opening one', () => {
  const profile = null;
  expect(buildHkSparkline([minute('0930', 1), minute('0932', 2)], 'HSI.HI', profile)).toBe(
    '0.0,30.0 88.0,0.0',
  );
  expect(buildHkSparkline([minute('0930', 1), minute('0930', 2)], 'HSI.HI', profile)).toBe(
    '0.0,30.0 88.0,0.0',
  );
});

// Zero gives null, not a text; a negative amount keeps its sign.
it.each([
  [-2_345_000_000, '-23.45亿'],
  [2e12, '2.00万亿'],
  [123_456_789_012, '1,234.57亿'],
  [0, null],
])('tells an amount of %s as %s', (amount, text) => expect(hkMoneyText(amount)).toBe(text));

it('puts sectors into columns, and their names in short', () => {
  const named = (name: string) => ({ zoltCode: name, name, changeRateText: '', trend: 'up' as const });
  const codes = (names: string) =>
    sectorColumns([...names].map(named)).map((column) => column.map(({ name }) => name).join(''));
  // Three columns take one sector each and the fourth takes two; a sixth sector, f, is left out.
  expect(codes('abcdef')).toEqual(['a', 'b', 'c', 'de']);
  expect(codes('abc')).toEqual(['a', 'b', 'c']);
  expect(shortSectorName('半导体[HK]指数')).toBe('半导体');
});

// The times are UTC. In China, eight hours ahead, the title turns to tomorrow at 17:00 and back to
// today at midnight.
it.each([
  ['2026-01-05T08:59Z', '今天炒什么'],
  ['2026-01-05T09:00Z', '明天炒什么'],
  ['2026-01-05T16:00Z', '今天炒什么'],
])('at %s asks "%s"', (time, title) => expect(picksTitle(new Date(time))).toBe(title));

// Topics win over data even when they are empty, and an entry without a name is skipped. Content
// may be JSON text that holds more JSON text; text that can't be parsed gives an empty list, not
// an error.
it.each([
  ['topics', { content: { topics: [{ name: 'a', zoltcode: '1' }, {}], data: [{ name: 'b' }] } }, ['a']],
  ['no topics, which is an answer, too', { content: { topics: [], data: [{ name: 'b' }] } }, []],
  ['JSON in JSON', { content: JSON.stringify({ content: '{"data":[{"stock_name":"c"}]}' }) }, ['c']],
  ['stocks beside a text', { content: { content: 'text', data: [{ label: { name: 'd' } }] } }, ['d']],
  ['what is no JSON', { content: '{' }, []],
])('reads a template with %s', (_name, entry, titles) =>
  expect(parseTemplateContent(entry).map(({ title }) => title)).toEqual(titles),
);

it.each([
  [38_456.7, '38456.70'],
  [12.3456, '12.346'],
  [null, '--'],
])('tells an American price of %s as %s', (price, text) => expect(usPriceText(price)).toBe(text));

it('gives each of two days a half', () => {
  const at = (day: string, price: number) => ({ day, price });
  const path = buildUsRankPath([at('1', 1), at('1', 3), at('2', 2), at('2', 1)]);
  expect(path).toBe('M 0.00 25.00 L 28.00 3.00 L 28.00 14.00 L 56.00 25.00');
  expect(buildUsRankPath([at('1', 1), at('1', 2)])).toBe('M 0.00 25.00 L 28.00 3.00');
});

// CATALOG is the fallback only beside a GUID; alone, it moves up to be the main key.
it.each([
  [{ GUID: 'g', CATALOG: 'c' }, 'g', 'c'],
  [{ CATALOG: 'c' }, 'c', ''],
  [{}, '', ''],
])('finds the members of a board with %o', (keys, sectorKey, sectorFallbackKey) =>
  expect(readUsBoard({ ZOLTCODE: 'a', ...keys })).toMatchObject({ sectorKey, sectorFallbackKey }),
);

it('looks up leaders one run after the other, new boards at once', async () => {
  vi.useFakeTimers();
  // Each call of find leaves its resolver here, so the test decides when a run ends.
  const answers: ((leaders: Leaders) => void)[] = [];
  const find = vi.fn((_boards: readonly UsBoard[]) => new Promise<Leaders>((answer) => answers.push(answer)));
  const show = vi.fn();
  const lookup = leaderLookup(show, find);
  const boards = (codes: string) => [...codes].map((zoltCode) => ({ zoltCode }) as UsBoard);
  const answer = async () => {
    answers.shift()?.(new Map());
    // Advancing by nothing lets the awaiting run go on, so show has been called before the next
    // check.
    await vi.advanceTimersByTimeAsync(0);
  };
  lookup.follow(boards('ab'));
  lookup.follow(boards('ba'));
  lookup.follow(boards('bc'));
  expect(find).toHaveBeenCalledTimes(1);
  await answer();
  expect(show).toHaveBeenCalledTimes(1);
  // The second run asks for b and c, the boards followed last, and starts without a rest because c
  // is new.
  expect(find.mock.lastCall?.[0]).toHaveLength(2);
  await answer();
  lookup.follow(boards('cb'));
  expect(find).toHaveBeenCalledTimes(2);
  await vi.advanceTimersByTimeAsync(5000);
  expect(find).toHaveBeenCalledTimes(3);
  lookup.end();
  await answer();
  await vi.advanceTimersByTimeAsync(5000);
  expect(show).toHaveBeenCalledTimes(2);
  vi.useRealTimers();
});
