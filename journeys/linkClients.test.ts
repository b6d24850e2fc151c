/*
 * Plays both sides of a link: a client asks a question, then her advisor finds it in his list,
 * deletes another entry, renames her and ends the service. The user is switched by control between
 * these parts, and the list is loaded again where a change has to last. Swipes are sent as raw
 * touch events through the browser's debugging protocol.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { storeAdvisorConversation } from './conversation';
import { useWorld } from './harness';

const { open, control } = useWorld();

const title = (page: Page) => page.locator('.route-app-header-title').textContent();

async function swipeLeft(page: Page, row: Locator): Promise<void> {
  // A trial tap brings the row into view and waits until it stands still, without touching it. The
  // box measured next would otherwise be out of date.
  await row.tap({ trial: true });
  const { x, y, width, height } = (await row.boundingBox())!;
  const devtools = await page.context().newCDPSession(page);
  // Places are fractions of the row's width: in a row 300 wide that starts at 10, 0.9 means 10 +
  // 270 = 280. Without places the list of points is empty, as the end of a touch demands.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) =>
    devtools.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: places.map((place) => ({ x: x + width * place, y: y + height / 2 })),
    });
  await touch('touchStart', 0.9);
  for (const place of [0.85, 0.8, 0.7, 0.6, 0.5]) await touch('touchMove', place);
  await touch('touchEnd');
  await devtools.detach();
}

it('follows what a client reads and asks, and names her', async () => {
  await control('link', { visits: 25 });
  const question = '贵州茅台怎么样？';
  // The question has to be stored before the user changes, as it belongs to the client.
  await storeAdvisorConversation(await open(), [question]);
  await control('user', { id: 'chen.hao' });
  const page = await open({ route: '/link?tab=clients&clientTab=all' });
  const rows = page.locator('.orvex-link-conversations__list > li');
  const press = (name: string) => page.getByRole('button', { name, exact: true }).tap();
  const readAll = async (count: number) => {
    // The first page holds 20 rows and scrolling brings the rest: 25 visits and one question make
    // 26, and 25 once a row is deleted.
    await expect.poll(() => rows.count()).toBe(20);
    await rows.last().scrollIntoViewIfNeeded();
    await expect.poll(() => rows.count()).toBe(count);
  };
  await page.getByRole('button', { name: '林悦' }).tap();
  await readAll(26);

  await swipeLeft(page, rows.last());
  await rows.last().getByRole('button', { name: '删除' }).tap();
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).tap();
  await expect.poll(() => rows.count()).toBe(25);
  await page.reload();
  await readAll(25);

  await rows.first().getByRole('button', { name: question }).tap();
  await page.locator('.chat-list-item-question', { hasText: question }).waitFor();
  expect(await title(page)).toBe('林悦');
  await page.goBack();

  await press('客户操作');
  await press('修改备注');
  await page.getByRole('textbox').fill('林女士');
  await press('确认');
  await expect.poll(() => title(page)).toBe('林女士');
  await press('客户操作');
  await press('终止服务');
  await press('确认终止');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await page.goBack();
  await page.getByRole('button', { name: /林女士.*已终止服务/ }).waitFor();

  await control('user', { id: 'lin.yue' });
  await page.getByText('暂无客户连结').waitFor();
});
