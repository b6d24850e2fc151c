import { expect, it } from 'vitest';
import { ask, answered } from './conversation';
import { toast, useWorld } from './harness';

const { open, requests } = useWorld();

const card = '.orvex-agent-session-card';

/** Rounds that are on the page, whether or not they are in sight. */
const rounds = '.chat-list-item';

it('follows a new index, and goes on with an earlier one from its last rounds', async () => {
  const page = await open({ route: '/agent' });
  await page.waitForSelector(card);
  await page.getByRole('button', { name: '选择一个指数开始对话' }).tap();
  await page.getByRole('searchbox').pressSequentially('沪深300');
  await page.getByRole('button', { name: '000300.SH-沪深300' }).tap();
  await page.getByRole('button', { name: '确认' }).tap();
  await toast(page, '添加成功');
  await expect.poll(() => page.locator(card).first().textContent()).toContain('沪深300');

  await page.locator(card, { hasText: '深证成指' }).tap();
  await expect.poll(() => page.locator(rounds).count()).toBe(5);
  await ask(page, '现在怎么样？');
  await answered(page);
  await expect.poll(() => page.locator(rounds).last().textContent()).toContain('深证成指（399001.SZ）现报');
  const asked = (await requests('/zolt.strategy.reactagent')).map(
    ({ body }) => (body as { method: string }).method,
  );
  expect(asked).toEqual([...Array<string>(5).fill('tasks/get'), 'message/stream']);
});
