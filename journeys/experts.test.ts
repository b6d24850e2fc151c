import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const VOTE = '/api/v0/sk/agent/configs/vote';
const BOX = '#zolt-orvex-textarea';

/** Experts could be voted for until the end of August. */
const openWhileVoting = () =>
  open({
    route: '/experts',
    prepare: (page) => page.clock.install({ time: new Date('2026-08-20T10:00:00') }),
  });

it('counts a vote at once, and takes it back when the service refuses it', async () => {
  const page = await openWhileVoting();
  const seat = page.locator('.orvex-expert-vote__seat:has-text("行业研究 Agent")');
  await page.waitForSelector('.orvex-expert-roster:has-text("10 天")');
  await seat.locator('text=2476').waitFor();

  await control('faults', [{ match: VOTE, method: 'POST', delayMs: 1500, times: 1 }]);
  await seat.locator('text=想先解锁 TA').click();
  await seat.getByRole('button', { name: '已投票', disabled: true }).waitFor();
  await seat.locator('text=2477').waitFor();
  await seat.getByRole('button', { name: '已投票', disabled: false }).waitFor();

  await control('faults', [{ match: VOTE, method: 'POST', status: 500, delayMs: 500 }]);
  await seat.locator('text=已投票').click();
  await seat.locator('text=2476').waitFor();
  await page.waitForSelector('text=投票失败，请重试');
  await seat.locator('text=2477').waitFor();
  const votes = (await requests(VOTE)).filter(({ method }) => method === 'POST');
  expect(votes.map(({ body }) => body)).toEqual([
    { agentId: 'market-v2', isVoted: true },
    { agentId: 'market-v2', isVoted: false },
  ]);
});

it('opens a chat with the expert who is summoned, the question still to be sent', async () => {
  const page = await open({ route: '/experts?focus=stock' });
  const card = page.locator('[data-agent-id=exp-equity]');
  await card.scrollIntoViewIfNeeded();
  await page.waitForFunction(() => !location.hash.includes('focus'));
  await card.locator('text=个股分析师').click();

  const questions = page.locator('.orvex-expert-questions__question');
  const more = page.locator('text=换一换');
  for (const count of [3, 3, 1]) {
    await expect.poll(() => questions.count()).toBe(count);
    await more.click();
  }
  await questions.nth(1).click();
  await page.waitForSelector('[data-testid=chat-expert-tag] >> text=个股分析师');
  await expect.poll(() => page.inputValue(BOX)).toBe('贵州茅台现在的估值贵不贵？');
  await page.waitForSelector('.chat-expert-intro-card >> text=已为你唤起该专家');
  expect(await requests('/api/a2a')).toEqual([]);
});

it('passes on whom users miss, once voting is over', async () => {
  const page = await open({ route: '/experts', lang: 'en-US' });
  await page.fill('input[placeholder^=Nominate]', 'Tax Expert');
  await page.click('.orvex-expert-reserve button');
  await page.waitForSelector('text=Nomination received');

  await page.click('text=Join in');
  await page.click('text=Submit idea');
  await page.waitForSelector('text=Please choose or enter an expert focus');
  await page.getByLabel('Wealth Advisory').check();
  await page.click('text=Submit idea');
  await page.waitForSelector('text=Idea received');
  expect((await requests('/api/feedback/app')).map(({ body }) => body)).toEqual([
    { source: 'expert-reserve-nominate', content: 'Nominated expert: Tax Expert' },
    { source: 'expert-co-creation', content: 'Expert focus: Wealth Advisory\nUse case: Not provided' },
  ]);
});
