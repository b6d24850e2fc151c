/*
 * Covers the search for meetings: when requests are sent, how results are split into public
 * meetings and one's own, and what is left after going back, a failure or a change of user.
 * Results are reached through `group`, which finds a section by its heading, so a meeting that
 * moves between groups is seen leaving one and entering the other. Positions and texts are noted
 * before a step and compared after it.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

const field = (page: Page) => page.getByRole('searchbox', { name: '搜索会议标题或关键词' });
const group = (page: Page, title: string) =>
  page.locator('section', { has: page.getByRole('heading', { name: title, exact: true }) });
/**
 * Searches without a keyword yield an empty list, which `flatMap` drops, so just the words remain.
 */
const words = async () =>
  (await requests('/RTCWeb/live/search')).flatMap(({ body }) => (body as { keyword?: string }).keyword ?? []);

it('searches once for words typed fast, and brings the reader back to what was found', async () => {
  // There have to be enough meetings for a second batch and for scrolling.
  await control('meetings', { count: 100 });
  const page = await open({ host: 'android', route: '/meeting' });
  await page.getByRole('button', { name: '搜索', exact: true }).click();
  // The pauses of 40 ms are too short for a search in between, so the one request carries the
  // whole phrase and none has a part of it.
  await field(page).pressSequentially('行业景', { delay: 40 });
  const found = group(page, '公开会议');
  await found.getByText('已显示 20 条').waitFor();
  expect(await words()).toEqual(['行业景']);
  await found.getByRole('button', { name: '加载更多公开会议' }).click();
  // The second batch may add fewer than 20, so anything from 21 to 39 will do.
  await found.getByText(/已显示 (2[1-9]|3\d) 条/).waitFor();

  const scroller = page.locator('.meeting-search__scroll');
  const target = found.locator('article').nth(15);
  await target.scrollIntoViewIfNeeded();
  // Read after the scrolling, since this is the position that has to come back.
  const top = await scroller.evaluate((box) => box.scrollTop);
  const titles = await found.locator('article').allInnerTexts();
  await target.getByRole('heading').click();
  await page.getByRole('tab').first().waitFor();
  await page.goBack();
  await target.waitFor();
  expect(await field(page).inputValue()).toBe('行业景');
  expect(await found.locator('article').allInnerTexts()).toEqual(titles);
  // The rows may be drawn before the position is restored, so it is polled.
  await expect.poll(() => scroller.evaluate((box) => box.scrollTop)).toBe(top);
});

it('moves a meeting among one’s own with its star, and leaves the others where they are', async () => {
  const page = await open({ host: 'ios', query: 'pages=1', route: '/meeting/search' });
  await field(page).fill('行业景');
  const found = group(page, '公开会议').locator('article');
  // Both are found by position, which shifts once the starred one leaves. Their times are
  // therefore noted first, and the rows are looked for by these afterwards.
  const [starred, next] = [found.nth(12), found.nth(13)];
  await next.scrollIntoViewIfNeeded();
  const title = await starred.getByRole('heading').innerText();
  const time = await starred.locator('time').innerText();
  const nextTime = await next.locator('time').innerText();
  const placeOfNext = () => found.filter({ hasText: nextTime }).boundingBox();
  const before = await placeOfNext();
  // A double click again has to count as one star, not as one set and taken back.
  await starred.getByRole('button', { name: '收藏' }).dblclick();
  await toast(page, '收藏成功');
  const own = group(page, '我的参会').locator('article', { hasText: time });
  await own.getByText(title).waitFor();
  expect(await found.filter({ hasText: time }).count()).toBe(0);
  // One row went from above and one's own group gained a row, yet the neighbour hasn't moved on
  // the screen.
  expect(await placeOfNext()).toEqual(before);

  await field(page).fill('贵州茅台投资');
  await group(page, '公开会议').getByText('贵州茅台投资者交流会').first().click();
  const layer = page.frameLocator('.local-host-layer');
  await layer.getByRole('button', { name: '预约会议' }).click();
  await layer.getByText('收藏成功').first().waitFor();
  await layer.getByRole('button', { name: '会议', exact: true }).first().click();
  // Giving the meeting back returns it to the public group, and one's own group, now empty,
  // disappears with its heading.
  await group(page, '我的参会').getByRole('button', { name: '取消收藏' }).click();
  await found.getByText('贵州茅台投资者交流会').first().waitFor();
  await group(page, '我的参会').waitFor({ state: 'detached' });
});

it('keeps what it has when the service fails, and tries the rest again', async () => {
  await control('faults', [{ match: '*/RTCWeb/live/search', status: 500 }]);
  const page = await open({ host: 'android', route: '/meeting/search' });
  await field(page).fill('专家');
  const failed = page.getByRole('button', { name: '搜索失败，请重试' });
  await failed.waitFor();
  // One's own meetings are found although the public search fails, so one failure doesn't empty
  // the whole page.
  await group(page, '我的参会').getByText('锂电材料专家访谈').waitFor();
  await control('faults', []);
  // The words haven't changed; Enter alone has to send the search again.
  await field(page).press('Enter');
  await group(page, '公开会议').getByText('专家电话会').waitFor();
  expect(await failed.count()).toBe(0);

  await page.getByRole('button', { name: '清空搜索' }).click();
  // The cleared field offers the earlier word as a button, and pressing it searches again.
  await page.getByRole('button', { name: '专家', exact: true }).click();
  await group(page, '我的参会').getByText('锂电材料专家访谈').waitFor();
  await control('user', { id: 'chen.hao' });
  // Waits until the start view is drawn for the new user. The field and the earlier words belonged
  // to the user before him and have to be gone.
  await group(page, '热门会议').waitFor();
  expect(await field(page).inputValue()).toBe('');
  expect(await page.getByRole('button', { name: '专家', exact: true }).count()).toBe(0);
});
