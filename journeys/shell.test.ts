import type { Page } from 'playwright-core';
import { describe, expect, it } from 'vitest';
import { useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

declare global {
  interface Window {
    __localHost: { calls: { member: string; args: unknown[] }[]; answers: Record<string, unknown> };
    __orvexComposerPageVersion?: number;
    ticks: number;
  }
}

const { open, control } = useWorld();

const CHAT = '.orvex-route-screens > :not(.user-deactivation-loading, .user-deactivation-page)';
const chatOpens = (page: Page) => page.waitForSelector(CHAT, { state: 'attached' });
const route = (page: Page) => page.evaluate(() => location.hash);
const callsOf = (page: Page, member: string) =>
  page.evaluate((name) => window.__localHost.calls.filter((call) => call.member === name), member);

it('opens the chat from the bare address, without an entry for the way there', async () => {
  const page = await open();
  await chatOpens(page);
  expect(await route(page)).toBe('#/zoltGPT/true');
  await page.goBack();
  await expect.poll(() => page.url()).toBe('about:blank');
});

it('keeps a deactivated account out, also without services, and lets the next user in', async () => {
  const page = await open();
  await chatOpens(page);
  await page.evaluate(async () => {
    const session = window.zlobject?.shellreq?.('{"operate":"getsessionid"}');
    const headers = { 'zolt.sessionid': String(session), 'content-type': 'application/json' };
    await fetch('/aggregation/api/v1/user/deactivation', { method: 'POST', headers, body: '{}' });
  });
  await page.reload();
  await page.waitForSelector('text=该账号已经注销');
  expect(await page.locator('.route-app-header-back-btn').count()).toBe(0);

  await control('faults', [{ match: '/aggregation', drop: true }]);
  await page.reload();
  await page.waitForSelector('text=该账号已经注销');

  await control('faults', []);
  await page.click('text=切换其他账号');
  expect(await callsOf(page, 'logout')).toHaveLength(1);
  await page.waitForSelector('.user-deactivation-page', { state: 'detached' });
  await chatOpens(page);
});

/** Scrolls something in the chat and lets it count: both are lost when the page is drawn anew. */
async function markChat(page: Page): Promise<void> {
  await chatOpens(page);
  await page.evaluate((chat) => {
    const list = document.createElement('div');
    list.id = 'marked';
    list.style.cssText = 'position:absolute;top:0;width:100%;height:300px;overflow:auto';
    list.innerHTML = '<p style="height:3000px"></p>';
    document.querySelector(chat)?.append(list);
    list.scrollTop = 1234;
    window.ticks = 0;
    setInterval(() => list.isConnected && (window.ticks += 1), 10);
  }, CHAT);
}

it('keeps the chat as it was under the pages that open over it', async () => {
  const page = await open();
  await markChat(page);
  await page.evaluate(() =>
    window.dispatchEvent(
      new CustomEvent('orvex:open-news', {
        cancelable: true,
        detail: { path: '/news/original?url=https%3A%2F%2Fnews.example%2F1' },
      }),
    ),
  );
  await page.waitForSelector('.orvex-ner-stock-detail-layer');
  // What a link inside the layer does: another entry that belongs to the same chat.
  await page.evaluate(() => {
    const { usr, idx } = history.state as { usr: object; idx: number };
    history.pushState({ usr, idx: idx + 1, key: 'second' }, '', '#/assets/stock/600519.SH');
    window.dispatchEvent(new PopStateEvent('popstate', { state: history.state }));
  });
  await page.waitForSelector('.orvex-ner-stock-detail-layer .stock-detail-route-layout__stock');
  expect(await page.locator('#marked').isVisible()).toBe(false);
  await page.evaluate(() => document.getElementById('marked')?.scrollTo(0, 0));
  const ticks = await page.evaluate(() => window.ticks);

  await page.goBack();
  await page.waitForSelector('.orvex-ner-stock-detail-layer');
  await page.goBack();
  await page.waitForSelector('.orvex-ner-stock-detail-layer', { state: 'detached' });
  await page.waitForFunction(() => document.getElementById('marked')?.scrollTop === 1234);
  expect(await page.evaluate(() => window.ticks)).toBeGreaterThan(ticks);
});

it('loses nothing of the chat when a page over it can’t load', async () => {
  const page = await open({ lang: 'en-US' });
  await markChat(page);
  await page.waitForLoadState('networkidle');
  await page.route('**/static/**', (request) => request.abort());
  const path = '/news/original?url=https%3A%2F%2Fnews.example%2F1';
  await page.evaluate((to) => {
    window.dispatchEvent(new CustomEvent('orvex:open-news', { cancelable: true, detail: { path: to } }));
  }, path);
  const layer = page.locator('.orvex-ner-stock-detail-layer');
  await layer.locator('[role=alert]').waitFor();
  await page.unroute('**/static/**');
  await layer.locator('text=Retry').click();
  await layer.locator('[role=alert]').waitFor({ state: 'detached' });
  await page.goBack();
  await layer.waitFor({ state: 'detached' });
  expect(await page.locator('#marked').isVisible()).toBe(true);
});

it('says where a screen could not be loaded, and loads it on the next try', async () => {
  const page = await open({ lang: 'en-US' });
  await chatOpens(page);
  await page.waitForLoadState('networkidle');
  await page.route('**/static/js/async/**', (request) => request.abort());
  await page.evaluate(() => (location.hash = '/scheduledTasks'));
  await page.waitForSelector('text=Failed to load scheduled task list');
  await page.click('text=Retry');
  await page.waitForSelector('text=Failed to load scheduled task list');
  await page.unroute('**/static/js/async/**');
  await page.click('text=Retry');
  const gone = () => page.waitForSelector('text=Failed to load scheduled task list', { state: 'detached' });
  await gone();

  // What failed on one screen is no matter of the next.
  await page.route('**/static/js/async/**', (request) => request.abort());
  await page.evaluate(() => (location.hash = '/contextTask/102'));
  await page.waitForSelector('text=Failed to load scheduled task list');
  await page.goBack();
  await gone();
});

it('offers a newer build that has taken away the scripts of a screen, and leaves it to the reader', async () => {
  const page = await open({ lang: 'en-US' });
  await chatOpens(page);
  await page.waitForLoadState('networkidle');
  await page.route('**/static/js/async/**', (request) => request.abort());
  await page.route('**/Zolt.A2A.OrvexChat.App/', (route) =>
    route.fulfill({ body: '<script src="/static/js/index.0a1b2c3d.js"></script>' }),
  );
  await page.evaluate(() => (location.hash = '/files'));
  const refresh = page.getByRole('button', { name: 'Refresh' });
  await refresh.waitFor();
  await page.goBack();
  await chatOpens(page);
  await page.unrouteAll();
  await page.evaluate(() => (location.hash = '/files'));
  await refresh.click();
  await page.waitForEvent('domcontentloaded');
  await page.getByText('上传文件').first().waitFor();
});

describe('the back button on Android', () => {
  it.each([
    ['closes an independent page and nothing else', true, { closeOrvexPage: 1, popvc: 0 }],
    ['leaves any other page to the host', false, { closeOrvexPage: 0, popvc: 1 }],
  ])('%s', async (_name, isIndependent, expected) => {
    const page = await open({ host: 'android', route: '/menu-edit' });
    await page.evaluate((answer) => {
      Object.assign(window.__localHost.answers, { isOrvexIndependentPage: answer, closeOrvexPage: true });
    }, isIndependent);
    await page.click('.route-app-header-back-btn');
    expect((await callsOf(page, 'closeOrvexPage')).length).toBe(expected.closeOrvexPage);
    expect((await callsOf(page, 'popvc')).length).toBe(expected.popvc);
    if (isIndependent) expect(await route(page)).toBe('#/menu-edit');
  });
});

it('shows a sheet in the page when the host never says that its own is ready', async () => {
  const page = await open({ host: 'ios', lang: 'en-US' });
  await chatOpens(page);
  await page.clock.install();
  await page.evaluate(() => (window.__orvexComposerPageVersion = 3));
  await drawOwnScreen(page, './sheetScreen.tsx');
  await page.click('#open-sheet');
  const operations = async () =>
    (await callsOf(page, 'webkit.orvexRemake'))
      .map(({ args }) => args[0] as { action: string; operation?: string })
      .filter(({ action }) => action === 'composerAddPage')
      .map(({ operation }) => operation);
  await page.clock.runFor(14_000);
  expect(await operations()).toEqual(['open']);
  expect(await page.locator('[role=dialog]').count()).toBe(0);
  await page.clock.runFor(2_000);
  expect(await operations()).toEqual(['open', 'close']);
  await page.clock.resume();
  await page.click('text=Bring the contract.');
  await page.waitForSelector('text=Open read');
  await page.click('[role=dialog] [aria-label=Close]');
  await page.waitForSelector('[role=dialog]', { state: 'detached' });
});

it('leads whoever goes on by key to each new screen’s heading, and back to where he left', async () => {
  const page = await open({ route: '/scheduledTasks', host: 'none' });
  const row = page.getByRole('button', { name: /^持仓早报/ }).first();
  await row.focus();
  await page.keyboard.press('Enter');
  await page.locator('h1:focus', { hasText: '持仓早报' }).waitFor();
  await page.goBack();
  await row.and(page.locator(':focus')).waitFor();

  // Among several that say the same, too: figures change.
  await page.evaluate(() => (location.hash = '/assets'));
  const more = page.locator('.related-chip--more').nth(1);
  await more.focus();
  await page.keyboard.press('Enter');
  await page.locator('h1:focus').waitFor();
  await page.goBack();
  await more.and(page.locator(':focus')).waitFor();
});

it('keeps a place for whoever presses by key what then goes', async () => {
  const page = await open({ route: '/zoltGPT/true', host: 'none' });
  const press = async (name: string | RegExp) => {
    await page.getByRole('button', { name }).first().focus();
    await page.keyboard.press('Enter');
  };
  await press('Agent模式');
  await page.locator('#zolt-orvex-textarea:focus').waitFor();

  await page.evaluate(() => (location.hash = '/meeting'));
  await press(/会议日历$/);
  await page.getByRole('group', { name: '时间' }).and(page.locator(':focus')).waitFor();
  await page.keyboard.press('Tab');
  await page.locator('.week-calendar :focus').waitFor();

  await page.evaluate(() => (location.hash = '/tools-market?section=connectors'));
  await press(/^订阅 /);
  await page.getByRole('region', { name: '我的订阅' }).locator(':focus').waitFor();
});
