import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open, control, address } = useWorld();

async function openPhone(query = '') {
  const page = await open();
  await page.goto(new URL(`/${query}`, address()).href);
  const more = async (name: string) => {
    await page.getByRole('button', { name: '更多' }).click();
    await page.getByRole('button', { name }).click();
  };
  return { page, more, shown: page.frameLocator('iframe:visible') };
}

it('leads from the phone’s menu to the market, and back to the question as it was left', async () => {
  const { page, shown } = await openPhone();
  const height = async () => (await shown.getByRole('textbox').boundingBox())?.height;
  const usual = await height();
  await shown.getByRole('textbox').fill('茅台贵不贵');
  await page.getByRole('button', { name: '投资' }).click();
  await shown.getByText('600519.SH').waitFor();
  await page.getByRole('button', { name: '首页' }).click();
  await shown.getByText('茅台贵不贵').waitFor();

  // The next user's message box is made while nobody sees it.
  await page.getByRole('button', { name: '投资' }).click();
  await control('user', { id: 'chen.hao' });
  await shown.getByText('添加热门股票').waitFor();
  await page.getByRole('button', { name: '首页' }).click();
  await shown.getByText('茅台贵不贵').waitFor({ state: 'detached' });
  await expect.poll(height).toBe(usual);
});

it('goes back from an entry of the menu to the chat, and finds the entry again', async () => {
  const { more, shown } = await openPhone();
  for (let round = 0; round < 2; round += 1) {
    await more('资料库');
    await shown.getByRole('button', { name: '上传文件' }).waitFor();
    await shown.locator('header button').first().click();
    await shown.getByRole('textbox').waitFor();
  }
});

it('takes the user’s own files along', async () => {
  const { page, shown } = await openPhone();
  await shown.locator('.composer-add-trigger').click();
  const chooser = page.waitForEvent('filechooser');
  await shown.getByTestId('composer-add-document').click();
  const buffer = Buffer.from('每股派息 0.5 元。');
  await (await chooser).setFiles({ name: '年报.txt', mimeType: 'text/plain', buffer });
  await shown.getByRole('textbox').fill('派息多少？');
  await shown.locator('button[type=submit]:enabled').click();
  await shown.getByText('每股派息 0.5 元').waitFor();
});

it('shows earlier conversations in an iPhone’s drawer, and opens what a task has found in the chat', async () => {
  const { page, shown } = await openPhone('?host=ios&pages=1');
  await shown.getByRole('button', { name: '历史对话' }).click();
  const drawer = shown.frameLocator('#local-host-drawer iframe');
  await drawer.getByRole('button', { name: '新建对话' }).click();
  await page.getByRole('button', { name: '投资' }).click();
  await control('tasks', { id: 104, inSeconds: 1 });
  await page.getByRole('button', { name: /^白酒周报/ }).click({ timeout: 60_000 });
  await shown.getByText('总结本周白酒板块的涨跌和原因').first().waitFor();
  expect(await page.getByRole('button', { name: '首页' }).getAttribute('aria-current')).toBe('page');
});

it('shows on every page what has changed on another one', async () => {
  await control('agent', { eventGapMs: 0 });
  const { page, more, shown } = await openPhone('?host=ios&pages=1');
  await page.getByRole('button', { name: '投资' }).click();
  await shown.getByText('600519.SH').tap();
  await shown.getByRole('button', { name: '取消自选' }).waitFor();
  await shown.getByRole('button', { name: '搜索' }).tap();
  const above = shown.frameLocator('.local-host-layer');
  await above.getByRole('searchbox').fill('600519');
  await above.getByText('600519.SH').tap();
  await above.getByRole('button', { name: '取消自选' }).tap();
  await above.getByRole('button', { name: '加自选' }).waitFor();
  await above.locator('.route-app-header-back-btn').tap();
  await above.getByRole('searchbox').waitFor();
  await above.locator('.route-app-header-back-btn').tap();
  await shown.getByRole('button', { name: '加自选' }).waitFor();

  await more('自动任务');
  await shown.getByRole('tab', { name: '提醒任务' }).tap();
  await shown.getByText('24附息国债04').waitFor();
  await page.getByRole('button', { name: '首页' }).click();
  await shown.getByRole('textbox').fill('贵州茅台涨到1500元时提醒我');
  await shown.getByRole('button', { name: '发送消息' }).tap();
  await shown.getByText('已创建提醒').waitFor();
  await more('自动任务');
  await shown.getByText('价格突破 1500').waitFor();
});
