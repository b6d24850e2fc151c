import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { chooseFromMenu } from './chooseFromMenu';
import { answered, ask } from './conversation';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

it('finds, renames and favours an earlier conversation, and goes on with it', async () => {
  await control('conversations', { favourites: 5, others: 40 });
  const page = await open();
  const asked = async () => (await requests('/api/a2a-data')).map(({ method, path }) => `${method} ${path}`);
  const pages = async () =>
    (await requests('/api/a2a-data/history')).map(({ query }) => `${query.favoriteFlag} ${query.cursor}`);
  await page.tap('[aria-label=历史对话]');
  const rowsOf = (place: number) =>
    page.locator('.session-drawer__section').nth(place).locator('.session-drawer__row');
  await rowsOf(1).nth(19).waitFor();
  expect([await rowsOf(0).count(), await rowsOf(1).count()]).toEqual([5, 20]);
  expect(await pages()).not.toContain('0 2');
  // A look into the search changes nothing about the list.
  await page.tap('[aria-label=搜索历史对话]');
  await page.press('[type=search]', 'Escape');
  await rowsOf(1).nth(19).scrollIntoViewIfNeeded();
  await page.locator('.session-drawer__body').evaluate((body) => body.scrollTo(0, body.scrollHeight));
  await rowsOf(1).nth(30).waitFor();
  expect(await pages()).toContain('0 2');

  await rowsOf(1).nth(2).scrollIntoViewIfNeeded();
  const before = await asked();
  await chooseFromMenu(page, rowsOf(1).nth(2), '重命名');
  const field = page.locator('[role=dialog] input');
  await field.fill(' ');
  await page.tap('text=完成');
  await page.waitForSelector('text=请输入内容');
  await field.fill('半年报');
  await control('faults', [{ match: '/api/a2a-data/chat/rename', status: 500, times: 1 }]);
  await page.tap('text=完成');
  await toast(page, '刷新失败');
  await page.tap('text=完成');
  await rowsOf(1).locator('text=半年报').waitFor();
  await chooseFromMenu(page, rowsOf(1).nth(2), '收藏');
  await rowsOf(0).locator('text=半年报').waitFor();
  expect((await asked()).slice(before.length)).toEqual([
    expect.stringMatching(/^POST .*\/chat\/rename$/),
    expect.stringMatching(/^POST .*\/chat\/rename$/),
    expect.stringMatching(/^POST .*\/chat\/favorite$/),
  ]);

  await page.tap('[aria-label=搜索历史对话]');
  await page.fill('[type=search]', '半年');
  await page.waitForFunction(() => document.querySelectorAll('.session-drawer__row').length === 1);
  await page.tap('text=半年报');
  await page.waitForSelector('.session-drawer', { state: 'detached' });
  await page.waitForSelector('.chat-list-item-question');
  await ask(page, '谢谢');
  await answered(page);
  const [renamed] = await requests('/api/a2a-data/chat/rename');
  const sent = (await requests('/api/a2a')).map(({ body }) => Object(body) as object);
  const { contextId } = renamed.body as { contextId: string };
  expect(sent).toContainEqual(
    expect.objectContaining({
      method: 'message/stream',
      params: expect.objectContaining({ message: expect.objectContaining({ contextId }) }),
    }),
  );

  // What is deleted can't go on behind the drawer.
  await page.tap('[aria-label=历史对话]');
  await chooseFromMenu(page, page.locator('.session-drawer__row', { hasText: '半年报' }), '删除');
  await page.locator('[role=dialog] >> text=删除').last().tap();
  await page.waitForSelector('.chat-list-item-question', { state: 'detached' });
  await page.mouse.click(380, 400);
  await page.waitForSelector('.session-drawer', { state: 'detached' });
  await ask(page, '谢谢');
  await answered(page);
  const registered = (await requests('/api/a2a-data/context')).map(
    ({ body }) => Object(body).title as string,
  );
  expect(registered).toEqual(['谢谢']);
});

it('shows what was asked on another phone meanwhile, and loses nothing when that can’t be read', async () => {
  await control('conversations', { favourites: 0, others: 1 });
  const [page, other] = [await open(), await open()];
  const openFirst = async (phone: Page) => {
    await phone.tap('[aria-label=历史对话]');
    await phone.locator('.session-drawer__section .session-drawer__row').first().tap();
    await phone.waitForSelector('.session-drawer', { state: 'detached' });
    await phone.waitForSelector('.chat-list-item-question');
  };
  await openFirst(page);
  await openFirst(other);
  await ask(other, '那边问的');
  await answered(other);

  await control('faults', [{ match: '/api/a2a', containing: 'tasks/get', status: 500 }]);
  const refused = page.waitForResponse((response) => response.status() === 500);
  await openFirst(page);
  await refused;
  await control('faults', []);
  await openFirst(page);
  await page.locator('.chat-list-item-question', { hasText: '那边问的' }).waitFor();
  expect(await page.locator('.chat-list-item-question').count()).toBe(2);
});

it.each([
  ['dialogs of the host’s', ''],
  ['dialogs of the page’s, for which the host makes room', 'overlays=1'],
])('renames in the host’s drawer by %s, and leaves the rest to the host', async (_name, query) => {
  await control('conversations', { favourites: 0, others: 3 });
  const page = await open({ host: 'ios', query });
  await page.tap('[aria-label=历史对话]');
  const drawer = page.frameLocator('#local-host-drawer iframe');
  const dialog = query ? drawer.locator('[role=dialog]:has(input)') : page.locator('#local-host-dialog');
  const rename = async (row: Locator, name: string) => {
    await row.waitFor();
    await chooseFromMenu(page, row, '重命名', drawer);
    await dialog.locator('input').fill(name);
    await dialog.locator('text=完成').tap();
    await drawer.locator(`.session-drawer__row >> text=${name}`).waitFor();
  };
  await rename(drawer.locator('[role=tab]', { hasText: '陈昊' }), '我的顾问');
  await rename(drawer.locator('.session-drawer__main .session-drawer__row').first(), '半年报');

  await drawer.locator('text=半年报').tap();
  await page.waitForSelector('#local-host-drawer', { state: 'detached' });
  await page.waitForSelector('.chat-list-item-question');
  // Only the page beside the drawer has loaded it.
  expect(await requests('/api/a2a-data/tasks')).toHaveLength(1);
  await page.tap('[aria-label=历史对话]');
  await drawer.locator('[role=tab]', { hasText: '我的顾问' }).waitFor();
});

it('asks nothing in a browser without the app, and says where the conversations are', async () => {
  const page = await open({ host: 'wechat' });
  await page.locator('.new-home').getByText('请在 Orvex APP 中打开').waitFor();
  expect(await page.locator('#zolt-orvex-textarea').count()).toBe(0);
  await page.tap('[aria-label=历史对话]');
  await page.locator('.session-drawer').getByText('请在 Orvex APP 中打开').waitFor();
});
