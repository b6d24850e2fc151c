import { it } from 'vitest';
import { useWorld } from './harness';

const { open, address } = useWorld();

it('leads from the phone’s menu to the market, and back to the question as it was left', async () => {
  const page = await open();
  await page.goto(new URL('/', address()).href);
  const shown = page.frameLocator('iframe:visible');
  await shown.getByRole('textbox').fill('茅台贵不贵');
  await page.getByRole('button', { name: '投资' }).click();
  await shown.getByText('600519.SH').waitFor();
  await page.getByRole('button', { name: '首页' }).click();
  await shown.getByText('茅台贵不贵').waitFor();
});
