/*
 * Plays through the page of a single meeting: its minutes, search, downloads, film, failures and
 * deletion. `film` reads the video element itself, so the tests check where playback really is and
 * not what the buttons say. Faults hold back or break single requests, and have to be set before
 * the step that sends them. Some tests move to another meeting by changing the hash, which keeps
 * the running page and its state.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';

const { open, control, requests, address } = useWorld();

/** The earnings call that is written down in full: minutes, transcript, film and figures. */
const CALL = '/meeting/live:2';

const tab = (page: Page, name: string) => page.getByRole('tab', { name });
/**
 * Whole seconds make a moving position comparable: for a full second of playback the reading stays
 * the same. There has to be a video in the document, or this throws.
 */
const film = (page: Page) =>
  page.evaluate(() => {
    const video = document.querySelector('video')!;
    return { second: Math.floor(video.currentTime), isPlaying: !video.paused };
  });

it('leads from a line that was said to its place in the film, which plays on while one reads', async () => {
  // Its place is taken by the abstract of the minutes.
  await control('faults', [{ match: '/RTCWeb/liveDigest/queryLiveAbstract', delayMs: 60_000 }]);
  const page = await open({ host: 'android', route: CALL });
  await page.getByRole('heading', { name: /^一、\s+会议纪要/ }).waitFor();
  await page.getByRole('heading', { name: '业绩会Q&A' }).waitFor();

  await tab(page, '音/视频观看').click();
  await page.getByRole('button', { name: '播放', exact: true }).click();
  await page.getByRole('button', { name: '暂停' }).waitFor();
  // The time in the line is 1 minute and 3 seconds, so the film has to jump to second 63.
  await page.getByRole('button', { name: /^财务总监 郑舒 01:03/ }).click();
  await expect.poll(() => film(page)).toEqual({ second: 63, isPlaying: true });

  await tab(page, '会议纪要').click();
  // The reading works on another tab because the video stays in the document, and its second goes
  // up because it plays on.
  await expect.poll(async () => (await film(page)).second).toBeGreaterThan(63);
});

it('finds a phrase in the open tab, and saves no file that one has called off', async () => {
  const page = await open({ host: 'android', route: CALL });
  await page.getByRole('button', { name: '搜索当前标签' }).click();
  await page.getByRole('searchbox', { name: '搜索当前内容' }).waitFor();
  // Going back closes the search and leaves the meeting open.
  await page.goBack();
  await page.getByRole('searchbox', { name: '搜索当前内容' }).waitFor({ state: 'detached' });
  await page.getByRole('button', { name: '搜索当前标签' }).click();
  await page.getByRole('searchbox', { name: '搜索当前内容' }).fill('订单');
  await page.getByText('3 处匹配').waitFor();
  await expect.poll(() => page.locator('mark').allTextContents()).toEqual(['订单', '订单', '订单']);
  await tab(page, '边际变化').click();
  // The search was opened on another tab and is closed from this one.
  await page.getByRole('button', { name: '关闭搜索' }).click();

  // Filled by the listener in the order in which downloads start. It listens before the first
  // choice, so a file that should not come would be seen.
  const saved: string[] = [];
  page.on('download', (file) => saved.push(file.suggestedFilename()));
  // Opens the sheet and returns the button without pressing it, so that a test can arrange
  // something between the two.
  const choose = async (format: string) => {
    await page.getByRole('button', { name: '下载会议纪要' }).click();
    const choice = page.getByRole('button', { name: format });
    await choice.waitFor();
    return choice;
  };
  // The sheet is already open when the route below is set up, so its own code isn't held back by
  // it.
  const word = await choose('Word (.docx)');
  // The code that writes such files is on its way for as long as we like.
  let release = () => {};
  // A promise runs its function at once, so `release` is the real one before anything can call it.
  const released = new Promise<void>((resolve) => (release = resolve));
  await page.route('**/static/js/async/*.js', async (route) => {
    await released;
    await route.continue();
  });
  await word.click();
  await page.getByText('正在生成 Word 文件…').waitFor();
  await page.getByRole('button', { name: '关闭下载' }).click();
  // Let go after the sheet was closed: the code arrives when nobody waits for its file any more.
  release();
  for (const format of ['Markdown (.md)', 'PDF (.pdf)', 'Word (.docx)']) {
    await (await choose(format)).click();
    await toast(page, '已开始下载');
    // The sheet has to be gone before the next round opens it again.
    await page.getByRole('button', { name: '关闭下载' }).waitFor({ state: 'hidden' });
  }
  // The full list is compared, so the Word file that was called off would show as a fourth entry.
  // The one docx here is from the loop.
  await expect
    .poll(() => saved)
    .toEqual(['md', 'pdf', 'docx'].map((ending) => `宁德时代业绩说明会-会议纪要.${ending}`));
});

