import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const ELEMENTS = '/api/assets/custom-sector/elements';
const names = (page: Page) => page.locator('.watchlist-table__row b').allInnerTexts();
const heading = (page: Page, text: string) =>
  page.locator('.watchlist-table__head button', { hasText: text });
const writes = async () =>
  (await requests(ELEMENTS))
    .filter(({ method }) => method === 'POST')
    .map(({ path, body }) => [path.split(ELEMENTS)[1], body]);

/** Rows without their figures stand in another order. */
const allPriced = (page: Page) =>
  expect.poll(() => page.locator('.watchlist-table__row', { hasNotText: '%' }).count()).toBe(0);

/** As another phone of the same user would do it. */
async function addElsewhere(page: Page, code: string): Promise<void> {
  const [{ headers, query }] = await requests(ELEMENTS);
  const address = new URL('/aggregation/api/assets/custom-sector/elements/adjust', page.url()).href;
  const reply = await page.request.post(address, {
    headers: { zoltsessionid: headers.zoltsessionid },
    data: { sectorId: query.sectorId, addList: [code], removeList: [], addTop: false },
  });
  expect(await reply.json()).toMatchObject({ success: true });
}

const SEEDED = ['贵州茅台', '宁德时代', '中国平安'];

it('shows the watchlist first and alone, sorts it, and opens a security with its neighbours', async () => {
  const page = await open({ route: '/stockHome', width: 360 });
  await expect.poll(async () => (await names(page)).slice(0, 3)).toEqual(SEEDED);
  expect(await page.locator('.stock-home__pane').count()).toBe(1);
  await page.locator('.watchlist-trend polyline').first().waitFor({ state: 'attached' });

  await allPriced(page);
  await control('market', { freeze: true });
  const turnover = heading(page, '成交额');
  await turnover.click();
  await page.waitForSelector('text=成交额↓');
  const largestFirst = await names(page);
  await turnover.click();
  await page.waitForSelector('text=成交额↑');
  expect((await names(page))[0]).not.toBe(largestFirst[0]);
  await turnover.click();
  await expect.poll(async () => (await names(page)).slice(0, 3)).toEqual(SEEDED);

  await page.click('.stock-home-header-tab:text("热议")');
  await page.waitForSelector('.orvex-assets-hot-topics');
  await page.reload();
  await page.waitForSelector('.orvex-assets-hot-topics');
  expect(await page.locator('.stock-home__pane').count()).toBe(1);
  await page.click('.stock-home-header-tab:text("自选")');

  await heading(page, '涨跌幅').click();
  await page.waitForSelector('text=涨跌幅↓');
  await allPriced(page);
  const codes = await page.locator('.watchlist-table__name span').allInnerTexts();
  await page.locator('.watchlist-table__row').nth(2).tap();
  const opened = () =>
    page.evaluate((count) => {
      const call = window.__localHost.calls.find(({ member }) => member === 'openStockDetail');
      return call && [(call.args[0] as string[]).slice(0, count), call.args[1]];
    }, codes.length);
  await expect.poll(opened).toEqual([codes, 2]);
});

it('keeps what was changed in the editor until it is done', async () => {
  const page = await open({ route: '/stockHome', host: 'none' });
  const row = page.locator('.watchlist-table__row').nth(3);
  const finger = await page.context().newCDPSession(page);
  const { x, y } = (await row.boundingBox())!;
  const touchPoints = [{ x: x + 40, y: y + 30 }];
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  const edit = page.getByRole('button', { name: '编辑' });
  await edit.waitFor();
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await edit.click();

  for (const name of SEEDED.slice(1)) await page.click(`[aria-label="选择${name}"]`);
  await page.click('text=删除');
  await page.click('.orvex-confirm button:text("删除")');
  await page.waitForSelector('text=中国平安', { state: 'detached' });
  const handle = page.locator('[aria-label="拖动排序宝钢股份"]');
  await handle.scrollIntoViewIfNeeded();
  await handle.hover();
  await page.mouse.down();
  const first = page.locator('.watchlist-edit__list li').first();
  // Near the top edge each move scrolls the list on.
  await expect
    .poll(async () => {
      const list = (await page.locator('.watchlist-edit__list').boundingBox())!;
      await page.mouse.move(list.x + 300, list.y + 4);
      await page.mouse.move(list.x + 300, list.y + 2);
      return first.getAttribute('data-row');
    })
    .toBe('600019.SH');
  await page.mouse.up();
  expect(await writes()).toEqual([]);

  await addElsewhere(page, '600030.SH');
  await page.click('text=完成');
  await expect
    .poll(async () => (await names(page)).slice(0, 3))
    .toEqual(['宝钢股份', '贵州茅台', '腾讯控股']);
  const [, [adjust, removal], [sort, order], ...others] = await writes();
  expect([adjust, sort, others]).toEqual(['/adjust', '/sort', []]);
  expect(removal).toMatchObject({ addList: [], removeList: ['300750.SZ', '601318.SH'] });
  // What nobody can name any more stays in the list, and so does what came from another device.
  const codes = ['600019.SH', '600087.SH', '600030.SH'];
  expect((order as { sort: string[] }).sort).toEqual(expect.arrayContaining(codes));
});

it('offers well-known securities to whoever follows none', async () => {
  await control('user', { id: 'chen.hao' });
  await control('faults', [{ match: '/Mob.Qarn.Web/api/getStockRankingBySectors', status: 500 }]);
  const page = await open({ route: '/stockHome' });
  await page.getByRole('button', { name: '腾讯控股' }).waitFor();
  expect(await page.locator('.watchlist-recommendations .quote-card').count()).toBe(9);
  await page.click('text=一键添加');
  await expect.poll(() => names(page)).toHaveLength(9);
  const [[, addition], ...others] = await writes();
  expect([(addition as { addList: string[] }).addList.length, others]).toEqual([9, []]);
});

it('adds and removes securities on the assets screen, and says when a list can’t be had', async () => {
  await control('faults', [{ match: ELEMENTS, status: 500, times: 1 }]);
  const page = await open({ route: '/assets', lang: 'en-US', width: 360 });
  await page.click('.orvex-assets__main-tab:has-text("Watchlist")');
  await page.waitForSelector('text=Failed to load, please retry');
  await page.getByRole('button', { name: 'Retry' }).click();
  await page.waitForSelector('text=Kweichow Moutai');
  await page.fill('[placeholder="Search by stock name or code"]', '000001.SZ');
  await page.click('.assets-watchlist__found button');
  await page.waitForSelector('text=Added to watchlist sector');
  await expect.poll(async () => (await names(page)).length).toBeGreaterThan(0);
  await page.locator('[aria-label=Remove]').first().click();
  await page.waitForSelector('text=Removed from watchlist sector');
  await page.waitForSelector('text=Kweichow Moutai', { state: 'detached' });
  expect((await writes()).map(([, change]) => change)).toMatchObject([
    { addList: ['000001.SZ'], removeList: [] },
    { addList: [], removeList: ['600519.SH'] },
  ]);
});
