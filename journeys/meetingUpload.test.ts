import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Page } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { refuseStorage, toast, useWorld } from './harness';
import { wav } from './wav';

const { open, control, requests, address } = useWorld();

const MEBIBYTE = 1024 * 1024;
const FILE = '公司调研.wav';

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

async function openSheet(options: Parameters<typeof open>[0] = {}): Promise<Page> {
  const page = await open({
    host: 'android',
    route: '/meeting',
    prepare: (phone) =>
      phone.addInitScript(() => {
        const able = { delivery: 'file-input', multiple: true, accept: true, capture: true };
        const capabilities = JSON.stringify({ protocol: 'orvex-file-chooser', version: 1, ...able });
        window.orvexFileChooser = { getCapabilities: () => capabilities };
      }),
    ...options,
  });
  await page.getByRole('tab', { name: '录音上传' }).click();
  await button(page, '添加会议').click();
  await page.getByText('选择文件').waitFor();
  return page;
}

async function choose(page: Page, size = MEBIBYTE): Promise<void> {
  // From the disk: large contents take the browser's own line half a minute on a busy machine.
  const folder = await mkdtemp(join(tmpdir(), 'recording-'));
  const path = join(folder, FILE);
  await writeFile(path, wav(size));
  onTestFinished(() => rm(folder, { recursive: true }));
  await page.setInputFiles('input[type=file]', path);
  await page.locator('audio').waitFor();
}

const meetings = async () =>
  (await (await fetch(new URL('/local/meetings', address()))).json()) as { id: string; title: string }[];
const lastSent = async () => (await requests('/storage/vod')).at(-1)?.method;
const recordOf = async (title: string) => (await meetings()).filter((meeting) => meeting.title === title);

