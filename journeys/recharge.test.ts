/*
 * Walks through buying points, from the notice in the chat or from the page of plans, to paid,
 * refused, failed and cancelled orders. The payment opens in a popup, which order() handles while
 * the first page waits. The simulated world keeps points and orders, so the steps within a test
 * build on each other.
 */
import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { ask } from './conversation';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

/** Orders, and does something on the page that the phone opens for the payment. */
async function order(page: Page, press: Locator, what?: string): Promise<void> {
  // Listening has to begin before the tap, or a popup that opens quickly would be missed.
  const opened = page.waitForEvent('popup');
  await press.tap();
  const payment = await opened;
  await page.getByText('等待支付').waitFor();
  // A page that is about to show another one may stay open when it is told to close.
  await payment.getByRole('button', { name: '支付' }).waitFor();
  // Without a choice the popup is closed undecided, and the order stays unpaid.
  if (what) {
    await payment.getByRole('button', { name: what }).click();
    await payment.getByText('可以回到应用').waitFor();
  }
  await payment.close();
}

it('leads from the end of the points to new ones, and back to the typed question', async () => {
  await control('agent', { points: 60, eventGapMs: 0 });
  const page = await open();
  await ask(page, '贵州茅台');
  await page.getByText('去充值').waitFor();
  await page.getByRole('textbox').fill('茅台贵不贵');
  await page.getByText('去充值').tap();
  await page.getByText('首充 +10%').waitFor();
  await page.getByRole('checkbox').check();
  await order(page, page.getByRole('button', { name: '立即充值' }), '支付');
  await page.getByText('支付成功，积分发放中').waitFor();
  await page.getByText('充值成功').waitFor();
  await page.getByText('+55,000').waitFor();
  await page.getByText('你已享受过账户首充福利').waitFor();
  await page.getByRole('button', { name: '查积分' }).tap();
  // 55,000 were added to what was left, so 50 of the 60 points remained: 10 had gone before the
  // recharge.
  await page.getByText('55,050', { exact: true }).waitFor();
  // Back from the points, then from the recharge page, to the chat with the text that was never
  // sent.
  await page.goBack();
  await page.goBack();
  await page.getByText('茅台贵不贵').waitFor();
  expect(await page.getByText('去充值').count()).toBe(0);
});

it('orders free amounts in hundreds only, and takes an unpaid order back', async () => {
  const page = await open({ route: '/personalCenter/upgradePlan' });
  await page.getByRole('checkbox').check();
  await page.getByText('自定义', { exact: true }).tap();
  const field = page.getByRole('textbox', { name: '自定义金额输入' });
  await field.fill('150');
  await page.getByRole('button', { name: '立即充值' }).tap();
  await page.getByText('金额无效').waitFor();
  await page.getByRole('button', { name: '确认' }).tap();
  await field.fill('300');
  await page.getByRole('button', { name: '立即充值' }).tap();
  const dialog = page.getByRole('dialog');
  await dialog.getByText('33,000').waitFor();
  await order(page, dialog.getByRole('button', { name: '确认' }), '拒绝');
  const [{ body }] = await requests('/api/order/create');
  // The custom pack is counted in hundreds: 300 makes a quantity of 3. The 150 tried before would
  // make 1.5, and it has left no order, as the first request is this one.
  expect(body).toEqual({ productCode: 'ORVEX_CREDIT_PACK_CUSTOM', productQuantity: 3 });
  await page.getByText('支付未完成').waitFor();
  await page.getByRole('button', { name: '重新刷新' }).tap();

  // The session ends just as the order arrives.
  const expired = { code: 10010, success: false, message: 'The session has expired.' };
  // Fails a single creation, so the same button works on the next try.
  await control('faults', [{ match: '/api/order/create', body: expired, times: 1 }]);
  await page.getByRole('button', { name: '立即充值' }).tap();
  await dialog.getByRole('button', { name: '确认' }).tap();
  await toast(page, '创建充值订单失败');
  await page.getByRole('button', { name: '立即充值' }).tap();
  await order(page, dialog.getByRole('button', { name: '确认' }));
  // Escape closes what is waiting, yet the order lives on: the button named after the pack opens
  // its payment again.
  await page.keyboard.press('Escape');
  await order(page, page.getByRole('button', { name: /^Orvex 加油包/ }));
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: '取消', exact: true }).tap();
  await dialog.getByRole('button', { name: '确认' }).tap();
  await toast(page, '订单已取消');
});
