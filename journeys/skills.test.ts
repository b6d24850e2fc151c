import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { toast, useWorld } from './harness';

interface Question {
  params: { metadata?: { activatedSkills: string[] } };
}

const { open, control, requests } = useWorld();

const card = (page: Page, name: string) => page.locator('.skill-square-card', { hasText: name });
const tab = (page: Page, name: string) => page.getByRole('tab', { name }).tap();

/** The skills that the agent got with the last question. */
const activatedSkills = async () => {
  const questions = (await requests('/api/a2a')).filter(({ path }) => path === '/api/a2a');
  return questions.map(({ body }) => (body as Question).params.metadata?.activatedSkills).at(-1);
};

it('finds a skill of the community, switches it on and asks with it', async () => {
  await control('user', { id: 'chen.hao' });
  const page = await open({ route: '/skillSquare' });
  await page.waitForSelector('text=暂无可用技能');
  await tab(page, '社区技能');
  await card(page, '龙虎榜复盘').waitFor();
  await page.getByRole('searchbox').pressSequentially('ETF');
  await page.waitForSelector('.orvex-skill-highlight');
  const lists = await requests('/api/skills/community-skills');
  expect(lists.map(({ body }) => (body as { keyword?: string }).keyword)).toEqual([undefined, 'ETF']);

  await card(page, 'ETF 轮动').getByRole('button', { name: '管理技能' }).tap();
  await page.click('text=启用技能');
  await toast(page, '已添加至您的技能，可以在「使用技能」列表中被调用');
  const [{ body }] = await requests('/api/skills/toggle');
  expect(body).toEqual({ skillId: expect.stringMatching(/^\d{18}$/), enabled: true });

  await tab(page, '已开启的');
  await card(page, 'ETF 轮动').getByRole('switch', { checked: true }).waitFor();
  await card(page, 'ETF 轮动').getByRole('button').first().tap();
  await page.getByRole('button', { name: '立即使用' }).tap();
  await page.waitForSelector('.chat-input-mixed-tags >> text=ETF 轮动');
  await ask(page, '现在该配哪个行业');
  await expect.poll(activatedSkills).toEqual([(body as { skillId: string }).skillId]);
});

it('keeps a skill that the agent has made: offered at once, changed in words, deleted everywhere', async () => {
  await control('user', { id: 'chen.hao' });
  await control('agent', { eventGapMs: 2 });
  const page = await open();
  await page.tap('#zolt-orvex-textarea');
  await page.keyboard.type('/');
  // The list of before, which the new one has to replace.
  await expect.poll(() => requests('/api/skills/my-enabled-skills')).toHaveLength(1);
  await ask(page, '创建技能');
  await answered(page);
  await page.tap('#zolt-orvex-textarea');
  await page.keyboard.type('/');
  await page.waitForSelector('[data-testid=skill-dropdown-item] >> text=晨会要点');

  await page.evaluate(() => {
    location.hash = '#/skillSquare?tab=created';
  });
  const manage = async (action: string) => {
    await card(page, '晨会要点').getByRole('button', { name: '管理技能' }).tap();
    await page.getByRole('button', { name: action }).tap();
  };
  await manage('对话修改');
  const box = page.locator('#zolt-orvex-textarea');
  await expect.poll(() => box.inputValue()).toBe('帮我修改「晨会要点」技能：');
  await ask(page, '帮我修改「晨会要点」技能：加上港股夜盘');
  await answered(page);
  await page.goBack();
  await card(page, '加上港股夜盘').waitFor();

  await manage('删除技能');
  await page.getByRole('button', { name: '删除', exact: true }).tap();
  await toast(page, '已删除');
  await page.waitForSelector('text=还没有创建的技能');
  await tab(page, '已开启的');
  await page.waitForSelector('text=暂无可用技能');
});

it('makes a skill of a goal, and tells also readers without the application what was shared', async () => {
  await control('user', { id: 'chen.hao' });
  await control('agent', { eventGapMs: 2 });
  const page = await open({ route: '/skillSquare?tab=created' });
  await page.getByRole('button', { name: '创建技能' }).first().tap();
  await ask(page, '每天早上汇总我的持仓公告');
  await answered(page);
  await page.evaluate(() => (location.hash = '#/skillSquare?tab=created'));
  const made = card(page, '每天早上汇总我的持仓公告');
  await made.getByRole('button', { name: '管理技能' }).tap();
  await page.getByRole('button', { name: '分享技能' }).tap();
  const link = await page.getByText(/skillId%22%3A/).textContent();
  const stranger = await open({ route: new URL(String(link)).hash.slice(1), host: 'wechat' });
  await stranger.waitForSelector('text=请在 Orvex APP 中打开');
  await stranger.getByText('每天早上汇总我的持仓公告').first().waitFor();
});

