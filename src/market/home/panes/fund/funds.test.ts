// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import {
  fiveYearsBefore,
  listFundIndices,
  listFundModules,
  loadIndexReturn,
} from '~/market/data/api/fundService';
import { fundIndexBenefit, fundReturnTrend } from './fundReturns';
import { buildFundChart, fundSelectionOf } from './fundSelectionModel';

/**
 * Answers are found by the part of the address behind "zfgft". They are not cleared between tests,
 * so a test must set those it relies on.
 */
const answers: Record<string, unknown> = {};
const sent = vi.fn();

// The session is read from the page's address, so it is put there before each test. The stub keeps
// address, headers and parsed body of a request for later checks.
beforeEach(() => {
  sent.mockClear();
  history.replaceState(null, '', '?zolt.sessionid=abcde');
  vi.stubGlobal('fetch', async (url: string, options: RequestInit) => {
    sent(url, new Headers(options.headers), JSON.parse(String(options.body)));
    return Response.json({ messageBody: answers[url.replace(/.*zfgft/, '')] });
  });
});

it('shows its session, and nothing of a short one for the second proof', async () => {
  answers['/fundoperation/product-config/a1b1-index/list'] = [
    { indexName: 'a', indexCode: '1', indexBenifit: '', indexBenefit: '1.5' },
    { indexName: 'b', indexCode: '2', chartData: [{ increaseRate: 1 }, { increaseRate: '3' }, {}] },
  ];
  // The first index has an empty text under one spelling and takes the other. The second has no
  // benefit at all and gets the last rate in its chart data, the point without a rate being passed
  // over.
  expect((await listFundIndices()).map(({ benefit }) => benefit)).toEqual(['1.5', '3']);
  const [, headers] = sent.mock.lastCall as [string, Headers];
  expect([headers.get('authorization'), headers.get('x-csrf')]).toEqual(['abcde', '']);
  // Without a session the answer is null and nothing is sent: the one call counted is that of the
  // list above.
  history.replaceState(null, '', '?');
  expect(await loadIndexReturn('885000.qz')).toBe(null);
  expect(sent).toHaveBeenCalledTimes(1);
});

it('reads modules whose parts are texts, readable or not', async () => {
  // The first module's type is a number and must come out as text. Broken JSON and a null list
  // must end as empty parts, not as an error.
  answers['/fundoperation/pageCustom/module/list'] = [
    { moduleType: 1006005, moduleObj: '{"defaultIndex":"a"}', relationList: [{ extraInfo: '{' }] },
    { moduleObj: 'x', relationList: null },
  ];
  expect(await listFundModules()).toMatchObject([
    { type: '1006005', defaultIndex: 'a', basicIndex: '', relations: [{ columns: [] }] },
    { defaultIndex: '', relations: [] },
  ]);
});

it('counts five years back, over a leap day', () => {
  // Months count from 0, so this is 29 February 2028. 2023 has no such day, and the date moves on
  // to 1 March.
  expect(fiveYearsBefore(new Date(2028, 1, 29))).toBe('20230301');
  expect(fiveYearsBefore(new Date(2026, 0, 5))).toBe('20210105');
});

it.each([
  ['12.3456%', '12.3456%', 'up'],
  [' -1 ', '-1%', 'down'],
  ['--', '--', 'flat'],
  ['', '--', 'flat'],
])('tells a return of "%s"', (text, shown, trend) =>
  expect(fundIndexBenefit(text)).toEqual({ text: shown, trend }),
);

// Unlike fundIndexBenefit, fundReturnTrend does not strip a percent sign, so "1%" is no number and
// stays flat.
it.each([
  ['0.00', 'up'],
  ['-0.1', 'down'],
  ['1%', 'flat'],
])('colours a return of %s', (text, trend) => expect(fundReturnTrend(text)).toBe(trend));

it('draws the selection against the usual fund', () => {
  // The day is a single digit behind a fixed 0, so this serves for nine rates at most.
  const days = (...rates: (number | undefined)[]) =>
    rates.map((rate, day) => ({ date: `2026-01-0${day + 1}`, rate }));
  const selection = fundSelectionOf(days(0, 10, 4), days(0, undefined, 1.005));
  expect(selection.excess).toEqual([0, undefined, 3]);
  // The values run from 0 to 10, and 0.8 of air on both sides makes -0.8 to 10.8. So 0 lies at
  // 179.6 and 10 at 24.4, and the grid steps by 2.9 before its labels are rounded.
  const chart = buildFundChart(selection);
  expect(chart?.lines.equity).toBe('30.0,179.6 171.0,24.4 312.0,117.5');
  expect(chart?.lines.mixed).toBe('30.0,179.6 312.0,164.0');
  expect(chart?.grid.map(({ label }) => label)).toEqual(['-1%', '2%', '5%', '8%', '11%']);
  expect(chart?.dates).toEqual(['2026-01-01', '2026-01-02', '2026-01-03']);
  expect(buildFundChart(fundSelectionOf([], []))).toBe(null);
});
