/*
 * Checks the progress of a team while it works and the folded view once the answer is there. The
 * order matters: the first count can be seen only during the run.
 */
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';

const { open } = useWorld();

it('shows how far a team is, and folds its work away behind the answer', async () => {
  const page = await open();
  await ask(page, '请团队分析贵州茅台');
  await page.getByText('1 / 3 任务已完成').waitFor();
  await answered(page);

  const process = page.getByRole('button', { name: '思考与执行过程' });
  const agent = page.locator('.agent-swarm').getByText('比较同业估值');
  expect(await process.getAttribute('aria-expanded')).toBe('false');
  // The steps may be in the document, but must be out of sight until the button unfolds them.
  expect(await agent.isVisible()).toBe(false);
  await process.tap();
  await agent.waitFor();

  await page.getByRole('button', { name: '团队总览' }).tap();
  await page.getByText('4 / 4 已完成').waitFor();

  const sheet = page.getByRole('dialog', { name: '团队总览' });
  await sheet.getByRole('button').tap();
  // Read while the dialog is closing: its content has to stay until it is gone.
  expect(await sheet.innerText()).toContain('4 / 4');
  await sheet.waitFor({ state: 'detached' });
});
