/*
 * Follows conversations and files from the one who shares them to those who open the link: in
 * WeChat, in the app as another user, or with a link made up by hand. A conversation is stored
 * first, then opened by its contextId on a second page. What is copied or handed over is read from
 * the host's recorded calls, and the route in it is opened again as a reader would. Finished
 * pictures are judged by their pixels.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask, pullDown, storeConversation } from './conversation';
import { refuseStorage, toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

/**
 * Twelve rounds, more than a shared page shows at once; the numbers make each one distinct.
 */
const QUESTIONS = Array.from({ length: 12 }, (_, position) => `第${position + 1}次问候，谢谢`);
const questions = (page: Page) => page.locator('.chat-list-item-question').allTextContents();

/** Earlier answers may be there before the last one. */
const shareLast = (page: Page) => page.locator('.chat-list-item').last().locator('[name=share]').tap();

/** What the page has handed to its host, or to WeChat. */
const given = (page: Page, member: string) =>
  page.evaluate((name) => window.__localHost.calls.find((call) => call.member === name)?.args[0], member);

/** How many questions one sees on a picture. */
const bubblesIn = (page: Page, url: string) =>
  page.evaluate(async (address) => {
    const picture = new Image();
    picture.src = address;
    await picture.decode();
    const { naturalWidth: width, naturalHeight: height } = picture;
    const context = Object.assign(document.createElement('canvas'), { width, height }).getContext('2d')!;
    context.drawImage(picture, 0, 0);
    const { data } = context.getImageData(0, 0, width, height);
    const bubble = getComputedStyle(document.querySelector('.chat-list-item-question')!).backgroundColor;
    const [red, green, blue] = bubble.match(/\d+/g)!.map(Number);
    const isBubble = (row: number) => {
      let count = 0;
      // Four bytes to a pixel: in a picture 100 wide, row 2 covers the bytes 800 to 1199.
      for (let at = row * width * 4; at < (row + 1) * width * 4; at += 4)
        if (data[at] === red && data[at + 1] === green && data[at + 2] === blue) count += 1;
      // A few pixels may match by chance; a bubble fills more than 20 of a row.
      return count > 20;
    };
    const rows = Array.from({ length: height }, (_, row) => isBubble(row));
    // Counts where a run of bubble rows begins: no, yes, yes, no, yes gives 2. Before the first
    // row there is undefined, so a bubble at the top edge counts as well.
    return rows.filter((is, row) => is && !rows[row - 1]).length;
  }, url);

/**
 * Drops the '#': '#/zoltGPT/true' becomes '/zoltGPT/true', the form that open() is given
 * elsewhere.
 */
const routeOf = (link: unknown) => new URL(String(link)).hash.slice(1);

it('copies the link to what was chosen last, for strangers to read and for users to go on with', async () => {
  await control('agent', { eventGapMs: 0 });
  const contextId = await storeConversation(await open(), QUESTIONS);
  const page = await open({ route: `/zoltGPT/true?contextId=${contextId}` });
  await expect.poll(() => questions(page)).toEqual(QUESTIONS);
  // Holds each link back for 800 ms, so that the one for the last round alone can still be under
  // way when all rounds are chosen.
  await control('faults', [{ match: '/api/a2a-data/share/create', delayMs: 800 }]);
  const firstLink = page.waitForRequest(/share\/create/);
  await shareLast(page);
  await firstLink;
  await page.getByRole('checkbox', { name: '全选' }).tap();
  await page.getByRole('button', { name: '复制链接' }).tap();
  await toast(page, '已复制');
  const shares = await requests('/api/a2a-data/share/create');
  // Two links were asked for, one round and then twelve. The copied one must be the second, as the
  // stranger's twelve questions show.
  expect(shares.map(({ body }) => (body as { taskIds: string[] }).taskIds.length)).toEqual([1, 12]);

  const route = routeOf(await given(page, 'pasteboard'));
  const stranger = await open({ route, host: 'wechat', prepare: refuseStorage });
  // The latest five come first, and each pull brings up to five more: 5, 10, 12.
  await expect.poll(() => questions(stranger)).toEqual(QUESTIONS.slice(7));
  await pullDown(stranger);
  await expect.poll(() => questions(stranger)).toEqual(QUESTIONS.slice(2));
  await pullDown(stranger);
  await expect.poll(() => questions(stranger)).toEqual(QUESTIONS);
  await pullDown(stranger);
  await stranger.waitForSelector('text=没有更多历史记录');

  // The next try doesn't wait behind the one that nothing has answered.
  await control('faults', [{ match: '/api/a2a-data/share', delayMs: 60_000, times: 1 }]);
  const patient = await open({ route, host: 'wechat', prepare: (blank) => blank.clock.install() });
  await patient.waitForRequest(/a2a-data\/share\?/);
  // The clock is the test's own, so half a minute passes at once. The fault holds one request for
  // 60 seconds; 31 must be enough for the page to offer another try, which the fault no longer
  // touches.
  await patient.clock.fastForward(31_000);
  await patient.getByRole('button', { name: '重试' }).tap();
  await expect.poll(() => questions(patient), { timeout: 10_000 }).toEqual(QUESTIONS.slice(7));

  await control('user', { id: 'chen.hao' });
  const reader = await open({ route });
  await expect.poll(() => questions(reader)).toEqual(QUESTIONS.slice(7));
  await reader.getByRole('button', { name: '添加到我的对话' }).tap();
  await reader.waitForURL(/zoltGPT/);
  await expect.poll(() => questions(reader)).toEqual(QUESTIONS);
  await ask(reader, '再见');
  await answered(reader);
});

