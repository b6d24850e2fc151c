import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { ask } from './conversation';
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
