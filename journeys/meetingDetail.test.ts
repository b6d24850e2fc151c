import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';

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

it('finds a phrase in the open tab, and saves no file that one has called off', async () => {
  const page = await open({ host: 'android', route: CALL });
  await page.getByRole('button', { name: '搜索当前标签' }).click();
  await page.getByRole('searchbox', { name: '搜索当前内容' }).fill('订单');
  await page.getByText('3 处匹配').waitFor();
  await expect.poll(() => page.locator('mark').allTextContents()).toEqual(['订单', '订单', '订单']);
  await tab(page, '边际变化').click();
  await page.getByRole('button', { name: '关闭搜索' }).click();

  const saved: string[] = [];
  page.on('download', (file) => saved.push(file.suggestedFilename()));
  const choose = async (format: string) => {
    await page.getByRole('button', { name: '下载会议纪要' }).click();
    const choice = page.getByRole('button', { name: format });
    await choice.waitFor();
    return choice;
  };
  const word = await choose('Word (.docx)');
  // The code that writes such files is on its way for as long as we like.
  let release = () => {};
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/static/js/async/*.js', async (route) => {
    await released;
    await route.continue();
  });
  await word.click();
  await page.getByText('正在生成 Word 文件…').waitFor();
  await page.getByRole('button', { name: '关闭下载' }).click();
  release();
  for (const format of ['Markdown (.md)', 'PDF (.pdf)', 'Word (.docx)']) {
    await (await choose(format)).click();
    await toast(page, '已开始下载');
    await page.getByRole('button', { name: '关闭下载' }).waitFor({ state: 'hidden' });
  }
  await expect
    .poll(() => saved)
    .toEqual(['md', 'pdf', 'docx'].map((ending) => `宁德时代业绩说明会-会议纪要.${ending}`));
});
