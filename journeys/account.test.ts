import { expect, it } from 'vitest';
import { ask } from './conversation';
import { toast, useWorld } from './harness';

const { open, control } = useWorld();

it('begins conversations as the settings say, in the language that they name', async () => {
  const page = await open({ route: '/personalCenter' });
  const choose = async (row: string, value: string) => {
    await page.getByRole('button', { name: row }).tap();
    await page.getByRole('radio', { name: value }).tap();
  };
  await control('faults', [{ match: '*/user/personalisation', method: 'POST', status: 500, times: 1 }]);
  await choose('默认对话模式', 'Agent模式');
  await toast(page, '默认对话模式保存失败，请稍后重试');
  await page.getByRole('button', { name: '默认对话模式 快速问答' }).waitFor();
  await choose('默认对话模式', 'Agent模式');
  await toast(page, '默认对话模式已保存');
  await choose('语言', 'English');
  await page.getByRole('heading', { name: 'Settings' }).waitFor();
  await page.getByRole('button', { name: 'Log out' }).waitFor();

  await page.evaluate(() => (location.hash = '/'));
  await page.locator('#zolt-orvex-textarea').waitFor();
  await page.getByText('Agent Mode').first().waitFor();
});

it('leaves nothing of a user who logs out to the next one', async () => {
  await control('faults', [{ match: '/api/v0/user/info', delayMs: 2000, times: 1 }]);
  const page = await open({ route: '/assets/chat/market' });
  await ask(page, '我的持仓亏了三成');
  await page.evaluate(() => (location.hash = '/personalCenter'));
  const logOut = page.getByRole('button', { name: '退出登录' });
  await logOut.tap();
  await page.getByRole('dialog').getByRole('button', { name: '退出登录' }).tap();
  await page.evaluate(() => (location.hash = '/my'));
  await page.getByRole('heading', { name: '陈昊' }).waitFor();
  const kept = () => page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }));
  await expect.poll(kept).toContain('orvex_user_profile:chen.hao');
  expect(await kept()).not.toMatch(/亏了三成|lin\.yue/);
});
