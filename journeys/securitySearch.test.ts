import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, requests } = useWorld();

it('searches once for what was typed, and remembers what was opened', async () => {
  const page = await open({ route: '/stockHome', host: 'none', width: 360 });
  const search = page.getByRole('button', { name: '搜索' });
  const spaceBeside = () => search.evaluate((button) => innerWidth - button.getBoundingClientRect().right);
  expect(await spaceBeside()).toBeLessThan(10);
  await search.tap();
  const field = page.getByPlaceholder('证券代码/拼音首字母/关键字');
  const isFocused = () => field.evaluate((input) => input === document.activeElement);
  await expect.poll(isFocused).toBe(true);
  await page.waitForSelector('.orvex-security-search__popular >> text=%');

  // Faster than any pause that counts, also on a busy machine.
  await field.evaluate((input) => {
    const { set } = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')!;
    for (const text of ['6', '60', '600']) {
      set!.call(input, text);
      input.dispatchEvent(new Event('input', { bubbles: true }));
    }
  });
  const hit = page.locator('.orvex-security-search__body button', { hasText: '贵州茅台' });
  await hit.waitFor();
  const searches = await requests('/api/assets/stock-search');
  expect(searches.map(({ query }) => query.key)).toEqual(['600']);

  await hit.tap();
  await page.waitForURL(/stock\/600519\.SH/);
  await field.waitFor({ state: 'detached' });
  // The chart comes after the price; from then on it counts as seen.
  await page.waitForSelector('text=分时');
  await page.goBack();
  // Whoever compares three companies searches once.
  await hit.waitFor();
  expect(await field.inputValue()).toBe('600');
  expect(await isFocused()).toBe(false);
  await page.getByRole('button', { name: '清空关键字' }).click();
  await page.waitForSelector('text=历史搜索');
  // Once among the searches, once among the pages that were seen.
  await page.getByRole('button', { name: '贵州茅台', exact: true }).first().waitFor();
  await page.tap('text=清空历史搜索');
  await page.waitForSelector('text=历史搜索', { state: 'detached' });
  await page.getByRole('button', { name: '贵州茅台', exact: true }).waitFor();

  // The phone opens pages by their address: none holds what was typed in an earlier one.
  await field.fill('600');
  await page.evaluate(() => (location.hash = '/stockHome'));
  await field.waitFor({ state: 'detached' });
  await page.evaluate(() => (location.hash = '/assets/search'));
  await field.waitFor();
  expect(await field.inputValue()).toBe('');

  // Screens bring style sheets that stay.
  await page.goBack();
  await search.waitFor();
  expect(await spaceBeside()).toBeLessThan(10);
});
