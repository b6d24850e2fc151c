import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';

const { open } = useWorld();

it('opens the result of every tool', async () => {
  const page = await open();
  await ask(page, '工具示例');
  await answered(page);
  await page.getByRole('button', { name: '思考与执行过程' }).tap();
  expect(await page.locator('.status-running').count()).toBe(0);

  const cards = await page.locator('.tool-card.clickable').all();
  expect(cards.length).toBeGreaterThan(10);
  for (const card of cards) {
    await card.press('Enter');
    const sheet = page.locator('.orvex-h5-sheet-panel');
    const tool = await card.locator('.tool-name').innerText();
    expect(await sheet.locator('h2').innerText()).toBe(tool);
    await sheet.locator('.orvex-h5-sheet-content :text("加载中")').waitFor({ state: 'detached' });
    expect(await sheet.innerText(), tool).not.toMatch(/暂时无法展示|加载失败/);
    await sheet.locator('header button').click();
    await sheet.waitFor({ state: 'detached' });
  }
});
