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
  const completed = await requests('/api/platform/connectors/oauth/callback');
  expect(completed).toHaveLength(1);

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
