import type { FrameLocator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { ask } from './conversation';
import { toast, useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open, control, requests } = useWorld();

/** Gives oneself another picture, as the phone's album hands it over, and a name that is too long. */
async function changeProfile(place: Page | FrameLocator): Promise<void> {
  await place.getByRole('button', { name: '更换头像' }).tap();
  const picture = place.locator('.my-account__cropper-frame');
  await place.getByRole('button', { name: '确定', disabled: false }).waitFor();
  await picture.hover();
  const { x, y } = (await picture.boundingBox())!;
  const { mouse } = picture.page();
  await mouse.down();
  await mouse.move(x + 250, y + 250, { steps: 4 });
  await mouse.up();
  // It is wider than high: it covers the frame from top to bottom.
  expect(await picture.locator('canvas').getAttribute('style')).toMatch(/translate\([1-9][\d.]*px, 0px\)/);
  await place.getByRole('button', { name: '确定' }).tap();
  // It gives the focus back.
  await picture.waitFor({ state: 'detached' });
  await place.locator('#profile-name').fill('林小悦'.padEnd(25, '~'));
}

it('shows who is signed in, and keeps a new name and picture through a failure', async () => {
  const page = await open({ route: '/my' });
  await page.getByRole('heading', { name: '林悦' }).waitFor();
  await page.getByRole('button', { name: '积分余额 5,000' }).waitFor();
  expect(await page.locator('.my-page__rows button').count()).toBe(6);
  const save = page.getByRole('button', { name: '保存' });
  await page.getByRole('button', { name: '编辑个人资料' }).tap();
  await changeProfile(page);
  await control('faults', [{ match: '/api/v0/user/info/update', status: 500, body: {}, times: 1 }]);
  await save.tap();
  await toast(page, '保存失败，请重试');
  await save.tap();
  await toast(page, '个人资料已更新');
  await page.reload();
  await page.getByRole('heading', { name: '林小悦'.padEnd(20, '~'), exact: true }).waitFor();
  await page.locator('img.my-profile-card__avatar').waitFor();
  expect(await requests('/api/upload/image')).toHaveLength(1);
});

it('changes the profile and the settings in pages of the phone’s own, and shows it below them', async () => {
  const page = await open({ host: 'ios', query: 'pages=1', route: '/my' });
  await page.getByRole('button', { name: '编辑个人资料' }).tap();
  const sheet = page.frameLocator('.local-host-sheet');
  await changeProfile(sheet);
  await sheet.getByRole('button', { name: '保存' }).tap();
  await toast(page, '个人资料已更新');
  await page.getByRole('heading', { name: /^林小悦/ }).waitFor();
  await page.locator('img.my-profile-card__avatar').waitFor();

  await page.getByRole('button', { name: '系统设置' }).tap();
  const settings = page.frameLocator('.local-host-layer');
  await settings.getByRole('button', { name: '相机 已开启' }).waitFor();
  await settings.getByRole('button', { name: '定位 未开启' }).tap();
  await settings.getByRole('button', { name: '定位 已开启' }).waitFor();
  await settings.getByRole('button', { name: '语言 中文' }).tap();
  await settings.frameLocator('.local-host-sheet').getByRole('radio', { name: 'English' }).tap();
  await settings.getByRole('heading', { name: 'Settings' }).waitFor();
  await settings.locator('.route-app-header-back-btn').tap();
  await page.locator('.local-host-layer').waitFor({ state: 'detached' });
  await page.getByRole('button', { name: 'System settings' }).waitFor();
});

it('begins conversations as the settings say, in the language that they name', async () => {
  const page = await open({ route: '/personalCenter' });
  const choose = async (row: string, value: string) => {
    await page.getByRole('button', { name: row }).tap();
    await page.getByRole('radio', { name: value }).tap();
  };
  await control('faults', [{ match: '*/user/personalisation', method: 'POST', status: 500, times: 1 }]);
  await choose('默认对话模式', 'Agent模式');
  await toast(page, '默认对话模式保存失败，请稍后重试');
  await page.getByRole('button', { name: '默认对话模式 快速问答' }).waitFor();
  await choose('默认对话模式', 'Agent模式');
  await toast(page, '默认对话模式已保存');
  await choose('语言', 'English');
  await page.getByRole('heading', { name: 'Settings' }).waitFor();
  await page.getByRole('button', { name: 'Log out' }).waitFor();

  await page.evaluate(() => (location.hash = '/'));
  await page.locator('#zolt-orvex-textarea').waitFor();
  // The other modes are offered only beside quick answers.
  await page.getByText('Agent Mode').waitFor();
  await page.getByText('Quick Chat').waitFor({ state: 'detached' });
});

it('begins the conversation below the settings as they say', async () => {
  const page = await open({ host: 'ios', query: 'pages=1' });
  await page.locator('#zolt-orvex-textarea').waitFor();
  await page.evaluate(() => {
    const mainUrl = `${location.href.split('#')[0]}#/personalCenter`;
    return window.zlobject?.openOrvexPage?.({ mainUrl });
  });
  const settings = page.frameLocator('.local-host-layer');
  await settings.getByRole('button', { name: '默认对话模式 快速问答' }).tap();
  await settings.frameLocator('.local-host-sheet').getByRole('radio', { name: 'Agent模式' }).tap();
  await settings.getByRole('button', { name: '默认对话模式 Agent模式' }).waitFor();
  await settings.locator('.route-app-header-back-btn').tap();
  await page.getByText('快速问答').waitFor({ state: 'detached' });
  await page.getByText('Agent模式').waitFor();
});

it('leaves nothing of a user who logs out to the next one', async () => {
  await control('faults', [{ match: '/api/v0/user/info', delayMs: 2000, times: 1 }]);
  const page = await open({ route: '/assets/chat/market' });
  await ask(page, '我的持仓亏了三成');
  await page.evaluate(() => (location.hash = '/assets/stock/600519.SH'));
  await page.getByRole('heading', { name: '贵州茅台' }).waitFor();
  await page.evaluate(() => (location.hash = '/meeting/search'));
  await page.getByRole('searchbox').fill('专家');
  await page.getByRole('searchbox').press('Enter');
  const kept = () =>
    page.evaluate(() => {
      const found = window.zlobject?.getData?.('ZoltSearch.MobileWeb.Meeting.Search', 'result-cache-v1');
      return JSON.stringify({ ...localStorage, ...sessionStorage, found });
    });
  await expect.poll(kept).toMatch(/"found":".*专家/);
  const logOut = async () => {
    await page.evaluate(() => (location.hash = '/personalCenter'));
    await page.getByRole('button', { name: '退出登录' }).tap();
    await page.getByRole('dialog').getByRole('button', { name: '退出登录' }).tap();
    await page.evaluate(() => (location.hash = '/my'));
  };
  // The phone refuses at first: the page goes on for her.
  const willing = await page.evaluateHandle(() => window.zlobject?.logout);
  await page.evaluate(() => Object.assign(window.zlobject!, { logout: () => false }));
  await logOut();
  await page.getByRole('heading', { name: '林悦' }).waitFor();
  await page.evaluate((logout) => Object.assign(window.zlobject!, { logout }), willing);
  await logOut();
  await page.getByRole('heading', { name: '陈昊' }).waitFor();
  await expect.poll(kept).toContain('orvex_user_profile:chen.hao');
  expect(await kept()).not.toMatch(/亏了三成|专家|600519|lin\.yue/);
});

it('keeps the order of the phone’s menu, and puts back what the phone refuses', async () => {
  const page = await open({ route: '/menu-edit' });
  const rows = page.locator('.menu-edit [data-row] b');
  const first = () => rows.first().innerText();
  const dragToTop = async (name: string) => {
    await rows.getByText(name).hover();
    await page.mouse.down();
    await page.mouse.move(200, 60, { steps: 6 });
    await expect.poll(first).toBe(name);
    await page.mouse.up();
  };
  await dragToTop('会议');
  await page.reload();
  await expect.poll(first).toBe('会议');
  const answer = (setOrvexMenuOrder?: string) =>
    page.evaluate((value) => {
      const { answers } = (window as unknown as { __localHost: { answers: object } }).__localHost;
      Object.assign(answers, { setOrvexMenuOrder: value });
    }, setOrvexMenuOrder);
  await answer('busy');
  await dragToTop('资料库');
  await toast(page, '保存排序失败，请重试');
  await expect
    .poll(() => rows.allInnerTexts())
    .toEqual('会议 投资 团队工作 拓客服务 资料库 自动任务 工具市场'.split(' '));
  await answer('ok');
  await dragToTop('投资');
  await expect
    .poll(() => rows.allInnerTexts())
    .toEqual('投资 会议 团队工作 拓客服务 资料库 自动任务 工具市场'.split(' '));
});

it('cancels an account after two questions and a reason, and keeps it out of the chat from then on', async () => {
  const page = await open({ route: '/my' });
  await page.getByRole('heading', { name: '林悦' }).waitFor();
  await drawOwnScreen(page, './cancellationScreen.tsx');
  await page.tap('#cancel-account');
  await page.getByRole('button', { name: '注销账号' }).tap();
  await page.getByRole('button', { name: '确认注销' }).tap();
  const sheet = page.getByRole('dialog', { name: '注销反馈' });
  const submit = sheet.getByRole('button', { name: '确认注销' });
  await submit.tap();
  await toast(page, '请选择注销原因');
  await sheet.getByRole('button', { name: '其他原因' }).tap();
  await sheet.locator('textarea').fill(' 再见了 ');
  await submit.tap();
  await toast(page, '请输入至少5个字符');
  await sheet.locator('textarea').fill('  已不再使用该服务 ');
  await control('faults', [{ match: '/api/v1/user/deactivation', method: 'POST', status: 500, times: 1 }]);
  await submit.tap();
  await toast(page, '注销失败，请稍后重试');
  await submit.tap();
  await toast(page, '感谢您的使用，有缘再见');
  expect((await requests('/api/v1/user/deactivation')).at(-1)?.body).toEqual({
    reason: '[其他原因] 已不再使用该服务',
  });
  await page.getByRole('heading', { name: '陈昊' }).waitFor({ state: 'attached' });
  await control('user', { id: 'lin.yue' });
  await page.goto(`${page.url().split('#')[0]}#/`);
  await page.getByText('账号已注销').first().waitFor({ state: 'attached' });
});
