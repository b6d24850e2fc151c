/*
 * Calls the market's data functions inside a browser page and checks their results against a
 * service that the tests steer. `openRoads` opens the page, loads the module that puts the
 * functions on `window.roads`, and returns a runner that calls them by name. Changes are checked
 * by reading the data again through the same runner, so the order of the steps matters within each
 * test. For the calls that change a portfolio, null stands for success and a text for the refusal.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';
import type { Roads } from './marketServices';
import { drawOwnScreen } from './ownScreen';

const { open, control } = useWorld();

/** Runs what a screen would run, on a real page with its session. */
async function openRoads() {
  const page: Page = await open();
  // Has to come before the first run, since this module is what sets `window.roads`.
  await drawOwnScreen(page, './marketServices.ts');
  // The name decides which arguments are allowed and what comes back. `evaluate` takes a single
  // argument, so name and values travel as a pair, and they must be plain data that can be copied
  // into the page.
  return <Name extends keyof Roads>(name: Name, ...args: Parameters<Roads[Name]>) =>
    page.evaluate(([road, values]) => (window.roads[road] as (...values: unknown[]) => unknown)(...values), [
      name,
      args,
    ] as const) as Promise<Awaited<ReturnType<Roads[Name]>>>;
}

it('keeps a watchlist for each user', async () => {
  const run = await openRoads();
  expect(await run('watchlist')).toHaveLength(14);
  expect(await run('adjustWatchlist', ['000001.SZ'], ['600519.SH'])).toEqual({ success: true, message: '' });
  expect(await run('adjustWatchlist', ['NOBODY'], [])).toMatchObject({ success: false });
  const codes = await run('watchlist');
  // One code came and one went, so the length stays 14. The refused NOBODY left no trace, and the
  // new code stands at the end.
  expect([codes.length, codes.at(-1), codes.includes('600519.SH')]).toEqual([14, '000001.SZ', false]);
  await control('user', { id: 'chen.hao' });
  await expect.poll(() => run('watchlist')).toEqual([]);
});

it('values a portfolio at live prices, in any currency', async () => {
  const run = await openRoads();
  // The sums below compare two readings, which works only if no other price moves between them.
  await control('market', { freeze: true });
  const [core, cash] = await run('portfolios');
  expect([core.name, cash.name]).toEqual(['核心持仓', '现金组合']);
  const before = await run('holdings', core);
  expect(before.holdings).toHaveLength(13);
  // The text counts in units of ten thousand, so 12345 becomes 1.2345 and is shown as 1.23万, while
  // `quantityValue` keeps the exact number.
  expect(before.holdings[0]).toMatchObject({ code: '601318.SH', quantity: '1.23万', quantityValue: 12345 });
  const shares = (await run('shares', core)) ?? [];
  // The shares are texts; `parseFloat` takes the number at the front and ignores what follows.
  // Each is rounded, so the sum may miss 100 by a little.
  const sum = shares.reduce((total, [, share]) => total + Number.parseFloat(share), 0);
  expect(Math.abs(sum - 100)).toBeLessThan(0.1);
  await control('market', { price: { code: '601318.SH', value: 70 } });
  const { worth } = await run('holdings', core);
  // The worth has to rise by the quantity times the step in price: from 60 to 70 it would be 12345
  // × 10 = 123,450.
  expect(worth - before.worth).toBeCloseTo(12345 * (70 - Number(before.holdings[0].price)), 1);
  expect((await run('holdings', { ...core, currency: 'HKD' })).worth).toBeGreaterThan(worth);
});

it('records what is bought and sold, by the portfolio’s cash rule', async () => {
  const run = await openRoads();
  const [core] = await run('portfolios');
  const flow = { code: '601318.SH', name: '中国平安', price: 60 };
  const sale = { ...flow, side: 'sell' } as const;
  // One share more than is held is refused, and the message names the quantity held.
  expect(await run('trade', core, { ...sale, quantity: 12346 })).toBe('当前持仓 12345');
  expect(await run('setCashRule', core, true)).toBeNull();
  // Buying 10,000 at 60 takes 600,000, more than the cash at hand. The sale that follows brings in
  // 12345 × 60 = 740,700, after which the same purchase goes through.
  expect(await run('trade', core, { ...flow, quantity: 10_000, mode: 'trade' })).toBe('可用现金不足');
  expect(await run('trade', core, { ...sale, quantity: 12345, mode: 'trade' })).toBeNull();
  expect(await run('trade', core, { ...flow, quantity: 10_000, mode: 'trade' })).toBeNull();
});

it('makes and deletes a portfolio, and says when it could not', async () => {
  const run = await openRoads();
  // The name belongs to a portfolio that is already there, so this must be refused.
  expect(await run('create', '核心持仓')).not.toBeNull();
  expect(await run('create', '我的组合')).toBeNull();
  const made = (await run('portfolios')).at(-1)!;
  // The second line is the cash, which has no cost price and shows dashes.
  expect((await run('holdings', made)).holdings.map(({ cost }) => cost)).toEqual(['1682.50', '--']);
  // `containing` ties the fault to the deletion of this portfolio. It stays until the faults are
  // cleared, and the count of three shows that nothing was deleted.
  await control('faults', [{ match: '/api/assets/pms/portfolio/delete', containing: made.id, status: 500 }]);
  expect(await run('remove', made)).toBe('');
  expect(await run('portfolios')).toHaveLength(3);
  await control('faults', []);
  expect(await run('remove', made)).toBeNull();
  expect(await run('portfolios')).toHaveLength(2);
});

it('tells what moves the market, and answers the reports it has', async () => {
  const run = await openRoads();
  await control('market', { freeze: true });
  const pages = await Promise.all(
    [1, 2, 3, 4].map((pageNum) => run('listHotEvents', { pageNum, pageSize: 10 })),
  );
  // Of 23 events, two pages are full, the third has the last 3, and a page past the end is empty
  // and not an error. The set below proves that no event appears on two pages.
  expect(pages.map((page) => page.length)).toEqual([10, 10, 3, 0]);
  expect(new Set(pages.flat().map(({ id }) => id)).size).toBe(23);
  expect(pages.flat().filter(({ relatedStocks }) => !relatedStocks.length)).toEqual([]);
  const [[hot], [popular]] = [await run('listHotStocks'), await run('listPopularStocks')];
  expect(popular).toMatchObject({ zoltCode: hot.zoltCode, ranking: 1 });
  const reasons = await run('loadShortReasons', { zoltCodes: [hot.zoltCode], templateId: 'T407' });
  expect(reasons[hot.zoltCode]).toContain('板块');
  const { data } = await run('loadFundHolderStructure', '510300.sh');
  // Missing data counts as 0 here, so it fails the comparison with 100 and doesn't throw.
  expect((data?.institutionRatio ?? 0) + (data?.individualRatio ?? 0)).toBeCloseTo(100, 1);
  // An unknown name is answered with `success: false`; the call itself doesn't fail.
  expect(await run('reportGatewayCommand', 'report name=Nobody')).toMatchObject({ data: { success: false } });
});
