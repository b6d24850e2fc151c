import { expect, it } from 'vitest';
import { useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open, control } = useWorld();

it('draws every period of a security, and its minutes as they move', async () => {
  const page = await open({ route: '/assets/halvo-poc' });
  await page.waitForSelector('.halvo-poc');
  await drawOwnScreen(page, './trendScreen.tsx');
  const chart = page.locator('.orvex-assets-stock-detail__trend-chart');
  const texts = () => chart.locator('text').allTextContents();
  const choose = async (name: string, label: string | RegExp) => {
    await page.click(`button:text-is("${name}")`);
    await chart.locator('text', { hasText: label }).first().waitFor();
  };
  await chart.locator('text', { hasText: '09:30' }).waitFor();
  await chart.locator('.trend-chart-dot').waitFor();

  const dot = () => chart.locator('.trend-chart-dot').getAttribute('cy');
  const before = await dot();
  await control('market', { price: { code: '600519.SH', value: 1700 } });
  await expect.poll(dot).not.toBe(before);

  await choose('5day', /^\d\d\/\d\d$/);
  // Only the first, the middle and the last of them have their date below.
  expect((await texts()).filter((text) => /^\d\d\/\d\d$/.test(text))).toHaveLength(3);
  expect(await page.getAttribute('main[data-days]', 'data-days')).toBe('5');

  await choose('day', /^MA5 /);
  const points = () => page.getAttribute('main[data-points]', 'data-points');
  await expect.poll(points).toBe('400');
  const wicks = async () => {
    const paths = await chart
      .locator('.trend-chart-wicks')
      .evaluateAll((all) => all.map((path) => path.getAttribute('d')));
    return paths.join('').split('M').length - 1;
  };
  expect(await wicks()).toBe(50);
  await page.locator('.orvex-assets-stock-detail__trend-zoom-btn').first().click();
  await expect.poll(wicks).toBe(40);

  for (const period of ['week', 'month']) {
    await page.click(`button:text-is("${period}")`);
    // Other data begins with the usual number of bars again.
    await expect.poll(wicks).toBe(50);
  }
  await choose('year', /^\d{4}-01-01$/);
  await page.click('button:text-is("minute")');
  await choose('CU.SHF', '21:00');
  await chart.locator('.trend-chart-dot').waitFor();
});
