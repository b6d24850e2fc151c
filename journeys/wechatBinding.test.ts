import { readFile } from 'node:fs/promises';
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';
import { readCode } from './readCode';

const { open, control, requests, address } = useWorld();

const dialogOn = (page: Page) => page.locator('[role=dialog]');
const tap = (page: Page, name: string) => dialogOn(page).getByRole('button', { name, exact: true }).tap();

/** The dialog asks the service every other second; nobody waits for that here. */
const hasCome = (page: Page, text: string) =>
  expect
    .poll(async () => {
      await page.clock.runFor(1000);
      return dialogOn(page).getByText(text).isVisible();
    })
    .toBe(true);

/** The link in the code that the reader saves. */
async function savedLink(page: Page): Promise<string> {
  await hasCome(page, '保存二维码');
  const saved = page.waitForEvent('download');
  await tap(page, '保存二维码');
  const download = await saved;
  expect(download.suggestedFilename()).toBe('wechat-duzediv-qr.png');
  const picture = await readFile(await download.path(), 'base64');
  await page.evaluate((data) => {
    document.querySelector('#saved')?.remove();
    document.body.append(Object.assign(new Image(), { id: 'saved', src: `data:image/png;base64,${data}` }));
  }, picture);
  return (await readCode(page, '#saved')) ?? '';
}

it('binds WeChat with a second code, though some answers are lost', async () => {
  await control('wechat', { stepMs: 300 });
  const page = await open({
    host: 'none',
    route: '/personalCenter/wechat-pavix',
    prepare: (opened) => opened.clock.install(),
  });
  await page.getByRole('button', { name: '立即绑定微信' }).tap();
  await tap(page, '开始绑定');
  await dialogOn(page).getByText('正在为你准备独立的云端运行环境').waitFor();
  const first = await savedLink(page);
  await control('wechat', { expire: true });
  await hasCome(page, '二维码已过期，重新生成');
  await tap(page, '二维码已过期，重新生成');
  const second = await savedLink(page);
  expect(second).not.toBe(first);
  expect(await requests('/api/wx/bind/start')).toHaveLength(1);

  await control('faults', [{ match: '/api/wx/qr-status', status: 500, times: 2 }]);
  // It leads to where WeChat asks.
  expect(new URL(second).origin).toBe(new URL(address()).origin);
  await fetch(second);
  await hasCome(page, '已扫码，正在完成服务配置');
  await fetch(second, { method: 'POST' });
  await hasCome(page, '已绑定');
  await tap(page, 'close');
  await dialogOn(page).waitFor({ state: 'detached' });
  await page.getByText('已绑定').waitFor();

  // Who is bound may bind again.
  await page.getByRole('button', { name: '重新绑定' }).tap();
  await tap(page, '开始重新绑定');
  await dialogOn(page).getByText('正在启动微信接入服务').waitFor();
});
