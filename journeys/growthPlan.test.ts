import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

/** The plan on a day of its own: what the user has on it depends on the day of the month. */
async function openPlan(has: { streak?: number; draws?: number; cards?: number } = {}): Promise<Page> {
  await control('growth', { today: '2026-10-08', ...has });
  return open({
    route: '/growth-plan',
    prepare: (page) => page.clock.setFixedTime(new Date('2026-10-08T10:00:00')),
  });
}

const bodies = async (path: string) =>
  (await requests(`/api/growth-plan/${path}`)).map(({ body }) => body as Record<string, unknown>);

it('pays for a task once, and asks for a fresh page before anything else when it can’t be told how things stand', async () => {
  const page = await openPlan();
  await page.getByText('9 个任务').waitFor();
  await page.getByText('2026 国庆限定').waitFor();
  const claims = page.getByRole('button', { name: '领取奖励' });
  await control('faults', [{ match: '/api/growth-plan/overview', status: 500, times: 1 }]);
  // Both before the page has been drawn again.
  await claims.evaluateAll((buttons) => buttons.forEach((button) => (button as HTMLElement).click()));
  await toast(page, '操作已成功，最新数据暂未刷新');
  await page.getByRole('alert').getByText('操作已成功，最新数据暂未刷新，请重新加载后继续').waitFor();
  expect(await bodies('tasks/claim')).toEqual([{ activityCode: 'GROWTH_PLAN', taskCode: 'checkin' }]);
  expect(await claims.first().isDisabled()).toBe(true);
  await page.getByRole('button', { name: '重试' }).tap();
  await claims.tap();
  await toast(page, '领取成功');
  await page.getByRole('button', { name: '任务徽章 3' }).waitFor();
  await expect.poll(() => claims.count()).toBe(0);
  await page.evaluate(() => (location.hash = '/personalCenter/point'));
  await page.getByText('5,120', { exact: true }).first().waitFor();
});

it('turns the wheel to the prize, whatever happens to the line', async () => {
  const page = await openPlan({ draws: 2 });
  await page.getByRole('button', { name: '去抽奖' }).tap();
  // Browsers send once more by themselves what meets a line that has just closed.
  await control('faults', [{ match: '/api/growth-plan/wheel/draw', drop: true }]);
  const go = page.getByRole('button', { name: 'GO' });
  await go.tap();
  await toast(page, '抽奖失败，请稍后重试');
  await control('faults', []);
  await go.tap();
  await page.getByRole('heading', { name: '抽中 50 积分' }).waitFor();
  const draws = await bodies('wheel/draw');
  expect(new Set(draws.map(({ requestId }) => requestId)).size).toBe(1);
  await page.getByRole('button', { name: '收下奖励' }).tap();
  await page.getByText('可用抽奖次数：1').waitFor();
  expect(await control('agent', {})).toMatchObject({ points: 5050 });
});

it('redeems a streak, restores a day and tells the same of the month and of the year', async () => {
  const page = await openPlan({ streak: 7, cards: 1 });
  const activeDays = async () => {
    await page.getByRole('button', { name: '全年活跃记录' }).tap();
    const figure = await page.getByText(/^\d+天活跃$/).innerText();
    await page.keyboard.press('Escape');
    return Number.parseInt(figure, 10);
  };
  const before = await activeDays();
  await page.getByRole('button', { name: '7天', exact: true }).tap();
  await page.getByRole('button', { name: '兑换', exact: true }).tap();
  await toast(page, '兑换成功');
  await page.getByText('本月已兑 1 次 · 补登卡 ×2').waitFor();
  await page.getByRole('button', { name: /2026年10月1日/ }).tap();
  await page.getByText('将消耗 1 张补登卡补登 2026年10月1日').waitFor();
  await page.getByRole('button', { name: '确认补登' }).tap();
  await toast(page, '补登成功');
  await page.getByRole('img', { name: /10月1日 · 已补登/ }).waitFor();
  await page.getByRole('progressbar', { name: '当前连续活跃 8 天' }).first().waitFor();
  expect(await activeDays()).toBe(before + 1);
});

it('begins anew for another user, and leads to where a task is done', async () => {
  const page = await openPlan();
  await page.getByRole('button', { name: '去抽奖' }).tap();
  await control('faults', [{ match: '/api/growth-plan/wheel/draw', delayMs: 1500 }]);
  await page.getByRole('button', { name: 'GO' }).tap();
  await control('user', { id: 'chen.hao' });
  await page.getByText('2 个任务').waitFor();
  expect(await page.getByRole('dialog').count()).toBe(0);
  await page.getByRole('button', { name: '去完成' }).tap();
  await page.getByRole('textbox').waitFor();
  expect(await bodies('tasks/accept')).toEqual([{ activityCode: 'GROWTH_PLAN', taskCode: 'chat3' }]);
});
