/*
 * Follows a reader through the pages of single securities: price, chart, insights, news and money
 * flows, with the ways there and back. control() sets faults, the pace of answers and the prices
 * of the simulated market, while market() also returns the open subscriptions and what the market
 * was asked. The tests therefore look at both ends: what the page shows, and what it has asked for
 * or still holds open. Prices are pushed once the page is up, and leaving for a page without
 * quotes must bring the subscriptions down to zero.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';

const { open, control } = useWorld();

/**
 * Called without controls, it serves to read the market's present state.
 */
const market = (controls: object = {}) =>
  control('market', controls) as Promise<{ subscriptions: number; statements: string[]; queries: string[] }>;
/** By a push: a subscription that has fallen silent is opened anew only after twice that time. */
const price = (page: Page, text: string) =>
  page.waitForSelector(`.detail-price__price:text-is("${text}")`, { timeout: 10_000 });
/**
 * Changing the hash moves within the app without a new load, so what is in memory stays.
 */
const leaveFor = (page: Page, path: string) => page.evaluate((hash) => void (location.hash = hash), path);

it('shows a share’s price at once, then its story, and reads an insight that nobody else can', async () => {
  const page = await open({ route: '/assets/stock/600000.SH' });
  await page.waitForSelector('text=浦发银行(600000)');
  await market({ price: { code: '600000.SH', value: 12.9 } });
  await price(page, '12.90');
  await page.waitForSelector('.ai-insight__card');
  // Fetches again the scripts that the page has loaded by now and searches their text. zrender is
  // the drawing library under ECharts: the first view has to do without it.
  const scripts = await page.evaluate(async () => {
    const files = performance.getEntriesByType('resource').filter(({ name }) => name.endsWith('.js'));
    return Promise.all(files.map(async ({ name }) => (await fetch(name)).text()));
  });
  expect(scripts.filter((text) => text.includes('zrender'))).toHaveLength(0);
  // Everything on the page reads one quote: of all that is followed, only its statement names so many columns.
  const wide = async () => (await market()).statements.filter((one) => one.split(',').length > 60);
  await expect.poll(wide).toHaveLength(1);
  await page.getByRole('tab', { name: '日K' }).click();
  await page.waitForSelector('.trend-chart-wicks');

  await page.locator('.ai-insight__card', { hasText: '业绩财报' }).click();
  await page.waitForSelector('h2:text-is("盈利能力")');
  expect(page.url()).toMatch(/#\/assets\/stock\/600000\.SH\/read\/insight\/\d{13}-[0-9a-f]{32}\?/);
  // What is kept on the device may say under its key that something was read, but not hold the
  // text of the insight.
  const kept = await page.evaluate(() => JSON.stringify(localStorage));
  expect(kept).toContain('orvex:stock-reading:');
  expect(kept).not.toContain('净利率');
  // What a push changes under the document shows as soon as one is back.
  await market({ price: { code: '600000.SH', value: 13.1 } });
  await page.goBack();
  await price(page, '13.10');

  await leaveFor(page, '/growth-plan');
  // Leaving has to clear the context as well as the subscriptions; both may take a moment, so both
  // are polled.
  await expect.poll(() => page.evaluate(() => window.__orvexFloatingStockContext)).toBeUndefined();
  await expect.poll(async () => (await market()).subscriptions).toBe(0);
});

it('leads from an answer to its security and to an insight, and back to the place in the answer', async () => {
  await control('agent', { eventGapMs: 2 });
  const page = await open();
  await ask(page, '茅台现在怎么样');
  await answered(page);
  // The next answer crawls until the reader is back.
  await control('agent', { eventGapMs: 2000 });
  await ask(page, '五粮液现在怎么样');
  const link = page.locator('a[href^="#ner:"]', { hasText: '贵州茅台' }).first();
  const list = page.locator('.chat-list-container');
  // A mark on the element itself: a list built anew on the way back would have lost it.
  await list.evaluate((element) => (element.dataset.mark = 'same'));
  const length = async () => (await list.innerText()).length;
  const before = await length();
  await link.click();
  const layer = page.locator('.orvex-ner-stock-detail-layer');
  await layer.locator('.ai-insight__card').first().click();
  await layer.locator('h2:text-is("股价表现")').waitFor();
  expect(await layer.locator('.assets-chat-bar').count()).toBe(0);
  // The first step back leaves the insight, the second closes the layer.
  await page.goBack();
  await layer.locator('.ai-insight__card').first().waitFor();
  await page.goBack();
  await layer.waitFor({ state: 'detached' });
  expect(await list.getAttribute('data-mark')).toBe('same');
  await control('agent', { eventGapMs: 5 });
  await answered(page);
  // The second answer went on after the length was taken, so the same list must now hold more
  // text.
  expect(await length()).toBeGreaterThan(before);
  // A page that takes the chat's place gives its conversation back, too.
  await link.click();
  await layer.getByRole('button', { name: '搜索' }).click();
  await layer.waitFor({ state: 'detached' });
  await page.goBack();
  await page.goBack();
  await page.locator('.chat-list-container', { hasText: '五粮液现在怎么样' }).waitFor();
});

it('shows funds by their net value, currencies by what they cost, and withheld articles at their publisher’s', async () => {
  const report = '/api/doruriduz/v0/zuds/report';
  // One failure of the fund's data leaves its price at --. The value is awaited further down,
  // after the page has been left and opened again.
  await control('faults', [{ match: report, containing: 'FundInfo21', status: 500, times: 1 }]);
  const page = await open({
    route: '/assets/stock/005827.OF',
    // The news lie below: they load for whoever comes near.
    prepare: (tab) => tab.setViewportSize({ width: 390, height: 5000 }),
  });
  await page.waitForSelector('.fund-price__tags:has-text("混合型")');
  await price(page, '--');
  await leaveFor(page, '/assets/stock/CNYKRW.EX');
  await market({ price: { code: 'CNYKRW.EX', value: 190.5 } });
  // The pair is quoted at 190.5 won for one yuan but shown the other way round, for a hundred won:
  // 100 / 190.5 = 0.52493, which gives 0.5249. The small type holds its last two digits.
  await page.waitForSelector('.forex-head .forex-price:has-text("0.5249")');
  expect(await page.innerText('.forex-head small')).toBe('49');
  await leaveFor(page, '/assets/stock/005827.OF');
  await price(page, '1.9374');

  await leaveFor(page, '/assets/stock/600000.SH');
  const news = page.locator('section', { hasText: '个股资讯' }).locator('.document-table__row');
  await news.first().waitFor();
  // The fourth from today is withheld: its publisher shows it.
  await news.nth(3).click();
  await page.waitForSelector('iframe[src^="https://news.example/"]');
  await page.goBack();
  // Publishers indent what they write.
  await page.locator('.document-table__row.is-report').first().click();
  await page.waitForSelector('h3:text-is("盈利预测")');
});

it('keeps price and chart alive when every other service is down', async () => {
  // Each of the five is reached directly or through /aggregation, so ten faults are set,
  // '/api/assets' and '/aggregation/api/assets' among them.
  const services = ['/api/assets', '/api/doruriduz', '/Mob.Qarn.Web', '/EquitySalesKv9Web', '/smarteditor'];
  await control(
    'faults',
    services.flatMap((match) => [match, `/aggregation${match}`]).map((match) => ({ match, status: 500 })),
  );
  const page = await open({ route: '/assets/stock/600000.SH' });
  await page.waitForSelector('text=公司介绍加载失败，请稍后重试');
  await page.waitForSelector('text=暂时无法获取投资机会');
  await market({ price: { code: '600000.SH', value: 12.9 } });
  await price(page, '12.90');
  await page.waitForSelector('.trend-chart-dot');
});

/** Sections load as the reader comes near: goes down until this one is there. */
async function scrollTo(page: Page, title: string) {
  const card = page.locator('.orvex-assets-stock-detail__section', {
    has: page.locator(`h5:text-is("${title}")`),
  });
  // Each poll scrolls by 500 pixels before it counts, for a section that hasn't loaded can't be
  // scrolled to. It goes on at intervals of 100 ms until the title is there once, or gives up
  // after 20 seconds.
  await expect
    .poll(
      async () => {
        // The page scrolls in this element, not in the window.
        await page.locator('.header-page__body').evaluate((body) => body.scrollBy(0, 500));
        return card.count();
      },
      { timeout: 20_000, interval: 100 },
    )
    .toBe(1);
  await card.scrollIntoViewIfNeeded();
  return card;
}

it('follows whose money moves a share, lets go of it on leaving, and comes back to the same place', async () => {
  const page = await open({ route: '/assets/stock/600519.SH' });
  const today = await scrollTo(page, '资金分布');
  const inflow = () => today.locator('dd').nth(1).innerText();
  await expect.poll(inflow).toMatch(/^-?\d+\.\d\d亿$/);
  const before = await inflow();
  // The pushed price has to change the sum without a new load. 4000 also serves further down,
  // where it lies above what anybody has paid and makes the first figure of the chips 100.00%.
  await market({ price: { code: '600519.SH', value: 4000 } });
  await expect.poll(inflow).not.toBe(before);

  const days = await scrollTo(page, '资金流向');
  await days.getByRole('tab', { name: '60日' }).click();
  await days.locator('canvas').waitFor();
  const chips = await scrollTo(page, '近20日筹码分布');
  // Everybody has bought for less.
  await expect.poll(() => chips.locator('dd').first().innerText()).toBe('100.00%');
  await chips.getByRole('tab', { name: '筹码分析' }).click();
  await chips.locator('dt:text-is("长线筹码占比")').waitFor();

  await leaveFor(page, '/assets/stock/TSLA.O');
  await page.waitForSelector('text=特斯拉');
  // This section comes after the two that must be missing. Once it is there, they would have had
  // their chance to load, and a count of zero means something.
  await scrollTo(page, '近20日筹码分布');
  expect(await page.locator('h5:text-is("资金分布"), h5:text-is("资金流向")').count()).toBe(0);
  const { statements, queries } = await market();
  // What it has no place for isn’t asked either.
  expect([...statements, ...queries].filter((text) => /ZIND_L2.*TSLA/i.test(text))).toEqual([]);
  await page.goBack();
  // Sections load only where the reader is: he has come back to his place.
  await chips.getByText('100.00%').waitFor();
  await leaveFor(page, '/growth-plan');
  await expect.poll(async () => (await market()).subscriptions).toBe(0);
});
