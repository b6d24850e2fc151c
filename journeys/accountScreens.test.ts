import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { toast, useWorld } from './harness';
import { readCode } from './readCode';

const { open, control, address } = useWorld();

const go = (page: Page, route: string) => page.evaluate((hash) => void (location.hash = hash), route);

it('remembers what it is told to, until the user takes it back or forbids it', async () => {
  await control('faults', [{ match: '/api/memory/list', body: { code: 500, success: false }, times: 1 }]);
  const page = await open();
  const tell = async (wish: string) => {
    await go(page, '/zoltGPT/true');
    await ask(page, wish);
    await answered(page);
    await go(page, '/personalCenter/memory');
  };
  await tell('记住我只看A股');
  await page.getByText('加载失败，请重试').waitFor();
  await page.getByRole('button', { name: '重试' }).tap();
  const memory = page.locator('.memory-card', { hasText: '我只看A股' });
  await memory.getByRole('button', { name: '我只看A股' }).tap();
  const sheet = page.getByRole('dialog', { name: '我只看A股' });
  await sheet.locator('.memory-sheet__text', { hasText: '我只看A股' }).waitFor();
  await sheet.getByRole('button').first().tap();
  await sheet.waitFor({ state: 'detached' });
  await memory.getByRole('button', { name: '删除' }).tap();
  await page.getByRole('dialog').getByRole('button', { name: '删除' }).tap();
  await toast(page, '已删除');
  await memory.waitFor({ state: 'detached' });

  await page.getByRole('switch', { name: 'AI 记忆' }).tap();
  await toast(page, 'AI 记忆已关闭');
  await tell('记住我只看A股');
  await page.getByText('重点关注 (1)').waitFor();
  expect(await memory.count()).toBe(0);
  await control('user', { id: 'chen.hao' });
  await go(page, '/personalCenter/memory');
  await page.getByText('暂无记忆内容').waitFor();
  expect(await page.getByRole('switch', { name: 'AI 记忆' }).getAttribute('aria-checked')).toBe('true');
});

it('takes a new address once its owner has proved it', async () => {
  const page = await open({ route: '/personalCenter' });
  await page.getByRole('button', { name: /^邮箱/ }).tap();
  await page.getByRole('button', { name: '编辑邮箱' }).tap();
  const email = page.getByLabel('邮箱地址');
  const code = page.getByLabel('验证码');
  const send = page.getByRole('button', { name: '发送验证码' });
  const bind = page.getByRole('button', { name: '确认绑定' });
  const lastCode = async () => {
    const mails = (await (await fetch(new URL('/local/mails', address()))).json()) as { code: string }[];
    return mails[mails.length - 1].code;
  };
  await email.fill('lin.yue@example');
  await page.getByText('请输入正确的邮箱地址').waitFor();
  expect(await code.count()).toBe(0);
  await email.fill('lin.yue@example.com');
  await send.tap();
  await page.getByRole('button', { name: /^5\ds后重发$/ }).waitFor();
  await code.fill(await lastCode());
  await email.fill('yue.lin@example.com');
  await send.waitFor();
  expect(await code.inputValue()).toBe('');
  await code.fill('123456');
  expect(await bind.isDisabled()).toBe(true);
  await send.tap();
  await toast(page, '验证码已发送');
  await bind.tap();
  await toast(page, '验证码错误或已失效');
  await code.fill(await lastCode());
  await bind.tap();
  await toast(page, '绑定成功');
  await page.locator('.route-app-header-back-btn').tap();
  await page.getByRole('button', { name: '邮箱 yue.lin@example.com' }).waitFor();
});

it('invites others by a picture that leads to one’s own link, in both languages', async () => {
  const page = await open({ route: '/personalCenter/invitation-code' });
  await page.getByRole('button', { name: '您的邀请码 LINYUE8' }).waitFor();
  await page.getByRole('button', { name: '复制邀请链接' }).tap();
  await toast(page, '邀请链接已复制');
  const link = await page.evaluate(
    () => window.__localHost.calls.find(({ member }) => member === 'pasteboard')?.args[0],
  );
  expect(link).toMatch(/referralCode=LINYUE8$/);
  for (const share of ['分享专属海报', 'Share Poster']) {
    await page.getByRole('button', { name: share }).tap();
    const preview = page.locator('.share-picture-preview');
    await preview.waitFor();
    expect(await readCode(page, '.share-picture-preview img')).toBe(link);
    await page.keyboard.press('Escape');
    await preview.waitFor({ state: 'detached' });
    await control('host/setting', { key: 'i18n.locale', value: 'en-US' });
  }
});

it('makes a key for the user’s own programs that no screen shows', async () => {
  const page = await open({ route: '/personalCenter/api-key', host: 'none' });
  await page.context().grantPermissions(['clipboard-read', 'clipboard-write']);
  const create = page.getByRole('button', { name: '创建 API 密钥' });
  await create.tap();
  await page.getByRole('button', { name: '复制' }).tap();
  await toast(page, '已复制到剪贴板');
  const key = await page.evaluate(() => navigator.clipboard.readText());
  expect(key).toMatch(/^sk-[\da-f]{40}$/);
  expect(await page.content()).not.toContain(key);
  await page.getByRole('button', { name: '删除' }).tap();
  await page.getByRole('button', { name: '确认删除' }).tap();
  await create.waitFor();
});

it('leads testers behind twenty taps, and from WeChat into the phone app', async () => {
  const page = await open({ route: '/personalCenter' });
  const version = page.getByRole('button', { name: /^版本/ });
  for (let taps = 0; taps < 20; taps += 1) await version.tap();
  await page.getByRole('button', { name: '测试推送消息' }).tap();
  await page.getByRole('button', { name: 'Orvex 会话《测试中心》任务完成' }).waitFor();
  await page.getByRole('button', { name: 'Skill Tag 输入实验' }).tap();
  await page.getByText(/Loaded skills: [1-9]/).waitFor();
  await page.getByRole('button', { name: 'Fill Slash Sample' }).tap();
  await page.keyboard.type(' /财报速');
  await page.getByTestId('skill-dropdown-item').tap();
  await page.getByText('continue with / {技能：财报速读}').waitFor();
  await page.keyboard.press('Backspace');
  await page.getByText('{技能：财报速读}').waitFor({ state: 'detached' });

  const reader = await open({ route: '/personalCenter/test/wechat-open-launch-app', host: 'wechat' });
  await reader.getByRole('button', { name: /^1、/ }).tap();
  await reader.getByText('请点击第 2 步继续').waitFor();
  await reader.getByRole('button', { name: /^2、/ }).tap();
  await reader.getByRole('button', { name: /^3、/ }).tap();
  await reader.getByText('已触发开放标签唤起请求。').waitFor();
});
