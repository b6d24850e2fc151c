/*
 * Tests single cards on the pages of shares, futures, funds and indices: switching a view,
 * failing, trying again and leading on to other securities. Pages open in a very tall window, so
 * that cards load without scrolling, and further ones are reached by the hash within the same
 * load. Requests are read back from the world to tell what was asked anew from what was kept.
 * Several faults are set to strike once, so that a second try succeeds.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const REPORTS = '/api/doruriduz/v0/zuds/report';
const COMPANIES = '/EquitySalesKv9Web/Service';

/** As if the reader had scrolled to the page's end. */
const openWhole = (code: string) =>
  open({
    route: `/assets/stock/${code}`,
    prepare: (page) => page.setViewportSize({ width: 390, height: 12_000 }),
  });
const card = (page: Page, key: string) => page.locator(`[data-stock-card="${key}"]`);
const openOther = (page: Page, code: string) =>
  page.evaluate((hash) => void (location.hash = hash), `/assets/stock/${code}`);
/** The page beside its cards still answers. */
const hasPrice = (page: Page) => page.waitForSelector('.detail-price__price');

it('shows another view of what has been loaded without asking again', async () => {
  const page = await openWhole('00700.HK');
  const composition = card(page, 'mainComposition');
  await composition.getByText('营业收入').waitFor();
  await composition.getByRole('tab', { name: '按地区' }).tap();
  await composition.getByText('地区分类').waitFor();
  // Both views come from one answer, so the second tab must not add a request.
  expect(await requests(`${COMPANIES}/HKKv9.F.SalesSegments`)).toHaveLength(1);

  // The whole of the ring is what the company reports as its revenue of that half year.
  const [whole] = /[\d,.]+亿/.exec(await composition.innerText()) ?? [];
  const indicators = card(page, 'keyIndicators');
  await indicators.getByRole('tab', { name: '营业总收入' }).tap();
  const chart = indicators.locator('svg[role="img"]');
  await chart.hover();
  await page.mouse.down();
  const { width } = (await chart.boundingBox())!;
  const told: string[] = [];
  // The half year in question may lie anywhere on the chart, so the pressed pointer is drawn
  // across seven places; on a chart 300 wide the first is x = 30. One of the readings has to
  // match.
  for (const share of [0.1, 0.23, 0.37, 0.5, 0.63, 0.77, 0.9]) {
    await chart.hover({ position: { x: width * share, y: 20 } });
    told.push(await indicators.getByRole('status').innerText());
  }
  await page.mouse.up();
  expect(told.join()).toContain(`季度: ${whole}`);

  await openOther(page, 'CU.SHF');
  const related = card(page, 'commodityRelatedAssets');
  await related.getByText('CU2702.SHF').first().waitFor();
  // The cards above may still be asking for more.
  const askedForRelated = async () =>
    (await requests(REPORTS)).filter(({ body }) => /Related|Relative/.test(JSON.stringify(body))).length;
  // Taken before the tab is tapped; the same number afterwards shows that the futures were already
  // there.
  const asked = await askedForRelated();
  await related.getByRole('tab', { name: '关联期货' }).tap();
  for (const code of ['HG.CMX', 'CA.LME', 'ZN.SHF', 'BC.INE'])
    await related.getByRole('button', { name: code }).waitFor();
  expect(await askedForRelated()).toBe(asked);
  // A success without rows, unlike a failure: the card has to say so and still let the reader go
  // back to the futures.
  const nothing = { code: 0, success: true, data: { success: true, recCount: 0, columns: [] } };
  await control('faults', [{ match: REPORTS, containing: 'RelativeSecurity20', body: nothing }]);
  await related.getByRole('tab', { name: '相关股票' }).tap();
  await related.getByRole('status').waitFor();
  await related.getByRole('tab', { name: '关联期货' }).tap();
  await related.getByRole('button', { name: 'BC.INE' }).tap();
  await page.waitForURL(/stock\/BC\.INE/);
});

