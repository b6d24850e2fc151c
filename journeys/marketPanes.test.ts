<<<<<<< HEAD
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, control } = useWorld();

interface Market {
  subscriptions: number;
  statements: string[];
}

const market = (controls: object = {}) => control('market', controls) as Promise<Market>;

const offered = (page: Page) =>
  page.evaluate(() =>
    window.__localHost.calls.filter(({ member }) => member === 'openStockDetail').map(({ args }) => args),
  );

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
  await rows.getByText(/^-\d/).nth(9).waitFor();
  await market({ freeze: true });
  await page.evaluate(() => (window.__localHost.answers.openStockDetail = true));
  await rows.nth(3).click();
  await expect.poll(() => offered(page)).toHaveLength(1);
  const [[codes, index]] = (await offered(page)) as [[string[], number]];
  expect([codes.length, index]).toEqual([10, 3]);

  const followsFunds = async () =>
    (await market()).statements.some((statement) => statement.includes('588130.SH'));
  expect(await followsFunds()).toBe(true);
  await page.getByRole('tab', { name: '港股', exact: true }).click();
  await expect.poll(followsFunds).toBe(false);
});

it('goes on with less where the gateway refuses a column', async () => {
  await market({ refuseColumn: 'NETTURNOVER' });
  const page = await openMarket('en-US', 'HK Stocks');
  await page.locator('.hk-chart__main[points*=","]').waitFor();
  await page.getByText(/^HSI Turnover [\d,.]+亿$/).waitFor();
  expect(await page.locator('.hk-breadth__bar').count()).toBe(0);
  await page.getByRole('button', { name: 'Hang Seng TECH', exact: true }).click();
  await page.locator('.hk-chart__overlay').waitFor();

  await page.getByRole('tab', { name: 'US Stocks', exact: true }).click();
  const memory = page.locator('.us-board', { hasText: 'Memory Chips' });
  const chips = page.locator('.us-board', { hasText: 'Semiconductors' });
  await memory
    .or(chips)
    .getByText(/^\d+\.\d+ [+-]?\d/)
    .first()
    .waitFor();
  await page.getByRole('tab', { name: 'Fund', exact: true }).click();
  await page.locator('.fund-selection-chart polyline').first().waitFor();
  await page.getByRole('tab', { name: 'Global', exact: true }).click();
  await page.locator('.global-map__bubble', { hasText: '上证' }).click();
  await expect
    .poll(async () => (await offered(page)).map(([codes, index]) => [Object(codes).length, index]))
    .toEqual([[30, 3]]);
=======
import { expect, it } from 'vitest';
import { type PageOptions, useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open, control, requests } = useWorld();

const BANK_SERVICE = '/FundInfraWeb/Service';
const REPORTS = '/api/doruriduz/v0/zuds/report';

/** A pane of the market home, over a screen that has brought the market's data. */
async function openPane(pane: string, options: PageOptions = {}) {
  const page = await open({ route: '/assets/halvo-poc', ...options });
  await page.waitForSelector('.halvo-poc');
  await page.evaluate((name) => {
    document.documentElement.dataset.pane = name;
  }, pane);
  await drawOwnScreen(page, './marketPaneScreen.tsx');
  return page;
}

const commandsTo = async (path: string): Promise<string[]> =>
  (await requests(path)).map(({ body }) => decodeURIComponent(JSON.stringify(body)));

it('finds products that banks sell, by bank, risk and issuer', async () => {
  const page = await openPane('bank', { width: 360 });
  const ranking = page.locator('.orvex-card', { hasText: '在售(开放式)排行' });
  const products = ranking.locator('.orvex-list-row');
  await expect.poll(() => products.count()).toBe(10);

  await ranking.getByRole('button', { name: '全部银行' }).tap();
  const sheet = page.getByRole('dialog', { name: '选择银行' });
  await sheet.getByRole('searchbox').fill('招商');
  await sheet.getByRole('button', { name: '招商银行' }).tap();
  await sheet.getByRole('button', { name: '确定 (1)' }).tap();
  await sheet.waitFor({ state: 'hidden' });
  const forBank = async () =>
    (await commandsTo(BANK_SERVICE)).filter((command) => command.includes('SalesAgency=[招商银行]'));
  await expect.poll(async () => (await forBank()).length).toBe(2);

  const all = page.locator('.orvex-card', { hasText: '各发行机构在售产品' });
  const ofIssuer = all.locator('.orvex-list-row');
  await all.getByRole('tab', { name: '工银理财' }).tap();
  await expect.poll(() => ofIssuer.count()).toBe(20);
  await ofIssuer.last().scrollIntoViewIfNeeded();
  await expect.poll(() => ofIssuer.count()).toBeGreaterThan(20);

  await ofIssuer.first().tap();
  await expect.poll(() => page.url()).toContain('/assets/bank-financial/BF');
});

it('tells everything about a product but what fails, and asks for another range once', async () => {
  await control('faults', [{ match: REPORTS, containing: 'BFInvestInfo21', status: 500 }]);
  const page = await open({ route: '/assets/bank-financial/BF260002.BWM', host: 'none', width: 360 });
  const section = (title: string) => page.locator('.bank-detail-card', { hasText: title });
  await section('业绩走势').locator('svg').first().waitFor();
  await expect.poll(() => section('产品介绍').innerText()).toContain('Z70002');
  expect(await section('投资策略').innerText()).toContain('--');
  await expect.poll(() => section('产品公告').locator('li').count()).toBe(3);
  expect(await section('持仓明细').innerText()).toMatch(/较上季度(增加|减少)/);

  const before = (await requests(REPORTS)).length;
  await page.getByRole('tab', { name: '近3年' }).tap();
  await expect.poll(async () => (await requests(REPORTS)).length).toBe(before + 1);
  await page.getByRole('tab', { name: '月收益' }).tap();
  await page.getByRole('button', { name: '更早' }).tap();
  await page.waitForSelector('.bank-calendar__period:has-text("2025年")');
>>>>>>> 09abef3 (Show what banks sell to savers: the best products, those of each issuer, and everything about one)
});