it('takes back a film that the phone has shown', async () => {
  const page = await open({ host: 'android', route: CALL, query: 'video=1' });
  await tab(page, '音/视频观看').click();
  await page.getByRole('button', { name: '播放', exact: true }).click();
  await page.getByRole('button', { name: '全屏播放' }).click();
  await page.getByRole('button', { name: '返回竖屏' }).click();
  await page.getByRole('button', { name: '画中画', exact: true }).click();
  const close = page.getByRole('button', { name: '关闭画中画' });
  await close.waitFor();
  // The page's own film stops while the phone shows it, so the two don't play at once.
  await expect.poll(async () => (await film(page)).isPlaying).toBe(false);
  // Moves the phone's film to a known second, which the page has to take over when the window
  // closes.
  await page.locator('#local-host-video video').evaluate((video: HTMLVideoElement) => {
    video.currentTime = 40;
  });
  // Setting `currentTime` only starts a seek. If it is over by now, `seeking` is false and this
  // returns at once; otherwise it waits for the event.
  await page
    .locator('#local-host-video video')
    .evaluate(
      (video: HTMLVideoElement) =>
        video.seeking && new Promise((resolve) => video.addEventListener('seeked', resolve, { once: true })),
    );
  await close.click();
  // The film plays on by itself after the return, so its second may have passed 40 by the time it
  // is read.
  await expect.poll(() => film(page)).toMatchObject({ isPlaying: true });
  expect((await film(page)).second).toBeGreaterThanOrEqual(40);
});

it('plays a stream where the web view can’t do so by itself', async () => {
  const page = await open({
    host: 'android',
    route: '/meeting/live:4',
    // An init script runs before the page's own, so the player meets the changed `canPlayType` the
    // first time it asks.
    prepare: (blank) =>
      blank.addInitScript(() => {
        HTMLMediaElement.prototype.canPlayType = () => '';
      }),
  });
  await page.getByRole('button', { name: '播放', exact: true }).click();
  // `film` rounds down, so this takes at least one full second of real playback.
  await expect.poll(async () => (await film(page)).second).toBeGreaterThan(0);
});

it('says what is missing, what has failed and what nobody has', async () => {
  const page = await open({ host: 'android', route: '/meeting/abc' });
  await page.getByText('未找到会议').waitFor();
  // An id of this form is turned down without asking the service for details.
  expect(await requests('/RTCWeb/*/query*Detail')).toEqual([]);

  // Beside the abstract, the questions and answers, and what was said.
  const failing = ['/RTCWeb/liveDigest/queryLiveEarningsCall', '/RTCWeb/liveRecord/queryLiveRecord'];
  // With `times: 1` each of the two requests fails once and is answered after that, so every call
  // of `fail` sets up one more failure.
  const fail = () =>
    control(
      'faults',
      failing.map((match) => ({ match, status: 500, times: 1 })),
    );
  await fail();
  await page.evaluate((route) => (window.location.hash = route), CALL);
  await page.getByRole('heading', { name: '业绩会Q&A' }).waitFor();
  await page.getByText('详情加载失败，请稍后重试').waitFor();
  // Set again so that the first retry fails as well; the retry from the film's tab then finds the
  // faults used up.
  await fail();
  await page.getByRole('button', { name: '重新加载' }).click();
  await tab(page, '音/视频观看').click();
  await page.getByRole('button', { name: '重新加载' }).click();
  await page.getByRole('button', { name: '播放', exact: true }).waitFor();
  await tab(page, '会议纪要').click();
  await page.getByRole('heading', { name: /^一、\s+会议纪要/ }).waitFor();
});

it('deletes a recording, and shows nobody else’s', async () => {
  const meetings = (await (await fetch(new URL('/local/meetings', address()))).json()) as {
    id: string;
    title: string;
  }[];
  // Ids are looked up by title because they aren't fixed in the test. An unknown title throws
  // here.
  const idOf = (title: string) => meetings.find((meeting) => meeting.title === title)!.id;
  const page = await open({ host: 'android', route: '/meeting' });
  await page.getByRole('tab', { name: '录音上传' }).click();
  // A locator searches anew at each use, so the same one can show later that the row is gone.
  const row = page.getByRole('button', { name: /^客户拜访录音-0412/ });
  await row.click();
  // It goes at once, not only with the next list.
  await control('faults', [{ match: '/RTCWeb/amtg/queryAmtgListV2', delayMs: 5000 }]);
  // This button opens a question; the exact name below picks the one that confirms it.
  await page.getByRole('button', { name: '删除记录' }).click();
  await page.getByRole('button', { name: '删除', exact: true }).click();
  await toast(page, '记录已删除');
  // Waits for a neighbour first: in a list that isn't drawn yet, a count of 0 would prove nothing.
  await page.getByRole('button', { name: /^投委会讨论/ }).waitFor();
  expect(await row.count()).toBe(0);
  await control('faults', []);

  await page.evaluate((route) => (window.location.hash = route), `/meeting/${idOf('投委会讨论')}`);
  await page.getByRole('heading', { name: '投委会讨论' }).waitFor();
  // The user changes while the recording is open, so what is on the screen has to go, not just
  // what is asked for next.
  await control('user', { id: 'chen.hao' });
  await page.getByText('未找到会议').waitFor();
  expect(await page.getByText('投委会讨论').count()).toBe(0);
});
