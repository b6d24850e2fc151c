import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const WORDS = '现在贵不贵？';
const BAR = '.orvex-assets-chat-bar__button';
const HEAD = '.orvex-assets-chat-sheet__header';
const BOX = '.orvex-assets-chat__input-bar #zolt-orvex-textarea';

const bubble = (page: Page) => page.locator('.chat-list-item-question');

const questionsSent = async () => {
  const calls = await requests('/api/a2a');
  return calls.map(({ body }) => JSON.stringify(body)).filter((body) => body.includes('message/stream'));
};

it("answers about the security on the screen, and keeps each user's conversation to himself", async () => {
  const page = await open({ route: '/assets/stock/600519.SH' });
  await page.click(BAR);
  await ask(page, WORDS);
  await answered(page);
  await page.waitForSelector('.orvex-assets-chat__list .item-answer-info:has-text("贵州茅台")');
  expect(await bubble(page).innerText()).toBe(WORDS);
  expect((await questionsSent())[0]).toMatch(
    /<current-stock>当前股票基础信息[\\n]+名称：贵州茅台（600519\.SH）/,
  );

  const comeBack = async (user: string) => {
    await control('user', { id: user });
    await page.reload();
    await page.click(BAR);
  };
  await comeBack('chen.hao');
  await page.waitForSelector('.assets-chat-guide');
  await comeBack('lin.yue');
  await page.waitForSelector(`.chat-list-item-question:has-text("${WORDS}")`);
});

it('asks nothing any more while its page closes', async () => {
  const page = await open({ route: '/assets/stock/600519.SH' });
  await control('faults', [{ match: '/api/a2a-data/tasks', method: 'POST', delayMs: 60_000 }]);
  const filing = page.waitForRequest((request) => request.url().includes('/api/a2a-data/tasks'));
  await page.click(BAR);
  await ask(page, WORDS);
  await filing;
  await page.reload();
  await page.click(BAR);
  await bubble(page).waitFor();
  expect(await questionsSent()).toEqual([]);
});

it('floats over a meeting with a conversation of its own, whose rounds can be shared', async () => {
  const chatAbout = (meeting: string) => `/assets/chat/meeting?meetingKey=meeting:${meeting}`;
  const page = await open({ route: chatAbout('1'), query: 'floating=1' });
  await page.locator('.assets-chat-guide__prompt').first().click();
  await page.click('button[type=submit]');
  await page.waitForFunction(() => !!window.orvexChatAbort);
  await answered(page);
  expect((await questionsSent())[0]).toContain('"activeSubAgent":"meeting_expert"');

  await page.locator('button[name=share]').click();
  await page.waitForSelector('.chat-share-dock:has-text("SharePreview")');
  await page.click('.share-selection-header__cancel');
  await page.waitForSelector(BOX);

  const goTo = (path: string) => page.evaluate((hash) => void (location.hash = hash), `#${path}`);
  await goTo(chatAbout('2'));
  await page.waitForSelector('.assets-chat-guide');
  await goTo(chatAbout('1'));
  await bubble(page).waitFor();
});

it('never sends a question that was stopped before it left', async () => {
  await control('faults', [{ match: '/api/a2a-data/context', delayMs: 3000, times: 1 }]);
  const page = await open({ route: '/assets' });
  await page.click(BAR);
  await ask(page, WORDS);
  await page.evaluate(() => window.orvexChatAbort?.onAbort());
  await ask(page, '那五粮液呢？');
  await answered(page);
  const texts = await questionsSent();
  expect(texts).toHaveLength(1);
  expect(texts[0]).toContain('五粮液');
});

it('asks a question again that has failed before anything came', async () => {
  const page = await open({ route: '/assets' });
  await page.click(BAR);
  await page.waitForSelector(BOX);
  await control('faults', [{ match: '/api/a2a', containing: 'message/stream', status: 500, times: 1 }]);
  await ask(page, WORDS);
  await page.getByText('重新提问').click();
  await answered(page);
  expect(await bubble(page).allInnerTexts()).toEqual([WORDS, WORDS]);
  expect(await page.getByText('重新提问').count()).toBe(0);
});

