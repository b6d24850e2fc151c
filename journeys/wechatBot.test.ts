import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

const ROUTE = '/personalCenter/wechat-pavix';
const button = (page: Page, name: string) => page.getByRole('button', { name });

it('restarts the cloud service, or follows the restart that somebody has begun already', async () => {
  await control('wechat', { bound: true, stepMs: 600 });
  const [page, other] = await Promise.all([open({ route: ROUTE }), open({ route: ROUTE })]);
  await button(page, '尝试重启服务').waitFor();
  await button(other, '尝试重启服务').tap();
  await toast(other, '正在发起云服务重启请求');
  await button(page, '尝试重启服务').tap();
  await page.getByText('重启中', { exact: true }).waitFor();
  await Promise.all([page, other].map((one) => toast(one, '云服务重启完成')));
  await page.getByText('已绑定').waitFor();
  expect(await button(page, '尝试重启服务').isEnabled()).toBe(true);
});

it('tries a failed upgrade again without a word of the failure', async () => {
  await control('wechat', { bound: true, upgrade: 'fails', stepMs: 200 });
  const page = await open({ route: ROUTE });
  await page.getByText('目标版本 1.1.0').waitFor();
  await button(page, '立即升级').tap();
  await toast(page, 'Pavix 云服务升级失败：新实例未能启动，已恢复原版本');
  await page.locator('.adm-toast-main').waitFor({ state: 'detached' });

  const told = new Set<string>();
  await page.exposeFunction('tell', (words: string) => told.add(words));
  await page.evaluate(() => {
    const look = () =>
      document
        .querySelectorAll('.adm-toast-main')
        .forEach(({ textContent }) =>
          (window as unknown as { tell: (words: string) => void }).tell(textContent),
        );
    new MutationObserver(look).observe(document.body, {
      childList: true,
      subtree: true,
      characterData: true,
    });
  });
  await button(page, '立即升级').tap();
  await toast(page, 'Pavix 云服务升级成功');
  await page.getByText('当前版本 1.1.0').waitFor();
  await page.getByText('已是最新', { exact: true }).waitFor();
  expect([...told].filter((words) => words.includes('失败'))).toEqual([]);
});

it('says that the bot can’t be read, and tries again', async () => {
  await control('wechat', { bound: true });
  await control('faults', [{ match: '/api/wx/bot/entry', status: 500, times: 1 }]);
  const page = await open({ route: ROUTE });
  await page.getByText('获取数据失败').waitFor();
  await button(page, '重试').tap();
  await page.getByText('已绑定').waitFor();
});

it('unbinds WeChat only when the service has done it', async () => {
  await control('wechat', { bound: true });
  const page = await open({ route: ROUTE });
  const unbind = async () => {
    await button(page, '解除绑定').tap();
    await page.getByRole('dialog').getByRole('button', { name: '解除绑定' }).tap();
  };
  // The session ends just then.
  await control('faults', [{ match: '/api/wx/bot/unbind', body: { code: 10010 }, times: 1 }]);
  await unbind();
  await toast(page, '操作失败，请重试');
  await unbind();
  await toast(page, '已解除绑定');
  await button(page, '立即绑定微信').waitFor();
});

it('leaves nothing of a restart to whoever signs in meanwhile', async () => {
  await control('wechat', { bound: true, stepMs: 200 });
  const page = await open({ route: ROUTE, prepare: (opened) => opened.clock.install() });
  const followed = page.waitForRequest(/restart-session/);
  await button(page, '尝试重启服务').tap();
  await followed;
  await control('user', { id: 'chen.hao' });
  await button(page, '立即绑定微信').waitFor();
  await page.clock.runFor(6000);
  expect(await requests('/api/wx/runtime/restart-session')).toHaveLength(1);
});

it.each(['ios', 'android', 'harmony'] as const)(
  'opens from the settings on a page of its own, and has the phone keep the code of our support (%s)',
  async (host) => {
    const page = await open({ host, query: 'pages=1', route: '/personalCenter' });
    await page.getByText('微信Pavix').tap();
    const above = page.frameLocator('.local-host-layer');
    await above.getByRole('button', { name: '保存二维码' }).tap();
    await above.locator('.adm-toast-main', { hasText: '二维码已保存到本地' }).waitFor();
    await above.getByRole('button', { name: '二维码已保存' }).waitFor();
    await above.locator('.route-app-header-back-btn').tap();
    await page.locator('.local-host-layer').waitFor({ state: 'detached' });
  },
);

it('downloads the code of our support where there is no phone', async () => {
  const page = await open({ host: 'none', route: ROUTE });
  const saved = page.waitForEvent('download');
  await button(page, '保存二维码').tap();
  expect((await saved).suggestedFilename()).toBe('orvex-customer-service.png');
});