it('tries an example in the chat below the square, with its question unsent', async () => {
  const page = await open({ host: 'ios', query: 'pages=1' });
  await page.tap('#zolt-orvex-textarea');
  await page.keyboard.type('/');
  await page.waitForSelector('[data-testid=skill-dropdown-item]');
  await page.keyboard.press('Backspace');
  await page.evaluate(() => {
    const mainUrl = `${location.href.split('#')[0]}#/skillSquare?tab=community`;
    return window.zlobject?.openOrvexPage?.({ mainUrl });
  });
  const square = page.frameLocator('.local-host-layer');
  const found = square.locator('.skill-square-card', { hasText: '高股息选股' });
  await found.getByRole('button').first().tap();
  const example = square.getByRole('button', { name: '用高股息选股看看贵州茅台' });
  await example.tap();
  await square.locator('.adm-toast-main', { hasText: '请先启用技能后再试' }).waitFor();
  await square.getByRole('button', { name: '启用技能' }).tap();
  await square.getByRole('button', { name: '立即使用' }).waitFor();
  await example.tap();
  await expect.poll(() => page.inputValue('#zolt-orvex-textarea')).toBe('用高股息选股看看贵州茅台');
  await page.waitForSelector('.chat-input-mixed-tags >> text=高股息选股');
  expect(await activatedSkills()).toBeUndefined();

  // Another page of the phone has switched it on.
  await page.fill('#zolt-orvex-textarea', '');
  await page.keyboard.type('/高股息');
  await page.waitForSelector('[data-testid=skill-dropdown-item] >> text=高股息选股');
});

it('says what has failed, and leaves nothing of a user to the next one', async () => {
  await control('faults', [{ match: '/api/skills/my-enabled-skills', status: 500, times: 1 }]);
  const page = await open({ route: '/skillSquare' });
  await page.waitForSelector('text=技能数据加载失败');
  await page.getByRole('button', { name: '重试' }).tap();

  // One switch doesn't wait for the other, nor the list for either.
  await control('faults', [{ match: '/api/skills/toggle', delayMs: 500 }]);
  for (const name of ['晨会要点', '财报速读']) await card(page, name).getByRole('switch').tap();
  for (const name of ['晨会要点', '财报速读'])
    await card(page, name).getByRole('switch', { checked: false }).waitFor();
  await control('faults', [{ match: '/api/skills/toggle', status: 500 }]);
  await card(page, '财报速读').getByRole('switch').tap();
  await toast(page, '技能启用失败');

  await tab(page, '我创建的');
  await card(page, '客户持仓周报').getByRole('button', { name: '管理技能' }).tap();
  await page.getByRole('button', { name: '分享技能' }).tap();
  await page.getByText(/skillId%22%3A%22398\d{15}%22/).waitFor();
  await control('user', { id: 'chen.hao' });
  await page.getByText('复制链接').waitFor({ state: 'detached' });
  await page.waitForSelector('text=还没有创建的技能');
  expect(await card(page, '').count()).toBe(0);
});

it('asks how good an answer by an own skill was, and leads to changing the skill', async () => {
  const page = await open({ route: '/skillSquare' });
  await tab(page, '我创建的');
  await card(page, '晨会要点').getByRole('button').first().tap();
  await page.getByRole('button', { name: '立即使用' }).tap();
  await page.waitForSelector('.chat-input-mixed-tags >> text=晨会要点');
  await ask(page, '贵州茅台');
  await answered(page);
  // Nobody is held by a service that is down.
  await control('faults', [{ match: '/api/skills/feedback/submit', status: 500 }]);
  await page.getByRole('button', { name: '2 ★' }).tap();
  const skip = page.getByRole('button', { name: '暂不反馈' });
  await skip.tap();
  await toast(page, '反馈提交失败');
  await skip.tap();
  await skip.waitFor({ state: 'detached' });
  await control('faults', []);
  await page.getByRole('button', { name: '2 ★' }).tap();
  await page.getByRole('button', { name: '回答不够准确，存在错误' }).tap();
  await page.getByRole('button', { name: '其他原因' }).tap();
  await page.getByRole('button', { name: '提交反馈' }).tap();
  await page.waitForSelector('text=已收到你的反馈，我们会持续优化！');
  const surveys = await requests('/api/skills/feedback/submit');
  expect(surveys.at(-1)?.body).toMatchObject({ star: 2, feedbackType: '回答不够准确，存在错误,其他原因' });

  await page.getByRole('button', { name: '修改技能' }).tap();
  await page.waitForSelector('text=帮我修改「晨会要点」技能：');
});
