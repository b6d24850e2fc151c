import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered } from './conversation';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

const callsOf = (page: Page, name: string) =>
  page.evaluate(
    (wanted) => window.__localHost.calls.filter(({ member }) => member === wanted).map(({ args }) => args),
    name,
  );

it('sends a creative to a client and into Moments, but not once another user is there', async () => {
  await control('user', { id: 'chen.hao' });
  const page = await open({ route: '/link/search?q=手册' });
  await page.getByRole('button', { name: '四季度资产配置手册' }).tap();
  const share = page.getByRole('button', { name: '分享', exact: true });
  await share.tap();
  await page.getByRole('button', { name: '发送给客户' }).tap();
  await page.getByRole('button', { name: '正在准备分享…', disabled: true }).waitFor();
  await toast(page, '已打开微信分享，请选择客户');
  const [[card]] = await callsOf(page, 'sharePreparedCustomerContent');
  expect(JSON.parse(String(card))).toMatchObject({
    path: expect.stringMatching(/^\/pages\/route\/index\?shareToken=[\w-]{36}$/),
    title: '四季度资产配置手册',
  });

  await share.tap();
  await page.getByRole('button', { name: '分享到朋友圈' }).tap();
  await toast(page, '已打开微信朋友圈分享');
  const [[, , type, payload]] = await callsOf(page, 'shareContent');
  expect(type).toBe(5);
  expect(JSON.parse(String(payload))).toEqual({
    title: '四季度资产配置手册',
    content: '股、债、黄金怎么配，一图看懂',
    url: expect.stringMatching(/^https:.*#\/linkShare\?shareToken=[\w-]{36}$/),
  });

  await share.tap();
  await page.getByRole('button', { name: '发送给客户' }).tap();
  const cover = page.locator('body > iframe[aria-hidden=true]');
  await cover.waitFor({ state: 'attached' });
  await control('user', { id: 'lin.yue' });
  await cover.waitFor({ state: 'detached' });
  await share.tap();
  const sheet = page.getByRole('dialog', { name: '分享' });
  await sheet.waitFor();
  await control('user', { id: 'chen.hao' });
  await sheet.waitFor({ state: 'detached' });
  expect(await callsOf(page, 'sharePreparedCustomerContent')).toHaveLength(1);
});

interface Question {
  params: { message: { parts: { text?: string; data?: { files?: { name: string }[] } }[] } };
}

it.each([
  ['in the page', 'android', ''],
  ['from a page of its own', 'ios', 'pages=1'],
] as const)('has a creative remade in the chat, %s', async (_name, host, query) => {
  await control('user', { id: 'chen.hao' });
  await control('agent', { eventGapMs: 2 });
  const page = await open({ host, query, route: '/link/search?q=百问' });
  await page.getByRole('button', { name: '家庭理财百问' }).tap();
  const above = query ? page.frameLocator('.local-host-layer') : page;
  await above.frameLocator('iframe').getByText('目录').waitFor();
  await control('faults', [{ match: '/trellin/files/creatives/', status: 500 }]);
  await above.getByRole('button', { name: '做同款' }).tap();
  const file = page.locator('.files-box .doc-item');
  await file.getByText('附件添加失败，请重试').waitFor();
  await control('faults', []);
  await file.getByRole('button', { name: '重试', exact: true }).tap();
  await file.getByText('HTML · ').waitFor();
  await file.frameLocator('iframe').getByText('家庭理财百问').first().waitFor();
  await page.waitForSelector('.chat-input-mixed-tags >> text=金融服务看板生成器');

  await page.click('button[type=submit]');
  await page.waitForFunction(() => !!window.orvexChatAbort);
  await answered(page);
  const [{ body }] = (await requests('/api/a2a')).filter(({ path }) => path === '/api/a2a');
  const [{ text }, { data }] = (body as Question).params.message.parts;
  expect(text).toMatch(/^\{技能：金融服务看板生成器\}使用技能做同款/);
  expect(data?.files?.map(({ name }) => name)).toEqual(['家庭理财百问.html']);
  // It has read what is in it.
  await page.getByText('应急金要留多少').first().waitFor();
});
