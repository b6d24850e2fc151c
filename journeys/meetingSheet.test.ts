import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';
import { wav } from './wav';

const { open, control, requests } = useWorld();

const INVITATION =
  '例如：会议主题：三季度策略会；会议时间：2026/09/10 15:00-16:00；会议号：123-456-789；密码：1234';
const CREATE = '/RTCWeb/amtg/createAIMeeting';

const button = (page: Pick<Page, 'getByRole'>, name: string) => page.getByRole('button', { name });
const add = (page: Page) => button(page, '添加会议').click();
/** The phone's own sheet, and what it covers. */
const sheetOf = (page: Page) => page.frameLocator('.local-host-meeting');
const sheetGone = (page: Page) => page.locator('.local-host-meeting').waitFor({ state: 'detached' });
const tapBeside = (page: Page) =>
  page.locator('.local-host-meeting-mask').click({ position: { x: 20, y: 20 } });

const openInPhone = (options: Parameters<typeof open>[0] = {}) =>
  open({ host: 'ios', query: 'pages=1', route: '/meeting', ...options });

it('takes a recording from the phone’s sheet, which closes once it has arrived', async () => {
  const page = await openInPhone();
  await page.getByRole('tab', { name: '录音上传' }).click();
  await add(page);
  const sheet = sheetOf(page);
  const file = { name: '公司调研.wav', mimeType: 'audio/wav', buffer: wav(262_145) };
  await sheet.locator('input[type=file]').setInputFiles(file);
  await sheet.locator('audio').waitFor();
  await control('faults', [{ match: '/storage/vod/*', method: 'PUT', delayMs: 1000 }]);
  await button(sheet, '开始上传').click();
  await sheet.getByText('第 2 / 3 步').waitFor();
  const pieces = await sheet.locator('body').evaluate(() => {
    const { calls } = (window as unknown as { __localHost: { calls: { args: unknown[] }[] } }).__localHost;
    return calls.filter(({ args }) => Object(args[0]).method === 'file-chunk').length;
  });
  expect(pieces).toBe(2);
  await sheetGone(page);
  await toast(page, '上传成功');
  await page.locator('article', { hasText: '公司调研' }).waitFor();

  await button(page, '查看上传详情：上传成功').click();
  await button(sheet, '查看上传记录').waitFor();
  await tapBeside(page);
  await sheetGone(page);
  // Its outcome was seen.
  await page.getByRole('group', { name: '录音上传' }).waitFor({ state: 'detached' });
});

it('shows the page’s own sheet where the phone’s never comes', async () => {
  const page = await openInPhone({
    prepare: async (opened) => {
      await opened.clock.install();
      await opened.route(/[?&]meeting=/, () => undefined);
    },
  });
  await add(page);
  await page.locator('.local-host-meeting').waitFor({ state: 'attached' });
  await page.clock.runFor(30_000);
  await sheetGone(page);
  await page.getByRole('dialog', { name: 'AI听会' }).waitFor();
});

it.each(['android', 'ios'] as const)('sends the assistant to an online meeting (%s)', async (host) => {
  const page = await openInPhone({ host });
  await add(page);
  const sheet = host === 'ios' ? sheetOf(page) : page;
  await sheet.getByLabel('腾讯会议邀请').fill('明天下午三点');
  await button(sheet, '创建 AI 听会').click();
  await sheet.getByText('未识别到腾讯会议号').waitFor();
  await sheet.getByLabel('腾讯会议邀请').fill(INVITATION);
  await control('expire');
  await button(sheet, '创建 AI 听会').click();
  await sheet.getByText('操作失败，请稍后重试').waitFor();
  await control('faults', [{ match: CREATE, delayMs: 1500 }]);
  await button(sheet, '创建 AI 听会').click();
  await button(sheet, '创建中…').waitFor();
  if (host === 'ios') await tapBeside(page);
  else await page.keyboard.press('Escape');
  await toast(sheet, '创建中…');
  await page.getByRole('heading', { name: '任务已创建' }).waitFor();
  const [{ body }] = await requests(CREATE);
  expect(body).toMatchObject({
    meetingInfo: {
      title: '三季度策略会',
      meetingCode: '123456789',
      pwd: '1234',
      startTime: '2026-09-10 07:00:00',
      endTime: '2026-09-10 08:00:00',
    },
  });
  expect(await page.locator('.local-host-meeting').count()).toBe(0);
});

it('chooses days by turning wheels in the phone’s sheet', async () => {
  const page = await openInPhone({ route: '/my' });
  await drawOwnScreen(page, './daySheetScreen.tsx');
  await button(page, 'Days').click();
  const sheet = sheetOf(page);
  await sheet.getByRole('listbox', { name: '起始日期' }).getByText('3月5日').click();
  await sheet
    .getByRole('listbox', { name: '结束日期' })
    .getByRole('option', { selected: true, name: '3月5日' })
    .waitFor();
  await button(sheet, '确认').click();
  await sheetGone(page);
  await button(page, 'Days 2026-03-05 to 2026-03-05').waitFor();
});
