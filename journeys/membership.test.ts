import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

/** The row holds copies at both ends, which only fill them. */
const plan = (page: Page, name: string) =>
  page.locator('.plan-carousel__track > :not([inert])', { hasText: name });

it('begins a membership only when the service has confirmed it, and ends its renewal', async () => {
  const page = await open({ route: '/personalCenter/subscription/manage' });
  // There is none to manage yet.
  await page.getByRole('tab', { name: '专业版' }).tap();
  const upgrade = plan(page, '专业版').getByRole('button', { name: '升级订阅' });
  const agree = page.getByRole('button', { name: '同意并继续' });
  await upgrade.tap();
  await page.getByRole('button', { name: '《Zolt金融终端付费服务协议》' }).tap();
  await page.getByRole('heading', { name: '会员服务协议范文' }).waitFor();
  await page.locator('.route-app-header-back-btn').tap();
  await control('faults', [{ match: '/api/subscription/plan', body: { code: 500 }, times: 1 }]);
  await agree.tap();
  await toast(page, '订单创建失败，请稍后重试');
  await agree.waitFor({ state: 'detached' });
  expect(await page.evaluate(() => localStorage.getItem('orvex_subscription_state'))).toBeNull();
  await control('faults', [{ match: '/api/subscription/plan', drop: true }]);
  await upgrade.tap();
  await agree.tap();
  const unknown = page.getByRole('dialog', { name: '可能已订阅成功' });
  await unknown.getByRole('button').tap();
  await control('faults', []);
  await upgrade.tap();
  await agree.tap();
  await page.getByRole('heading', { name: '订阅已开通' }).waitFor();

  await page.getByRole('button', { name: '查看订阅管理' }).tap();
  await page.getByRole('button', { name: '关闭自动续约' }).tap();
  const submit = page.getByRole('button', { name: '确认关闭自动续费' });
  await submit.tap();
  await toast(page, '请选择退订原因');
  await page.getByRole('radio', { name: '使用频率低' }).tap();
  await submit.tap();
  await page.getByRole('dialog').getByRole('button', { name: '确认关闭自动续费' }).tap();
  await page.getByRole('heading', { name: '已关闭自动续费' }).waitFor();
  await page.getByRole('button', { name: '查看订阅管理' }).tap();
  await page.getByText('自动续费已关闭').first().waitFor();
  await page.reload();
  await page.getByText('自动续费已关闭').first().waitFor();
});

it('pays once for whoever leaves meanwhile, and subscribes again', async () => {
  await control('faults', [{ match: '/api/subscription/plan', delayMs: 3000 }]);
  const page = await open({ route: '/personalCenter/subscription' });
  const subscribe = async () => {
    await page.getByRole('tab', { name: '专业版' }).tap();
    await plan(page, '专业版').getByRole('button', { name: '升级订阅' }).tap();
    await page.getByRole('button', { name: '同意并继续' }).tap();
  };
  await subscribe();
  await expect.poll(() => requests('/api/subscription/plan')).toHaveLength(1);
  await page.evaluate(() => (location.hash = '/my'));
  await page.waitForSelector('text=积分余额');
  await page.evaluate(() => (location.hash = '/personalCenter/subscription'));
  await subscribe();
  await page.getByRole('heading', { name: '订阅已开通' }).waitFor();
  expect(await requests('/api/subscription/plan')).toHaveLength(1);
});

it('leaves nobody the subscription that another user has begun', async () => {
  const page = await open({ route: '/personalCenter/subscription' });
  const upgrade = plan(page, '专业版').getByRole('button', { name: '升级订阅' });
  await page.getByRole('tab', { name: '专业版' }).tap();
  await upgrade.tap();
  await page.getByRole('button', { name: '《Zolt金融终端付费服务协议》' }).tap();
  await page.getByRole('heading', { name: '会员服务协议范文' }).waitFor();
  await control('user', { id: 'chen.hao' });
  await page.waitForFunction(() =>
    String(window.zlobject?.shellreq?.('{"operate":"getuserinfo"}')).includes('chen.hao'),
  );
  await page.locator('.route-app-header-back-btn').tap();
  await upgrade.waitFor();
  expect(await page.getByRole('button', { name: '同意并继续' }).count()).toBe(0);
});

it('lets the row of plans follow the finger without an end, and draws nothing anew for it', async () => {
  const page = await open({ route: '/personalCenter/subscription' });
  const row = page.locator('.plan-carousel');
  const { x, y, width } = (await row.boundingBox())!;
  await row.evaluate((frame) => {
    const changes: string[] = [];
    Object.assign(window, { changes });
    const note = (records: MutationRecord[]) =>
      changes.push(
        ...records.map(({ target, attributeName }) => `${(target as Element).className} ${attributeName}`),
      );
    new MutationObserver(note).observe(frame, { subtree: true, childList: true, attributes: true });
  });
  const chosen = () => page.getByRole('tab', { selected: true }).innerText();
  const throwLeft = async () => {
    await page.mouse.move(x + width - 20, y + 20);
    await page.mouse.down();
    await page.mouse.move(x + 20, y + 20, { steps: 3 });
    await page.mouse.up();
  };
  // Each catches the row on its way.
  for (let times = 0; times < 6; times += 1) await throwLeft();
  const name = await chosen();
  await expect
    .poll(async () => {
      const box = await plan(page, name).locator('section').boundingBox();
      return Math.round(box!.x + box!.width / 2);
    })
    .toBe(Math.round(x + width / 2));
  const changes = await page.evaluate(() => (window as unknown as { changes: string[] }).changes);
  expect(new Set(changes)).toEqual(new Set(['plan-carousel__track style']));
});
