import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open } = useWorld();

/** The earnings call that is written down in full: minutes, transcript, film and figures. */
const CALL = '/meeting/live:2';

const tab = (page: Page, name: string) => page.getByRole('tab', { name });
const film = (page: Page) =>
  page.evaluate(() => {
    const video = document.querySelector('video')!;
    return { second: Math.floor(video.currentTime), isPlaying: !video.paused };
  });

it('leads from a line that was said to its place in the film, which plays on while one reads', async () => {
  const page = await open({ host: 'android', route: CALL });
  await page.getByRole('heading', { name: /^一、\s+会议纪要/ }).waitFor();
  await page.getByRole('heading', { name: '业绩会Q&A' }).waitFor();

  await tab(page, '音/视频观看').click();
  await page.getByRole('button', { name: '播放', exact: true }).click();
  await page.getByRole('button', { name: '暂停' }).waitFor();
  await page.getByRole('button', { name: /^财务总监 郑舒 01:03/ }).click();
  await expect.poll(() => film(page)).toEqual({ second: 63, isPlaying: true });

  await tab(page, '会议纪要').click();
  await expect.poll(async () => (await film(page)).second).toBeGreaterThan(63);
});
