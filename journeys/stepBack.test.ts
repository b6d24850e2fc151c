import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask, storeConversation } from './conversation';
import { useWorld } from './harness';

const { open, control, address } = useWorld();

const BACK = '.route-app-header-back-btn, .orvex-work-header-back';
const asFundManager = (page: Page) =>
  page.addInitScript(() => localStorage.setItem('orvex_work_role:v2:100238', 'fundEquity'));

it.each(['ios', 'android', 'harmony'] as const)(
  'leads back one step at a time through pages that the phone opens on its own (%s)',
  async (host) => {
    const page = await open({ host, query: 'pages=1', route: '/stockHome', prepare: asFundManager });
    const above = page.frameLocator('.local-host-layer');
    const isClosed = () => page.locator('.local-host-layer').waitFor({ state: 'detached' });
    await page.getByRole('tab', { name: '热议' }).tap();
    await page.tap('text=国产芯片设备中标增多');
    await above.getByText('Orvex 深度解读').tap();
    await above.getByText('话题专家').first().waitFor();
    await above.locator(BACK).tap();
    await above.getByText('Orvex 深度解读').waitFor();
    await above.locator(BACK).tap();
    await isClosed();

    await page.evaluate(() => (location.hash = '/work'));
    for (const name of ['白酒龙头研究', '债券风险排查']) {
      await page.tap(`text=${name}`);
      await above.getByRole('tab', { name: /^动态/ }).waitFor();
      await above.locator(BACK).tap();
      await isClosed();
    }
  },
);

it('does what the button in the phone’s title bar shows', async () => {
  await control('agent', { eventGapMs: 0 });
  const page = await open({ hasTitleBar: true, prepare: asFundManager });
  const bar = page.locator('#local-host-title-bar');
  const shows = (text: string | RegExp) => expect.poll(() => bar.innerText()).toMatch(text);
  const tap = () => bar.locator('button').first().tap();
  await shows('☰\nZoltAI');

  await ask(page, '茅台现在怎么样');
  await answered(page);
  await page.locator('a[href^="#ner:"]').last().tap();
  await shows(/‹\n.+\(\d{6}\)/);
  await tap();
  await shows('☰\nZoltAI');
  await tap();
  await page.locator('.session-drawer').waitFor();
  await page.goBack();

  for (const [route, title] of [
    ['/stockHome', '行情首页'],
    ['/watchlist-edit?sectorId=6001', '我的自选'],
    ['/work/project/1', '项目详情'],
    ['/work', '项目列表'],
  ]) {
    await page.evaluate((hash) => (location.hash = hash), route);
    await shows(`${route === '/work' ? '☰' : '‹'}\n${title}`);
  }
  await tap();
  await page.locator('.orvex-work-drawer').waitFor();
  await page.goBack();

  await page.evaluate(() => (location.hash = '/files'));
  await page.tap('text=样例');
  await page.tap('text=说明.txt');
  await page.getByRole('dialog', { name: '说明.txt' }).waitFor();
  await tap();
  await shows('‹\n样例');
  await tap();
  await shows('资料库');
});

it('keeps what was typed for whoever steps back, goes elsewhere or loads the page anew', async () => {
  const page = await open();
  const box = page.locator('#zolt-orvex-textarea');
  const holds = (text: string) => expect.poll(() => box.inputValue()).toBe(text);
  await box.fill('茅台的估值贵不贵');
  await page.evaluate(() => (location.hash = '/stockHome'));
  const expert = page.locator('.orvex-assets-chat-bar__button');
  await expert.tap();
  await box.fill('今天谁领涨');
  await page.goBack();
  await box.waitFor({ state: 'detached' });
  await expert.tap();
  await holds('今天谁领涨');

  await page.evaluate(() => (location.hash = '/zoltGPT/true'));
  await holds('茅台的估值贵不贵');
  await page.reload();
  await holds('茅台的估值贵不贵');

  // The question is shown, but hasn't left yet.
  await control('faults', [{ match: '/api/a2a-data/tasks', method: 'POST', delayMs: 60_000 }]);
  await page.click('button[type=submit]');
  await page.waitForSelector('.chat-list-item-question');
  await holds('');
  await page.goBack();
  await expert.waitFor();
  await page.evaluate(() => (location.hash = '/zoltGPT/true'));
  await holds('茅台的估值贵不贵');
  await control('faults', []);

  // Another page of the phone offers it, too, until it was asked.
  const other = await page.context().newPage();
  await other.goto(`${address()}#/zoltGPT/true`);
  const otherBox = other.locator('#zolt-orvex-textarea');
  await expect.poll(() => otherBox.inputValue()).toBe('茅台的估值贵不贵');
  await ask(page, '茅台的估值贵不贵');
  await answered(page);
  await expect.poll(() => otherBox.inputValue()).toBe('');
  await page.reload();
  await holds('');
});

/** The phone keeps no question that its agent hasn't heard. */
const nothingWaits = (page: Page) =>
  page.waitForFunction(() => !Object.keys(localStorage).some((key) => key.endsWith(' unheard')));

it.each([
  ['gives a question back', 'has not left', 'mappings', 60_000, '茅台的估值贵不贵'],
  ['offers no question again', 'is on its way', 'message/stream', 4000, ''],
])('%s when the page closes while it %s', async (_what, _when, containing, delayMs, text) => {
  const page = await open();
  const box = page.locator('#zolt-orvex-textarea');
  await control('faults', [{ match: '/api/a2a', method: 'POST', containing, delayMs }]);
  const leaving = page.waitForRequest((request) => !!request.postData()?.includes(containing));
  await ask(page, '茅台的估值贵不贵');
  await leaving;
  await page.reload();
  await box.waitFor();
  await nothingWaits(page);
  await expect.poll(() => box.inputValue()).toBe(text);
});

it('leaves a refused question where it stands, and a half-written one to a page that starts a new chat', async () => {
  const page = await open();
  const box = page.locator('#zolt-orvex-textarea');
  const error = { code: -32600, message: 'No' };
  const refusal = { match: '/api/a2a', containing: 'message/stream', status: 200, body: { error } };
  await control('faults', [refusal]);
  await box.fill('茅台的估值贵不贵');
  await page.click('button[type=submit]');
  await page.getByText('重新提问').waitFor();
  await nothingWaits(page);

  await box.fill('写了一半');
  const other = await page.context().newPage();
  await other.goto(`${address()}#/zoltGPT/true?newChat=1`);
  await other.locator('#zolt-orvex-textarea').waitFor();
  await expect.poll(() => other.url()).not.toContain('newChat');
  expect(await box.inputValue()).toBe('写了一半');
});

it('leaves a question that has not left behind for whoever opens another conversation', async () => {
  const page = await open();
  const contextId = await storeConversation(page, ['五粮液呢']);
  await control('faults', [{ match: '/api/a2a-data/tasks', method: 'POST', delayMs: 60_000 }]);
  await page.fill('#zolt-orvex-textarea', '茅台的估值贵不贵');
  await page.click('button[type=submit]');
  await page.waitForSelector('.chat-list-item-question');
  await page.evaluate((id) => (location.hash = `/zoltGPT/true?contextId=${id}`), contextId);
  await page.locator('.chat-list-item-question', { hasText: '五粮液呢' }).waitFor();
  await nothingWaits(page);
  expect(await page.inputValue('#zolt-orvex-textarea')).toBe('');
});
