import type { Page, Route } from 'playwright-core';
import { expect, it } from 'vitest';
import { type PageOptions, toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

const PMS = '/api/assets/pms';
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const setPrice = (code: string, value: number) => control('market', { price: { code, value } });

/** The service has done it, and nobody hears of it. */
const lose = async (route: Route) => {
  await route.fetch();
  await route.abort();
};

async function openHoldings(options: PageOptions = {}): Promise<Page> {
  const page = await open({ route: '/assets', ...options });
  await page.getByRole('tab', { name: '持仓' }).click();
  return page;
}

async function pickSecurity(page: Page, code: string): Promise<void> {
  await page.getByRole('searchbox', { name: '搜索股票名称或代码' }).fill(code);
  await page.getByRole('dialog').getByText(code).click();
}

it('builds a first portfolio by hand, whose worth follows the price', async () => {
  await control('user', { id: 'chen.hao' });
  await setPrice('600519.SH', 1500);
  const page = await openHoldings({ width: 360 });
  await page.getByText('我自己记得').click();
  await button(page, '+ 添加持仓').click();
  await pickSecurity(page, '600519.SH');
  await page.getByLabel('持仓量').fill('100');
  await page.getByLabel('成本价').fill('1682.5');
  // What has been filled in counts, also without its own button.
  await button(page, '确认建仓').click();

  await page.getByText('150,000.00').waitFor();
  const [{ body }] = await requests(`${PMS}/holding/change`);
  expect(body).toEqual([
    expect.objectContaining({ PortfolioSymbolQty: '100.00', PortfolioSymbolTotalPrice: 168_250 }),
  ]);

  await setPrice('600519.SH', 1510);
  await page.locator('.position__price', { hasText: '1510.00' }).waitFor();
  await button(page, '刷新').click();
  await page.getByText('151,000.00').waitFor();
});

it('sells no more than there is, and asks for the cash rule before the first trade', async () => {
  const page = await openHoldings();
  await page.getByText('601318.SH').waitFor();
  await button(page, '+ 添加持仓').click();
  await pickSecurity(page, '601318.SH');
  await button(page, '卖出').click();
  await page.getByLabel('持仓量').fill('12346');
  await page.getByLabel('成交价').fill('60');
  await button(page, '添加').click();
  await page.getByText('可卖数量不足，当前持仓 12345，本次拟卖出 12346').waitFor();

  await page.getByLabel('持仓量').fill('12345');
  await button(page, '添加').click();
  await page.getByText('有现金才能买入，卖出会增加现金').click();
  expect(await requests(`${PMS}/holding/flow-change`)).toHaveLength(0);
  await button(page, '确认并提交').dblclick();
  await page.getByText('该组合买入卖出将会增减现金').waitFor();
  await page.locator('.position__code', { hasText: '601318.SH' }).waitFor({ state: 'detached' });
  const flows = await requests(`${PMS}/holding/flow-change`);
  expect(flows.map(({ body }) => body)).toEqual([
    [expect.objectContaining({ PortfolioSymbolQty: -12_345, FlowType: 1 })],
  ]);
});

it('shows another currency, and keeps a portfolio that could not be deleted', async () => {
  const page = await openHoldings();
  await page.getByText('601318.SH').waitFor();
  const asked = async () => (await requests(PMS)).filter(({ method }) => method === 'POST').length;
  const before = await asked();
  const chooseCurrency = async (shown: string, wanted: string) => {
    await button(page, shown).click();
    await page.getByRole('dialog').getByText(wanted).click();
    await button(page, wanted).waitFor();
    await page.getByText('601318.SH').waitFor();
  };
  await chooseCurrency('人民币', '港币');
  expect(await asked()).toBe(before + 4);
  await page.getByText(/^持仓量 [\d.]+万 HKD$/).waitFor();
  await chooseCurrency('港币', '人民币');
  expect(await asked()).toBe(before + 4);

  await control('faults', [{ match: `${PMS}/portfolio/delete`, status: 500 }]);
  await button(page, '删除组合 现金组合').click();
  await button(page, '删除').click();
  await toast(page, '删除失败，请稍后重试');
  await control('faults', []);
  await button(page, '删除组合 现金组合').click();
  await button(page, '删除').click();
  await button(page, '现金组合').waitFor({ state: 'detached' });
  await page.getByText('601318.SH').waitFor();
});

it('says when the portfolios can not be had, and shows them to nobody else', async () => {
  await control('faults', [{ match: `${PMS}/portfolio/list`, status: 500 }]);
  const page = await openHoldings();
  await page.getByText('加载失败，请稍后重试').waitFor();
  await control('faults', []);
  await button(page, '重试').click();
  await page.getByText('601318.SH').waitFor();
  await page.getByText('今日盈亏归因').click();
  await page.getByRole('dialog').getByText('请基于我当前的全部持仓').waitFor();

  await control('user', { id: 'chen.hao' });
  await page.getByText('还没有持仓，选一种方式开始').waitFor();
  expect(await page.getByText('核心持仓').count()).toBe(0);
});

it('keeps what was entered until the portfolio holds it, and makes it once', async () => {
  await control('user', { id: 'chen.hao' });
  const page = await openHoldings();
  await page.getByText('我自己记得').click();
  await button(page, '+ 添加持仓').click();
  await pickSecurity(page, '600519.SH');
  await page.getByLabel('持仓量').fill('100');
  await page.getByLabel('成本价').fill('1682.5');
  const sent = async (path: string) => (await requests(`${PMS}/${path}`)).length;
  await page.route(/portfolio\/create/, lose, { times: 1 });
  await button(page, '确认建仓').click();
  await toast(page, '创建失败');
  // The phone closes the page before the holdings have arrived.
  await control('faults', [{ match: `${PMS}/holding/change`, status: 502, delayMs: 60_000 }]);
  await button(page, '确认建仓').click();
  await expect.poll(() => sent('holding/change')).toBe(1);
  await control('faults', []);
  await page.reload();
  await page.getByRole('tab', { name: '持仓' }).click();
  await expect.poll(() => page.getByLabel('成本价').inputValue()).toBe('1682.5');
  await button(page, '确认建仓').click();
  await page.locator('.position__code', { hasText: '600519.SH' }).waitFor();
  expect(await sent('portfolio/create')).toBe(1);
});

it('takes no earlier entries for what was entered since', async () => {
  await control('user', { id: 'chen.hao' });
  const page = await openHoldings();
  await page.getByText('我自己记得').click();
  await button(page, '+ 添加持仓').click();
  await pickSecurity(page, '600519.SH');
  await page.getByLabel('持仓量').fill('100');
  await page.getByLabel('成本价').fill('1682.5');
  await page.route(/holding\/change/, lose, { times: 1 });
  await button(page, '确认建仓').click();
  await toast(page, '添加失败');
  await page.getByLabel('持仓量').fill('250');
  await button(page, '确认建仓').click();
  await toast(page, '可能已添加');
});

it('writes nothing of a portfolio for somebody who has signed in while it was made', async () => {
  const page = await openHoldings();
  await button(page, '+ 新增组合').click();
  await page.getByText('我自己记得').click();
  await button(page, '+ 添加持仓').click();
  await pickSecurity(page, '600519.SH');
  await page.getByLabel('持仓量').fill('100');
  await page.getByLabel('成本价').fill('1682.5');
  const body = { code: 0, success: true, data: { portfolioId: 9001 } };
  await control('faults', [{ match: `${PMS}/portfolio/create`, delayMs: 2000, body }]);
  const created = page.waitForResponse(/portfolio\/create/);
  await button(page, '确认建仓').click();
  await expect.poll(() => requests(`${PMS}/portfolio/create`)).toHaveLength(1);
  await control('user', { id: 'chen.hao' });
  await page.getByText('还没有持仓，选一种方式开始').waitFor();
  await created;
  await page.waitForTimeout(500);
  expect(await requests(`${PMS}/holding/change`)).toEqual([]);
});