it('says when a fund’s orders are cut off, and leads to its index, whose valuation is the fund’s', async () => {
  // With this column refused, the card offers a button to try again. The refusal is lifted before
  // that button is tapped, or the second try would fail as well.
  await control('market', { refuseColumn: 'etfbuynumber' });
  const page = await openWhole('510300.SH');
  const orders = card(page, 'etfTodaySubscriptionRedemption');
  const failure = orders.getByRole('button', { name: '申购赎回数据加载失败' });
  await failure.waitFor();
  await control('market', { refuseColumn: '' });
  await failure.tap();
  await orders.getByRole('row', { name: /金额 [\d.]+[万亿]/ }).waitFor();

  const facts = card(page, 'etfBasicInfo');
  // Gives the number behind the label, or undefined until the card has loaded; the poll below
  // waits on that.
  const readRatio = async () => /市盈率\s+([\d.]+)/.exec(await facts.innerText())?.[1];
  await expect.poll(readRatio).toBeDefined();
  const ratio = await readRatio();
  await facts.getByRole('button').first().tap();
  await page.waitForURL(/stock\/000300\.SH/);
  await card(page, 'indexHistoryPEPB').getByText(`当前值:${ratio}`).waitFor();

  // Narrowed by the text of the body, so that other requests to the same address go through.
  const sums = { match: REPORTS, containing: 'yearType=[1]' };
  await control('faults', [{ ...sums, status: 500, times: 1 }]);
  await openOther(page, '000905.SH');
  const rewards = card(page, 'indexRewards');
  await rewards.getByRole('tab', { name: '累计回报' }).tap();
  await rewards.getByRole('alert').waitFor();
  await rewards.getByRole('button', { name: '重试' }).tap();
  await rewards.getByRole('row', { name: /近1年/ }).waitFor();
});

it('shows what came of a fund’s holdings, and asks for the rest the next time', async () => {
  await control('faults', [{ match: '*/hold-bond/list', status: 500, times: 1 }]);
  const page = await openWhole('110020.OF');
  const holdings = card(page, 'fundHoldings');
  const change = holdings.getByRole('row', { name: /牧原股份/ });
  await change.waitFor();
  expect(await holdings.getByText('重仓债').count()).toBe(0);
  // +10.00% at 50.18 measures against about 45.62. The push is for a share that the fund holds,
  // not for the fund itself.
  await control('market', { price: { code: '002714.SZ', value: 50.18 } });
  await change.getByText('+10.00%').waitFor();
  // Opening another security and coming back makes the card ask again. The bonds' fault was set
  // for one time, so now they arrive.
  await openOther(page, '600000.SH');
  await hasPrice(page);
  await openOther(page, '110020.OF');
  await holdings.getByText('重仓债').waitFor();
});

it('sends no code that would change a command', async () => {
  // The code in the route goes on with a quote and an encoded bracket, which in a command would
  // end the code's place and begin a parameter of its own.
  const page = await openWhole("600000.SH'%5D%20lan%3D%5Ben");
  await hasPrice(page);
  await openOther(page, '600000.SH');
  await page.waitForSelector('text=必看公告');
  const commands = (await Promise.all([REPORTS, COMPANIES].map(requests))).flat();
  // Shows that commands were sent and recorded; without it, the next check would pass on an empty
  // list.
  expect(commands.some(({ body }) => JSON.stringify(body).includes('600000.SH'))).toBe(true);
  // The bracket is looked for both plain and percent-encoded.
  expect(JSON.stringify(commands)).not.toMatch(/600000\.SH(?:'\]|%27%5D)/);
});

it('says what is missing of a share’s holders and its trade on credit, and brings it', async () => {
  await control('faults', [
    { match: COMPANIES, containing: 'StockPrice', status: 500, times: 1 },
    { match: COMPANIES, containing: 'FinancingSecuritiesLending', status: 500, times: 1 },
  ]);
  const page = await openWhole('600519.SH');
  const section = (title: string) =>
    page.locator('.orvex-assets-stock-detail__section', { has: page.locator(`h5:text-is("${title}")`) });
  const credit = section('融资融券');
  await credit.getByRole('alert').waitFor();
  await credit.getByRole('button', { name: '重试' }).tap();
  const bought = credit.getByText('融资买入额').locator('xpath=..');
  await expect.poll(() => bought.innerText()).toMatch(/\d\.\d\d亿$/);
  await credit.getByRole('tab', { name: '融券流向' }).tap();
  await credit.getByText('融券卖出量').waitFor();

  const holders = section('股东情况');
  await holders.getByText('部分数据加载失败').waitFor();
  await holders.getByRole('button', { name: '重试' }).tap();
  await holders.getByText('部分数据加载失败').waitFor({ state: 'detached' });
  const details = holders.getByRole('button', { name: '机构构成说明' });
  await details.tap();
  await page.getByRole('dialog').getByText('陆股通持股').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // Closing the dialog has to give the focus back to the button that opened it, or a reader with a
  // keyboard would lose his place.
  expect(await details.evaluate((button) => button === document.activeElement)).toBe(true);
});
