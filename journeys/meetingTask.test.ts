import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

/** The assistant has listened to it. */
const TASK = 5002;
const PAGE = `/meeting/ai/${TASK}`;
const BAR = '.orvex-assets-chat-bar__button';
const RISKS = '有哪些风险？';

const moveOn = (amtgStatus: number) => control('meetings', { amtgId: TASK, amtgStatus });
const stage = (page: Page, title: string) => page.getByRole('heading', { name: title }).waitFor();

it('follows a task at the pace of its stages, and asks no more once it has the minutes', async () => {
  await moveOn(0);
  const page = await open({ host: 'android', route: PAGE, prepare: (opened) => opened.clock.install() });
  await stage(page, '任务已创建');
  for (const [seconds, status, title] of [
    [15, 11, '等待入会'],
    [30, 20, 'Orvex正在听会'],
    [8, 40, '会后内容生成中'],
    [8, 51, '听会已完成'],
  ] as const) {
    await moveOn(status);
    await page.clock.runFor(seconds * 1000);
    await stage(page, title);
  }
  await stage(page, '一分钟速读');
  expect(await page.getByRole('tab').allInnerTexts()).toEqual(['会议纪要', '音/视频转写', '音/视频观看']);
  const asked = async () => (await requests('/RTCWeb/amtg/queryAmtgDetail')).length;
  // Five for the task, one for what was written down.
  expect(await asked()).toBe(6);
  await page.clock.runFor(120_000);
  expect(await asked()).toBe(6);
});

it('asks with the minutes before the question, shows the question alone, and to nobody else', async () => {
  const page = await open({ host: 'android', route: PAGE });
  await stage(page, '一分钟速读');
  await page.click(BAR);
  await ask(page, RISKS);
  await answered(page);
  const sent = (await requests('/api/a2a')).map(({ body }) => JSON.stringify(body));
  const question = sent.find((body) => body.includes('message/stream'));
  expect(question).toContain('会议纪要:');
  expect(question).not.toContain('会议字幕');

  const bubble = page.locator('.chat-list-item-question');
  expect(await bubble.innerText()).toBe(RISKS);
  await page.reload();
  await page.click(BAR);
  await bubble.waitFor();
  expect(await bubble.innerText()).toBe(RISKS);

  await control('user', { id: 'chen.hao' });
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await page.getByText('记录不存在或已删除').waitFor();
  await bubble.waitFor({ state: 'detached' });
  await page.locator('.orvex-assets-chat-sheet__header').waitFor({ state: 'hidden' });
});
