/*
 * Walks through the tabs of the market screen and checks that they show data, hand the right list
 * to the host when something is tapped, and drop what they follow once another tab is open.
 * `openMarket` brings a page to one tab; from there the tests read the page, the host calls
 * through `offered`, and the state of the market service through `market`. Settings that the first
 * load must meet are made before `openMarket` is called.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, control } = useWorld();

interface Market {
  subscriptions: number;
  statements: string[];
}

/**
 * Without controls this serves as a plain reading of the service's state.
 */
const market = (controls: object = {}) => control('market', controls) as Promise<Market>;

const offered = (page: Page) =>
  page.evaluate(() =>
    window.__localHost.calls.filter(({ member }) => member === 'openStockDetail').map(({ args }) => args),
  );

/**
 * The tabs are found by their visible names, so `tab` has to be given in the language of `lang`.
 */
async function openMarket(lang: 'zh-CN' | 'en-US', tab: string): Promise<Page> {
  const page = await open({ route: '/stockHome', lang, width: 360 });
  await page.getByRole('tab', { name: lang === 'zh-CN' ? '市场' : 'Market', exact: true }).click();
  await page.getByRole('tab', { name: tab, exact: true }).click();
  return page;
}

it('ranks funds, and follows none of them behind another market', async () => {
  const page = await openMarket('zh-CN', 'ETF');
  await page.getByRole('tab', { name: '跌幅榜' }).click();
  const rows = page.locator('.rank-table__row');
  // Waits for ten texts that start with a minus and a digit, such as -1.25%, so that the losers
  // are drawn before a row is tapped.
  await rows.getByText(/^-\d/).nth(9).waitFor();
  await market({ freeze: true });
  await page.evaluate(() => (window.__localHost.answers.openStockDetail = true));
  await rows.nth(3).click();
  await expect.poll(() => offered(page)).toHaveLength(1);
  // The tapped row was `nth(3)`, and the host gets the same position along with the ten codes of
  // the list.
  const [[codes, index]] = (await offered(page)) as [[string[], number]];
  expect([codes.length, index]).toEqual([10, 3]);

  // Asks the service afresh at each call, which lets the same function be polled after the tab has
  // changed.
  const followsFunds = async () =>
    (await market()).statements.some((statement) => statement.includes('588130.SH'));
  expect(await followsFunds()).toBe(true);
  await page.getByRole('tab', { name: '港股', exact: true }).click();
  await expect.poll(followsFunds).toBe(false);
});

it('goes on with less where the gateway refuses a column', async () => {
  await market({ refuseColumn: 'NETTURNOVER' });
  const page = await openMarket('en-US', 'HK Stocks');
  // A comma in `points` means that the line has at least one pair of coordinates; an element that
  // is merely there wouldn't do.
  await page.locator('.hk-chart__main[points*=","]').waitFor();
  await page.getByText(/^HSI Turnover [\d,.]+亿$/).waitFor();
  // Counted once, after the turnover has been drawn, because a count doesn't wait: the bars are
  // missing while the rest of the tab works.
  expect(await page.locator('.hk-breadth__bar').count()).toBe(0);
  await page.getByRole('button', { name: 'Hang Seng TECH', exact: true }).click();
  await page.locator('.hk-chart__overlay').waitFor();

  await page.getByRole('tab', { name: 'US Stocks', exact: true }).click();
  const memory = page.locator('.us-board', { hasText: 'Memory Chips' });
  const chips = page.locator('.us-board', { hasText: 'Semiconductors' });
  // Either board will do. `first` is needed because both may match, and waiting on several
  // elements at once is an error.
  await memory
    .or(chips)
    .getByText(/^\d+\.\d+ [+-]?\d/)
    .first()
    .waitFor();
  await page.getByRole('tab', { name: 'Fund', exact: true }).click();
  await page.locator('.fund-selection-chart polyline').first().waitFor();
  await page.getByRole('tab', { name: 'Global', exact: true }).click();
  await page.locator('.global-map__bubble', { hasText: '上证' }).click();
  // `Object(codes)` lets the length be read even if the page passed null, so a wrong call shows up
  // as a difference in the poll and doesn't throw.
  await expect
    .poll(async () => (await offered(page)).map(([codes, index]) => [Object(codes).length, index]))
    .toEqual([[30, 3]]);
});