it('offers a skill that an answer has made to its maker alone, also once others have added the conversation', async () => {
  await control('agent', { eventGapMs: 0 });
  const contextId = await storeConversation(await open(), ['创建技能']);
  const page = await open({ route: `/zoltGPT/true?contextId=${contextId}` });
  const offers = (one: Page) => one.locator('.message-publish-skill-banner, .tool-try-skill-btn');
  // The maker sees two offers. This also proves that the selector finds them, which the zero
  // further down depends on.
  await expect.poll(() => offers(page).count()).toBe(2);
  await shareLast(page);
  await page.getByRole('button', { name: '复制链接' }).tap();
  await toast(page, '已复制');

  await control('user', { id: 'chen.hao' });
  const reader = await open({ route: routeOf(await given(page, 'pasteboard')) });
  await reader.getByRole('button', { name: '添加到我的对话' }).tap();
  await reader.waitForURL(/zoltGPT/);
  // A fresh page on the added conversation: the rule has to hold when it is loaded again, not just
  // right after it was added.
  const later = await open({ route: routeOf(reader.url()) });
  for (const one of [reader, later]) {
    // The answer must be there with its footer before the offers are counted, or zero would prove
    // nothing.
    await one.waitForSelector('.SkillFileTree');
    await one.waitForSelector('.orvex-answer-footer-actions');
    expect(await offers(one).count()).toBe(0);
  }
});

