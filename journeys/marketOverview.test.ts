/*
 * Drives the market overview in a browser page against a market whose prices are set through
 * `control`, and checks what is drawn as well as what the page asks of its host. The first journey
 * sets the index before the page opens, so that the first drawing is known, and then moves it to
 * see the live change. What the page asks is read from the calls that `window.__localHost` keeps.
 * The second journey fills a choice of indices in a sheet, saves it, and reads the cards back
 * before and after a reload.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, control } = useWorld();

const setIndex = (value: number) => control('market', { price: { code: '000001.SH', value } });
const card = (page: Page, text: string) => page.locator('.quote-card', { hasText: text });
/**
 * The filter runs inside the page, where `member` doesn't exist, so the name is handed over as an
 * argument.
 */
const callsOf = (page: Page, member: string) =>
  page.evaluate(
    (name) => window.__localHost.calls.filter((call) => call.member === name).map(({ args }) => args),
    member,
  );

/**
 * Splits a touch in two, so that a test can look at the page while the finger is down: the touch
 * lasts until the returned function is called. The point lies a third of the way in from the top
 * left, so a box at x 0 that is 360 wide is touched at x 120.
 */
async function holdFinger(page: Page, place: string): Promise<() => Promise<unknown>> {
  const finger = await page.context().newCDPSession(page);
  const { x, y, width, height } = (await page.locator(place).boundingBox())!;
  const touchPoints = [{ x: x + width / 3, y: y + height / 3 }];
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  return () => finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

it('shows indices as they move, and opens them in their list', async () => {
  await setIndex(4037.54);
  const page = await open({ route: '/assets', width: 360 });
  await page.click('text=盘面概览');
  const main = card(page, '上证指数');
  // The figures hang together: 4037.54 less 39.98 gives 3997.56 as the earlier value, and 39.98 of
  // that is 1.00%.
  for (const text of ['4037.54', '+39.98', '+1.00%']) await main.getByText(text, { exact: true }).waitFor();
  await page.waitForSelector('text=热门股票');
  await page.locator('.ranking-table').nth(1).waitFor();
  const { subscriptions } = (await control('market')) as { subscriptions: number };
  // Ten for this tab, and one for the quotes of the topics, which were open before.
  expect(subscriptions).toBeLessThanOrEqual(11);

  await setIndex(4040);
  // The short timeout is part of the test, since the new value has to arrive within a second and
  // without a reload.
  await main.getByText('4040.00').waitFor({ timeout: 1000 });
  await main.locator('.is-flash-up').waitFor({ state: 'attached' });

  const release = await holdFinger(page, '.main-trend__chart');
  await page.waitForSelector('.trend-chart-crosshair');
  await release();
  await page.waitForSelector('.trend-chart-crosshair', { state: 'detached' });
  // Holding the chart shows the crosshair and must not count as a tap, so no stock has been opened
  // up to here.
  expect(await callsOf(page, 'openStockDetail')).toEqual([]);

  await page.click('.main-trend__chart');
  // The whole list goes along with a position counted from zero: 1 is 000001.SH, the index whose
  // chart was tapped.
  const list = ['881001.QZ', '000001.SH', '399001.SZ', '000300.SH'];
  expect(await callsOf(page, 'openStockDetail')).toEqual([[list, 1]]);
});

it('lets the reader choose six indices, in his order', async () => {
  const page = await open({ route: '/assets', lang: 'en-US', width: 360 });
  await page.click('text=Market Overview');
  await page.click('text=Customize');
  const sheet = page.getByRole('dialog', { name: 'Index Settings' });
  await sheet.getByText('Selected 4/6').waitFor();
  const add = async (category: string, index: string) => {
    await sheet.getByRole('tab', { name: category }).click();
    await sheet.getByRole('checkbox', { name: index, exact: true }).click();
  };
  await add('HK Stocks', 'Hang Seng Index');
  await add('US Stocks', 'Nasdaq Composite');
  await sheet.getByText('Selected 6/6').waitFor();
  // With six chosen, the one box of this tab that still answers is the one already ticked, so a
  // choice can be undone but no seventh made.
  const free = sheet.getByRole('checkbox', { disabled: false });
  expect(await free.allInnerTexts()).toEqual(['Nasdaq Composite']);
  await sheet.getByRole('button', { name: 'Save' }).click();

  const names = () => page.locator('.quote-card__name').allInnerTexts();
  const chosen = [
    'Zolt All A',
    'SSE Composite',
    'SZSE Component',
    'CSI 300',
    'Hang Seng Index',
    'Nasdaq Composite',
  ];
  // The four that were chosen from the start come first, then the two new ones in the order they
  // were ticked.
  await expect.poll(names).toEqual(chosen);
  await page.reload();
  await page.click('text=Market Overview');
  await expect.poll(names).toEqual(chosen);
});
