import type { Page } from 'playwright-core';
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
  const page = await open({ route: '/assets/search', host: 'none', width: 360 });
  await page.getByRole('searchbox').fill('BF260002');
  await page.getByText('BF260002.BWM').tap();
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
  const period = page.locator('.bank-calendar__period');
  // On the first days of a year the latest value is of the year before.
  const latest = parseInt(await period.getByText(/^\d+年$/).innerText(), 10);
  await page.getByRole('button', { name: '更早' }).tap();
  await period.getByText(`${latest - 1}年`).waitFor();
});

const cardsOf = (page: Page, title: string) =>
  page.locator('section', { has: page.getByRole('heading', { name: title, exact: true }) }).last();

it('shows metals, opens one with all others, and ranks who lives on gold', async () => {
  const page = await openPane('gold');
  const gold = cardsOf(page, '金').locator('.quote-card');
  await expect.poll(() => gold.first().innerText()).toMatch(/美元\/盎司\s*\d+\.\d{2}\s/);
  await gold.first().locator('polyline').waitFor({ state: 'attached' });
  await page.evaluate(() => (window.__localHost.answers.openStockDetail = true));
  await gold.nth(2).tap();
  await expect
    .poll(() =>
      page.evaluate(() =>
        window.__localHost.calls
          .filter(({ member }) => member === 'openStockDetail')
          .map(({ args }) => [Object(args[0]).length, args[1]]),
      ),
    )
    .toEqual([[15, 2]]);
  const ranking = cardsOf(page, '黄金概念股');
  await ranking.getByRole('tab', { name: '跌幅榜' }).tap();
  const rates = async () =>
    (await ranking.locator('.rank-table__row').allInnerTexts()).map((row) =>
      Number(/([+-]?[\d.]+)%/.exec(row)?.[1]),
    );
  await expect.poll(async () => (await rates()).length).toBeGreaterThan(3);
  const shown = await rates();
  expect(shown).toEqual([...shown].sort((one, other) => one - other));
});

it('compares what banks take for foreign money, and shows how economies do', async () => {
  const page = await openPane('forex', { host: 'none' });
  const rates = page.locator('.best-rates');
  await expect.poll(() => rates.innerText()).toMatch(/比中国银行省\d+\.\d{2}元/);
  await control('faults', [{ match: REPORTS, containing: 'currencyCodes=JPY', status: 500 }]);
  await page.getByRole('tab', { name: '日元' }).tap();
  await expect.poll(() => rates.innerText()).not.toContain('中国银行');
  await expect
    .poll(() => cardsOf(page, '外汇').locator('.quote-card').first().innerText())
    .toMatch(/%\s\(近一年\)/);

  await control('faults', [{ match: '/api/assets/economy', containing: 'M0000612', status: 500, times: 1 }]);
  const economy = await openPane('economy', { host: 'none', lang: 'en-US' });
  await expect.poll(() => cardsOf(economy, 'US Economy').innerText()).toMatch(/US CPI\s*\d/);
  await economy.getByRole('tab', { name: 'Germany' }).tap();
  await expect.poll(() => cardsOf(economy, 'China Economy').innerText()).toMatch(/CPI\s*-?\d/);
  await expect
    .poll(() => cardsOf(economy, 'Global Economy').innerText())
    .toMatch(/Germany GDP\s*-?\d+\.\d{2}%/);
});