it('keeps a question whose page goes while the answer grows', async () => {
  await control('agent', { eventGapMs: 50 });
  const page = await open({ route: '/assets' });
  await page.click(BAR);
  const words = '贵州茅台现在贵不贵？';
  await ask(page, words);
  await page.waitForSelector('.item-answer-info >> text=生成计划');
  await page.reload();
  await page.click(BAR);
  await bubble(page).getByText(words).waitFor();
});

it('takes a row of the watchlist as material for a question, which shows the words alone', async () => {
  const page = await open({ route: '/assets' });
  await page.getByRole('tab', { name: '自选' }).click();
  const addToChat = page.getByRole('button', { name: '添加到会话' }).first();
  await addToChat.click();
  await page.waitForSelector('.orvex-draft-references:has-text("贵州茅台/600519.SH")');
  await page.keyboard.press('Escape');
  await page.waitForSelector(HEAD, { state: 'hidden' });

  // The same row once more is a new wish.
  await addToChat.click();
  await page.waitForSelector(`${HEAD}:has-text("自选专家")`);
  await page.waitForSelector('.orvex-draft-references');
  await ask(page, WORDS);
  await answered(page);
  expect(await bubble(page).innerText()).toBe(WORDS);
  expect((await questionsSent())[0]).toContain('trellin-asset-references');

  await page.evaluate(() => (location.hash = '#/assets/halvo-poc'));
  await page.waitForSelector('.halvo-poc');
  await page.waitForSelector(HEAD, { state: 'hidden' });
  await page.goBack();
  await page.waitForSelector(BAR);
  expect(await page.locator(HEAD).isVisible()).toBe(false);
});

it('takes the focus each time it opens, and gives it back to what has opened it', async () => {
  const page = await open({ route: '/assets' });
  await page.getByRole('tab', { name: '自选' }).click();
  for (const opener of [page.locator(BAR), page.getByRole('button', { name: '添加到会话' }).first()]) {
    await opener.focus();
    await page.keyboard.press('Enter');
    await page.waitForFunction(() => document.activeElement?.closest('[role=dialog]'));
    await page.keyboard.press('Escape');
    await page.waitForSelector(HEAD, { state: 'hidden' });
    expect(await opener.evaluate((button) => button === document.activeElement)).toBe(true);
  }
});

it('hands the holdings over as a file', async () => {
  await control('user', { id: 'chen.hao' });
  const page = await open({ route: '/assets', host: 'none' });
  await page.getByRole('tab', { name: '持仓' }).click();
  const chooser = page.waitForEvent('filechooser');
  await page.getByText('上传持仓文件').click();
  await (await chooser).setFiles([{ name: '持仓.csv', mimeType: '', buffer: Buffer.from('600519,100') }]);
  await page.waitForSelector(
    '.orvex-assets-chat__input-bar:has-text("持仓.csv"):has-text("导入我的持仓组合")',
  );
});

it('follows a finger that pulls it down, and closes from 96 pixels on', async () => {
  const page = await open({ route: '/assets' });
  await page.click(BAR);
  await page.waitForSelector(BOX);
  const devtools = await page.context().newCDPSession(page);
  const pullBy = async (distance: number) => {
    const title = page.locator(`${HEAD} h2`);
    // On its way up it isn't where it will be.
    await title.click({ trial: true });
    const { x, y } = (await title.boundingBox())!;
    const touch = (
      type: 'touchStart' | 'touchMove' | 'touchEnd',
      ...touchPoints: { x: number; y: number }[]
    ) => devtools.send('Input.dispatchTouchEvent', { type, touchPoints });
    await touch('touchStart', { x, y });
    await touch('touchMove', { x, y: y + 50 });
    await touch('touchMove', { x, y: y + distance });
    await page.waitForFunction(
      (drag) => document.querySelector('.is-dragging')?.getAttribute('style')?.includes(`drag-y: ${drag}px`),
      distance,
    );
    // A finger that rests doesn't flick.
    await page.evaluate(() => new Promise((resolve) => setTimeout(resolve, 150)));
    await touch('touchEnd');
  };
  await pullBy(95);
  await page.waitForFunction(() => !document.querySelector('.is-dragging'));
  expect(await page.locator(HEAD).isVisible()).toBe(true);
  await pullBy(96);
  await page.waitForSelector(HEAD, { state: 'hidden' });
});
