import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

const route = '/tools-market?section=connectors';
const row = (page: Page, name: string) => page.locator('.connector-row', { hasText: name });

/** Taps "连接" and gives the page on which the provider asks. */
async function beginToConnect(page: Page, name: string): Promise<Page> {
  const opened = page.context().waitForEvent('page');
  await row(page, name).getByRole('button', { name: '连接' }).tap();
  const provider = await opened;
  await provider.getByText('拒绝').waitFor();
  return provider;
}

it('connects a source in a plain browser, and asks with it', async () => {
  const page = await open({ route, host: 'none' });
  const provider = await beginToConnect(page, '云端笔记');
  expect(new URL(provider.url()).hostname).toBe('127.0.0.1');
  await provider.getByText('同意').tap();
  await toast(page, '授权成功');
  await row(page, '云端笔记').getByText('已启用').waitFor();
  const completed = () => requests('/api/platform/connectors/oauth/callback');
  expect(await completed()).toHaveLength(1);

  const sent = await page.context().newPage();
  await sent.goto(`${page.url().split('#')[0]}#/tools-market/oauth-callback?token=a&connectorCode=b`);
  await sent.getByRole('heading', { name: '要连接这个账号吗？' }).waitFor();
  expect(await completed()).toHaveLength(1);
  await sent.close();

  const refused = await beginToConnect(page, '协作文档');
  await refused.getByText('拒绝').tap();
  await toast(page, '授权未完成或已过期，请重试');
  const closed = await beginToConnect(page, '协作文档');
  await closed.close();
  await toast(page, '授权未完成或已过期，请重试');

  await row(page, '云端笔记').getByRole('button', { name: '管理' }).tap();
  await page.getByRole('button', { name: '立即使用' }).tap();
  await page.locator('#zolt-orvex-textarea', { hasText: /^\{连接器：云端笔记\}./ }).waitFor();
  await page.click('button[type=submit]');
  await page.waitForSelector('text=3 篇调研笔记');
});

it('goes on with an authorization after the phone has dropped the page', async () => {
  const page = await open({ route, host: 'android' });
  const provider = await beginToConnect(page, '云端笔记');
  await page.reload();
  await page.getByText('检测到未完成的授权').waitFor();
  await provider.getByText('同意').tap();
  await provider.getByText('授权成功').waitFor();
  await page.getByRole('button', { name: '继续授权' }).tap();
  await toast(page, '授权成功');
  await row(page, '云端笔记').getByText('已启用').waitFor();

  await beginToConnect(page, '协作文档');
  await control('user', { id: 'chen.hao' });
  await page.getByText('请在授权页面完成连接').waitFor({ state: 'detached' });
  await expect.poll(() => row(page, '云端笔记').getByRole('button').textContent()).toBe('连接');
  expect(await page.evaluate(() => sessionStorage.getItem('orvex.connector.pending'))).toBeNull();
});

it('connects by key, keeps asking who has an expired session, and lets go again', async () => {
  const page = await open({ route, host: 'ios', lang: 'en-US' });
  await row(page, 'Research Library').getByRole('button').tap();
  const form = page.getByRole('dialog');
  const submit = () => form.getByRole('button', { name: 'Connect' }).tap();
  await submit();
  await form.getByText('Enter Access key').waitFor();
  await form.getByLabel('Access key').fill('wrong');
  await submit();
  await toast(page, 'Operation failed, please try again later');
  await form.getByLabel('Access key').fill('library-2026');
  await submit();
  await row(page, 'Research Library').getByText('Enabled').waitFor();

  const manage = async (action: string) => {
    await row(page, 'Research Library').getByRole('button').tap();
    await page.getByRole('button', { name: action }).tap();
  };
  // The first tap has the session renewed, the second one finds it.
  await control('expire');
  await manage('Stop using');
  await toast(page, 'Operation failed, please try again later');
  await manage('Stop using');
  await row(page, 'Research Library').getByText('Connected, disabled').waitFor();
  expect(await requests('/api/platform/connectors/research-library/disable')).toHaveLength(2);

  await manage('Disconnect');
  await page.getByText('will no longer be able to access data from Research Library').waitFor();
  const question = page.getByRole('dialog', { name: 'Disconnect connector' });
  await question.getByRole('button', { name: 'Disconnect' }).tap();
  await row(page, 'Research Library').getByRole('button', { name: 'Connect' }).waitFor();
});

it('follows a channel, and tries a source in the chat below the market', async () => {
  const page = await open({ host: 'ios', query: 'pages=1' });
  await page.waitForSelector('#zolt-orvex-textarea');
  await page.evaluate(() => {
    const mainUrl = `${location.href.split('#')[0]}#/tools-market?section=connectors`;
    return window.zlobject?.openOrvexPage?.({ mainUrl });
  });
  const market = page.frameLocator('.local-host-layer');
  const found = (name: string) => market.locator('.connector-row', { hasText: name });
  await found('消费观察笔记').getByRole('button', { name: '订阅' }).tap();
  await found('消费观察笔记').getByText('已订阅').waitFor();
  await market.getByRole('searchbox').fill('港股夜话');
  await found('港股夜话').getByRole('button', { name: '申请收录' }).tap();
  await found('港股夜话').getByText('当前收录状态：等待收录').waitFor();

  await market.getByRole('searchbox').fill('研报');
  await found('研报邮箱').getByRole('button').tap();
  await market.getByRole('button', { name: '启用' }).tap();
  await found('研报邮箱').getByText('已启用').waitFor();
  await found('研报邮箱').getByRole('button').tap();
  await market.getByRole('button', { name: '立即使用' }).tap();
  await page.locator('#zolt-orvex-textarea', { hasText: '{连接器：研报邮箱}今天收到的研报里' }).waitFor();
});