it('hands the host a labelled picture of the chosen rounds alone', async () => {
  await control('agent', { eventGapMs: 0 });
  const texts = ['导出文件', '第二问，谢谢', '图表示例', '第四问，谢谢'];
  const contextId = await storeConversation(await open(), texts);
  const page = await open({ route: `/zoltGPT/true?contextId=${contextId}`, host: 'ios' });
  await expect.poll(() => questions(page)).toEqual(texts);
  await shareLast(page);
  const ticks = page.locator('.orvex-question-share-select');
  // Two ticks to a round, so 8 for four rounds.
  await expect.poll(() => ticks.count()).toBe(2 * texts.length);
  const rows = page.locator('.chat-list-item');
  // Sharing the last answer has already chosen round four. The clicks add rounds one and three and
  // take four out again, which leaves two.
  for (const row of [0, 2, 3])
    await rows.nth(row).locator('.orvex-question-share-select').first().dispatchEvent('click');
  await page.waitForSelector('text=已选择 2 轮对话');
  // It stands there only while it is being drawn.
  const drawn = page.waitForFunction(() => {
    const list = [...document.querySelectorAll('#share-screenshot .chat-list-item-question')];
    return list.length > 0 && list.map(({ textContent }) => textContent);
  });
  await page.getByRole('button', { name: '分享图片' }).tap();
  expect(await (await drawn).jsonValue()).toEqual(['导出文件', '图表示例']);
  await page.getByRole('button', { name: '保存图片' }).tap();
  await page.waitForSelector('.share-picture-preview', { state: 'detached' });

  const shared = String(await given(page, 'shareImage'));
  const { type, url } = JSON.parse(shared) as { type: string; url: string };
  const png = Buffer.from(url.split(',')[1], 'base64');
  expect(type).toBe('6');
  // Latin-1 turns each byte into one character, so a pattern can run over the file: the PNG
  // signature, later a tEXt chunk with the keyword AIGC, a zero byte and the label.
  expect(png.toString('latin1')).toMatch(/^\x89PNG[^]+tEXtAIGC\0\{"Label":"1"/);
  expect(png.length).toBeGreaterThan(100_000);
  expect(await bubblesIn(page, url)).toBe(2);
  await page.waitForSelector('#zolt-orvex-textarea');
});

it('draws chosen rounds that a full list has emptied', async () => {
  await control('agent', { eventGapMs: 0 });
  const texts = ['第一问，谢谢', '第二问，谢谢', '长文示例', '第四问，谢谢'];
  const contextId = await storeConversation(await open(), texts);
  const page = await open({ route: `/zoltGPT/true?contextId=${contextId}` });
  await expect.poll(() => questions(page)).toEqual(texts);
  await shareLast(page);
  await page.getByRole('checkbox', { name: '全选' }).tap();
  const rounds = page.locator('.chat-list-round');
  // With all four chosen, clicks on the last two take them out; rounds one and two remain.
  for (const row of [2, 3])
    await rounds.nth(row).locator('.orvex-question-share-select').first().dispatchEvent('click');
  // As many elements as hundreds of rounds have.
  await page.locator('.chat-list-container').evaluate((list) => {
    // Hidden and empty, the 60,000 elements add to the count without moving anything on the
    // screen.
    const others = document.createElement('div');
    others.hidden = true;
    others.innerHTML = '<i></i>'.repeat(60_000);
    list.append(others);
    list.scrollTop -= 1000;
  });
  // The first two rounds have lost their content, and they are the chosen ones: the picture has to
  // bring them back.
  await expect.poll(() => questions(page)).toEqual(texts.slice(2));
  await page.getByRole('button', { name: '分享图片' }).tap();
  await page.getByRole('button', { name: '保存图片' }).waitFor();
  const url = await page.locator('.share-picture-preview img').getAttribute('src');
  expect(await bubblesIn(page, url!)).toBe(2);
});

it('shows a shared file to strangers, with a card in WeChat, and nothing of other sites', async () => {
  await control('agent', { eventGapMs: 0 });
  const contextId = await storeConversation(await open(), ['导出文件']);
  const page = await open({ route: `/zoltGPT/true?contextId=${contextId}` });
  await page.locator('.zolt-file-card-name', { hasText: '.csv' }).tap();
  await page.getByRole('dialog').getByRole('button', { name: '分享文件' }).tap();
  await page.getByRole('button', { name: '复制链接' }).tap();
  await toast(page, '已复制');

  const route = routeOf(await given(page, 'pasteboard'));
  const reader = await open({ route, host: 'wechat', prepare: refuseStorage });
  await reader.getByRole('heading', { name: '日线.csv' }).waitFor();
  await reader.waitForSelector('text=开盘');
  await expect.poll(() => given(reader, 'wx.updateTimelineShareData')).toMatchObject({ title: '日线.csv' });
  // A stranger may read the file, but on a security's page he is told to open the app.
  await reader.evaluate(() => (location.hash = '/assets/stock/600519.SH'));
  await reader.waitForSelector('text=请在 Orvex APP 中打开');
  await reader.tap('.route-app-header-back-btn');
  await reader.getByRole('heading', { name: '日线.csv' }).waitFor();

  const asked: string[] = [];
  const forged = await open({
    route: `/ShareFile?shareId=${encodeURIComponent('https://other.example/a.txt')}`,
    prepare: async (one) => one.on('request', (request) => asked.push(request.url())),
  });
  await forged.waitForSelector('text=分享链接无效或已失效');
  // Checked after the notice, when the page has already turned the link down; not a single request
  // may have gone to the other host.
  expect(asked.filter((url) => new URL(url).host === 'other.example')).toEqual([]);
});
