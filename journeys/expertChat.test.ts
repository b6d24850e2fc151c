import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open, control, requests } = useWorld();

const WORDS = '现在贵不贵？';

async function drawScreen(page: Page): Promise<void> {
  await page.waitForSelector('.halvo-poc');
  await drawOwnScreen(page, './expertScreen.tsx');
}

const BOX = '.orvex-assets-chat__input-bar #zolt-orvex-textarea';

async function openExpert(page: Page): Promise<void> {
  await drawScreen(page);
  await page.click('.assets-chat-bar__button:visible');
  await page.waitForSelector(BOX);
}

const questionsSent = async () => {
  const calls = await requests('/api/a2a');
  return calls.filter(({ body }) => JSON.stringify(body).includes('message/stream'));
};

it("answers about the security on the screen, and keeps each user's conversation to himself", async () => {
  const page = await open({ route: '/assets/halvo-poc' });
  await openExpert(page);
  await ask(page, WORDS);
  await answered(page);
  await page.waitForSelector('.orvex-assets-chat__list .item-answer-info:has-text("贵州茅台")');
  expect(await page.locator('.chat-list-item-question').innerText()).toBe(WORDS);
  const [{ body }] = await questionsSent();
  expect(JSON.stringify(body)).toContain('<current-stock>当前股票基础信息');

  const comeBack = async (user: string) => {
    await control('user', { id: user });
    await page.reload();
    await openExpert(page);
  };
  await comeBack('chen.hao');
  await page.waitForSelector('.assets-chat-guide');
  await comeBack('lin.yue');
  await page.waitForSelector(`.chat-list-item-question:has-text("${WORDS}")`);
});

it('never sends a question that was stopped before it left', async () => {
  await control('faults', [{ match: '/api/a2a-data/context', delayMs: 3000, times: 1 }]);
  const page = await open({ route: '/assets/halvo-poc' });
  await openExpert(page);
  await ask(page, WORDS);
  await page.evaluate(() => window.orvexChatAbort?.onAbort());
  await ask(page, '那五粮液呢？');
  await answered(page);
  const texts = (await questionsSent()).map(({ body }) => JSON.stringify(body));
  expect(texts).toHaveLength(1);
  expect(texts[0]).toContain('五粮液');
});

it('opens the sheet of the page in sight for a prepared question and for a file, and closes it with its page', async () => {
  const page = await open({ route: '/assets/halvo-poc', host: 'none' });
  await drawScreen(page);
  const press = (name: string) => page.locator(`button:text-is("${name}")`).dispatchEvent('click');
  const title = () => page.locator('.orvex-assets-chat-sheet__header h2:visible').innerText();
  for (const time of ['first', 'second']) {
    await press('draft');
    await page.waitForFunction((box) => document.querySelector(box)?.textContent === '估值高吗？', BOX);
    expect([time, await title()]).toEqual([time, '股票专家']);
    await page.keyboard.press('Escape');
    await page.waitForSelector('.orvex-assets-chat-sheet__header', { state: 'hidden' });
  }

  await press('draft');
  await page.waitForSelector(BOX);
  await press('page');
  await page.waitForSelector('.orvex-assets-chat-sheet__header', { state: 'hidden' });
  const chooser = page.waitForEvent('filechooser');
  await press('upload');
  await (await chooser).setFiles([{ name: '持仓.csv', mimeType: '', buffer: Buffer.from('600519,100') }]);
  await page.waitForSelector(
    '.orvex-assets-chat__input-bar:has-text("持仓.csv"):has-text("导入我的持仓组合")',
  );
  expect(await title()).toBe('持仓专家');
});
