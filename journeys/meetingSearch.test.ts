import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const field = (page: Page) => page.getByRole('searchbox', { name: '搜索会议标题或关键词' });
const group = (page: Page, title: string) =>
  page.locator('section', { has: page.getByRole('heading', { name: title, exact: true }) });
const words = async () =>
  (await requests('/RTCWeb/live/search')).flatMap(({ body }) => (body as { keyword?: string }).keyword ?? []);

it('searches once for words typed fast, and brings the reader back to what was found', async () => {
  await control('meetings', { count: 100 });
  const page = await open({ host: 'android', route: '/meeting' });
  await page.getByRole('button', { name: '搜索', exact: true }).click();
  await field(page).pressSequentially('行业景', { delay: 40 });
  const found = group(page, '公开会议');
  await found.getByText('已显示 20 条').waitFor();
  expect(await words()).toEqual(['行业景']);
  await found.getByRole('button', { name: '加载更多公开会议' }).click();
  await found.getByText(/已显示 (2[1-9]|3\d) 条/).waitFor();

  const scroller = page.locator('.meeting-search__scroll');
  const target = found.locator('article').nth(15);
  await target.scrollIntoViewIfNeeded();
  const top = await scroller.evaluate((box) => box.scrollTop);
  const titles = await found.locator('article').allInnerTexts();
  await target.getByRole('heading').click();
  await page.getByRole('tab').first().waitFor();
  await page.goBack();
  await target.waitFor();
  expect(await field(page).inputValue()).toBe('行业景');
  expect(await found.locator('article').allInnerTexts()).toEqual(titles);
  await expect.poll(() => scroller.evaluate((box) => box.scrollTop)).toBe(top);
});
