import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open, control, requests } = useWorld();

const WORDS = '现在贵不贵？';

async function openExpert(page: Page): Promise<void> {
  await page.waitForSelector('.halvo-poc');
  await drawOwnScreen(page, './expertScreen.tsx');
  await page.click('.assets-chat-bar__button');
  await page.waitForSelector('.orvex-assets-chat__input-bar #zolt-orvex-textarea');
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