it('sends a recording while one reads on, and makes one meeting of it', async () => {
  const page = await openSheet();
  await choose(page, 20 * MEBIBYTE);
  await control('faults', [{ match: '/storage/vod/*', method: 'PUT', delayMs: 4000 }]);
  await button(page, '开始上传').click();
  await button(page, /^收起后可继续浏览/).click();
  const bubble = button(page, /^展开上传状态：正在上传文件… \d+%/);
  await bubble.waitFor();
  // The same user under a new session.
  await control('host/refresh');
  await page.evaluate(() => {
    window.location.hash = '#/stockHome';
  });
  await page.getByText('贵州茅台').first().waitFor();
  // It makes way, to the other side.
  const { x, y } = (await bubble.boundingBox())!;
  await page.mouse.move(x + 20, y + 20);
  await page.mouse.down();
  await page.mouse.move(60, 400);
  await page.mouse.up();
  await expect.poll(async () => (await bubble.boundingBox())?.x).toBe(8);
  await button(page, '查看上传详情：上传成功').click();
  await button(page, '查看上传记录').waitFor();

  const parts = (await requests('/storage/vod')).filter(({ method }) => method === 'PUT');
  expect(parts).toHaveLength(3);
  expect(await recordOf('公司调研')).toHaveLength(1);
  await button(page, '查看上传记录').click();
  await page.waitForURL(/#\/meeting$/);
  expect(await page.getByRole('group', { name: '录音上传' }).count()).toBe(0);
});

it('takes a recording from the phone’s own picker where the web view has none', async () => {
  const page = await openSheet({ prepare: async () => undefined });
  await button(page, /^选择文件/).click();
  await toast(page, '请选择音频文件');
  // Of another one the phone tells only that it is on its way.
  await page.evaluate(() => Object.assign(window.__localHost, { pickedFiles: [] }));
  await button(page, /^选择文件/).click();
  const tellOfLost = (fileStatus: number) =>
    page.evaluate(
      (status) =>
        window.uploadFiles?.([
          { localTaskId: 'lost', fileName: '旧.m4a', fileId: 'local-file-8', fileStatus: status },
        ]),
      fileStatus,
    );
  await tellOfLost(0);
  await page.getByText('正在准备上传…').waitFor();
  await page.evaluate(() => {
    Object.assign(window.__localHost, {
      pickedFiles: [{ fileName: '公司调研.m4a', fileSize: 9, fileId: 'local-file-9' }],
    });
  });
  await button(page, /^选择文件/).click();
  await tellOfLost(1);
  await page.getByText('公司调研.m4a').waitFor();
  await button(page, '开始上传').click();
  await toast(page, '上传成功');
  expect(await recordOf('公司调研')).toHaveLength(1);
});

it('never sends twice what may have arrived', async () => {
  await control('faults', [{ match: '/api/v0/orvex-meeting-vod/notify', status: 502 }]);
  const page = await openSheet();
  await choose(page);
  await button(page, '开始上传').click();
  await page.getByText('提交结果暂不确定').waitFor();
  await button(page, '关闭录音上传').click();
  await button(page, '查看上传详情：提交结果待确认').click();
  await button(page, '结束本次跟踪').click();
  await page.getByText('请先查看上传记录').waitFor();
  await button(page, '已核对，结束跟踪').click();
  await page.getByText('提交结果暂不确定').waitFor({ state: 'detached' });
  expect(await requests('/api/v0/orvex-meeting-vod/prepare')).toHaveLength(1);
});

it('stops when it is told to, and starts again', async () => {
  const page = await openSheet();
  await choose(page);
  await control('faults', [{ match: '/storage/vod/*', method: 'PUT', delayMs: 60_000, times: 1 }]);
  await button(page, '开始上传').click();
  await page.getByText('第 2 / 3 步').waitFor();
  // What has not begun leaves nothing to be deleted.
  await expect.poll(lastSent).toBe('PUT');
  await button(page, '取消上传').click();
  await button(page, '展开上传状态：上传已取消').click();
  await button(page, '关闭上传提示').waitFor();
  await expect.poll(lastSent).toBe('DELETE');
  expect(await recordOf('公司调研')).toEqual([]);
  await button(page, /^查看上传详情/).click();
  await button(page, '开始上传').click();
  await page.getByText('上传成功').waitFor();
  expect(await recordOf('公司调研')).toHaveLength(1);
});

it('writes down a film whose link was shared with its title', async () => {
  const page = await openSheet();
  await page.getByRole('tab', { name: '链接转记' }).click();
  await page.getByLabel('视频链接').fill('【电池怎么造-哔哩哔哩】 https://b23.tv/AbCd12');
  await button(page, '解析并创建任务').click();
  await page.locator('article', { hasText: '链接里的视频' }).waitFor();
  const [{ body }] = await requests('/RTCWeb/amtg/createMediaUrlTask');
  expect(body).toMatchObject({ originalUrl: 'https://b23.tv/AbCd12' });
});

it('records until the page is left', async () => {
  const page = await openSheet();
  await button(page, '开始录音').click();
  await page.getByText('未获得麦克风权限').waitFor();
  await choose(page);
  await page.context().grantPermissions(['microphone']);
  await button(page, '开始录音').click();
  await button(page, /停止录音\s*00:01/).waitFor();
  await page.evaluate(() => {
    Object.defineProperty(document, 'visibilityState', { value: 'hidden', configurable: true });
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await button(page, '重新录音').waitFor();
  const audio = page.locator('audio');
  await expect.poll(() => audio.evaluate((player: HTMLAudioElement) => player.readyState)).toBeGreaterThan(0);
  // Twice, as one taps when nothing moves.
  await page.mouse.dblclick(180, 20);
  await toast(page, '关闭窗口将丢弃本次录音');
  await control('faults', [{ match: '/api/v0/orvex-meeting-vod/prepare', status: 500, times: 1 }]);
  await button(page, '开始上传').click();
  await page.getByText('录音上传失败').first().waitFor();
  // It is nowhere else.
  await button(page, '取消').click();
  await button(page, /^查看上传详情/).click();
  await button(page, '开始上传').click();
  await button(page, '查看上传记录').waitFor();
  expect((await meetings()).filter(({ title }) => title.startsWith('录音 '))).toHaveLength(1);
});

it('keeps what there is when a recording breaks off, also where the device keeps nothing', async () => {
  const page = await openSheet({
    prepare: async (phone) => {
      await refuseStorage(phone);
      await phone.context().grantPermissions(['microphone']);
      await phone.addInitScript(() => {
        const { start } = MediaRecorder.prototype;
        MediaRecorder.prototype.start = function (slice) {
          start.call(this, slice);
          // As the browser does it: what is there comes after the error.
          window.addEventListener('break-off', () => {
            this.dispatchEvent(new Event('error'));
            this.stop();
          });
        };
      });
    },
  });
  await button(page, '开始录音').click();
  await button(page, /停止录音\s*00:02/).waitFor();
  await page.evaluate(() => window.dispatchEvent(new Event('break-off')));
  await page.getByText('未能完成录音').waitFor();
  await button(page, '开始上传').click();
  await toast(page, '上传成功');
});

it('finds a recording again whose page the phone has closed, for its user alone, until it was sent', async () => {
  const closed = await openSheet();
  const context = closed.context();
  await context.grantPermissions(['microphone']);
  await button(closed, '开始录音').click();
  await button(closed, /停止录音\s*00:07/).waitFor();
  // Its process ends without a word to the page.
  const devtools = await context.newCDPSession(closed);
  const crashed = closed.waitForEvent('crash');
  devtools.send('Page.crash').catch(() => undefined);
  await crashed;
  const reopen = async () => {
    const page = await context.newPage();
    await page.goto(closed.url());
    await page.getByRole('tab', { name: '录音上传' }).click();
    await button(page, '添加会议').click();
    return page;
  };
  const recordings = async (opened: Page) =>
    (await opened.evaluate(() => indexedDB.databases())).filter(({ name }) => name?.includes('recording'));
  await control('user', { id: 'chen.hao' });
  const other = await reopen();
  // His own has been looked for.
  await expect.poll(() => recordings(other)).toHaveLength(2);
  await button(other, '开始录音').waitFor();
  await control('user', { id: 'lin.yue' });
  const page = await reopen();
  await button(page, '重新录音').waitFor();
  const audio = page.locator('audio');
  await expect.poll(() => audio.evaluate((player: HTMLAudioElement) => player.readyState)).toBeGreaterThan(0);
  await button(page, '重新录音').click();
  await page.getByText('还没有上传的录音会被丢弃').waitFor();
  await page.locator('.orvex-confirm').getByRole('button', { name: '取消' }).click();

  // Closed once more, it may be a meeting already.
  await control('faults', [{ match: '/api/v0/orvex-meeting-vod/notify', status: 502 }]);
  await button(page, '开始上传').click();
  await page.getByText('提交结果暂不确定').waitFor();
  await control('faults', []);
  const again = await reopen();
  await button(again, '开始上传').click();
  await again.locator('.orvex-confirm', { hasText: '避免重复上传' }).locator('button').last().click();
  await toast(again, '上传成功');
  await expect.poll(() => recordings(again)).toHaveLength(1);
});

it('ends with the user who has begun it', async () => {
  const page = await openSheet();
  await choose(page);
  await control('faults', [{ match: '/storage/vod/*', method: 'PUT', delayMs: 30_000 }]);
  await button(page, '开始上传').click();
  await page.getByText('第 2 / 3 步').waitFor();
  await expect.poll(lastSent).toBe('PUT');
  await control('user', { id: 'chen.hao' });
  await page.getByText('选择文件').waitFor({ state: 'detached' });
  await expect.poll(lastSent).toBe('DELETE');
  expect(await page.getByRole('group', { name: '录音上传' }).count()).toBe(0);
  expect(await recordOf('公司调研')).toEqual([]);
});
