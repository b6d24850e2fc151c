/*
 * Covers the lists of meetings: starring, the calendar, filters by date, failures, a change of
 * user, and the sheets and pages that the phone lays on top. The tests look at the rows and also
 * at the requests sent, through `asked` and `requests`, because several of them are about not
 * asking twice. Counts are taken before a step and compared after it. Faults that should meet the
 * first load are set before `open`.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true });
const row = (page: Page, title: string) => page.locator('article', { hasText: title });
/**
 * The exact match matters: 取消收藏 contains 收藏, so a loose one would find both states of the star.
 */
const star = (page: Page, title: string, name = '收藏') =>
  row(page, title).getByRole('button', { name, exact: true });
const TOMORROW = '贵州茅台投资者交流会';

/** What the meeting service was asked for by this name. */
const asked = async (name: string) =>
  (await requests(`/RTCWeb/${name}`)).map(({ body }) => body as Record<string, unknown>);

/**
 * Puts a finger down in the middle of the element, 20 pixels below its top, and moves it sideways;
 * a negative distance goes left. It moves in three steps, so a swipe of -60 passes -18 and -36.
 */
async function swipe(page: Page, selector: string, distance: number): Promise<void> {
  const { x, y, width } = (await page.locator(selector).boundingBox())!;
  const finger = await page.context().newCDPSession(page);
  const begin = x + width / 2;
  // Without a position the list of points is empty, which is what the end of a touch calls for.
  const send = (type: string, at?: number) =>
    finger.send('Input.dispatchTouchEvent', {
      type: type as 'touchStart',
      touchPoints: at === undefined ? [] : [{ x: at, y: y + 20 }],
    });
  await send('touchStart', begin);
  for (const part of [0.3, 0.6, 1]) await send('touchMove', begin + distance * part);
  await send('touchEnd');
}

it('books a meeting by its star, once, and gives it back', async () => {
  const page = await open({ host: 'android', route: '/meeting' });
  await tab(page, '全部会议').click();
  // The second click comes while the first is being handled and must neither book again nor take
  // the booking back.
  await star(page, TOMORROW).dblclick();
  await toast(page, '收藏成功');
  expect(await asked('amtg/addLiveToAmtg')).toHaveLength(1);
  expect(await asked('liveMember/updateAction')).toMatchObject([{ isFavorite: true }]);
  await tab(page, '我的参会').click();
  await row(page, TOMORROW).waitFor();
  // After a reload the star comes from the service, so the booking was kept there and not just in
  // the page.
  await page.reload();
  await star(page, TOMORROW, '取消收藏').click();
  await row(page, TOMORROW).waitFor({ state: 'detached' });
  // Another of the user's meetings is still there, so the row left by itself and the list wasn't
  // just emptied.
  await row(page, '锂电材料专家访谈').waitFor();
});

// The moment is 9:00 in Beijing on its current day. At 20:00 UTC on 4 May, eight hours more give 5
// May, and the hour set to 1 gives 01:00 UTC: 9:00 on the 5th in Beijing, but 21:00 on the 4th in
// New York.
it('counts days as Beijing does, and turns them by finger without asking again', async () => {
  // In New York it is the evening before. The meetings lie around Beijing's day, which begins at 16:00 UTC.
  const time = new Date(Date.now() + 8 * 3_600_000).setUTCHours(1, 0, 0, 0);
  const page = await open({
    host: 'android',
    // Zone and clock have to be in place before the page reads the date for the first time. A
    // fixed time stops the date but lets timers run, so waiting still works.
    prepare: async (opened) => {
      const devtools = await opened.context().newCDPSession(opened);
      await devtools.send('Emulation.setTimezoneOverride', { timezoneId: 'America/New_York' });
      await opened.clock.setFixedTime(time);
    },
    route: '/meeting',
  });
  // At 01:00 UTC the date is the same in UTC and Beijing, so the front of the ISO text is the
  // Beijing day.
  const dayOf = (days: number) => new Date(time + days * 86_400_000).toISOString().slice(0, 10);
  const title = (days: number) => {
    // Turning the parts into numbers drops leading zeros, as the heading does: 05-04 becomes 5月4日.
    const [, month, day] = dayOf(days).split('-').map(Number);
    return page.getByRole('heading', { name: `${month}月${day}日` });
  };
  await row(page, '锂电材料专家访谈').waitFor();
  await page.getByRole('button', { name: /会议日历$/ }).click();
  const today = page.locator('.week-strip [aria-current=date]');
  expect(await today.getAttribute('aria-label')).toContain(dayOf(0));
  await title(0).waitFor();
  const before = await requests('/RTCWeb');
  // 40 pixels are too few to turn the day. The view slides back, and the next swipe waits until it
  // has come to rest.
  await swipe(page, '.meeting-day-view', -40);
  await page.waitForFunction(
    () => getComputedStyle(document.querySelector('.meeting-day-view > div')!).transform === 'none',
  );
  await title(0).waitFor();
  // 60 pixels are enough, and to the left means the next day.
  await swipe(page, '.meeting-day-view', -60);
  await title(1).waitFor();
  await row(page, '锂电材料专家访谈').waitFor();
  expect(await requests('/RTCWeb')).toHaveLength(before.length);

  await page.getByRole('button', { name: '列表' }).click();
  await tab(page, '全部会议').click();
  await tab(page, '前后3天').click();
  await row(page, '宁德时代业绩说明会').waitFor();
  // The service is asked in UTC. Three days back begins at 00:00 in Beijing, which is 16:00 UTC of
  // the fourth day back; three days ahead ends at 23:59:59, which is 15:59:59 UTC of that same
  // day.
  expect((await asked('live/search')).at(-1)).toMatchObject({
    minStartTime: `${dayOf(-4)} 16:00:00`,
    maxStartTime: `${dayOf(3)} 15:59:59`,
  });
  const seen = await requests('/RTCWeb');
  await tab(page, '我的参会').click();
  await row(page, '锂电材料专家访谈').waitFor();
  await tab(page, '全部会议').click();
  await row(page, '宁德时代业绩说明会').waitFor();
  // Both tabs were loaded before, so going back and forth shows what is kept and sends nothing.
  expect(await requests('/RTCWeb')).toHaveLength(seen.length);
});

it('says what has failed, and keeps the rows that are there', async () => {
  // Each fault is used up by one request. The types fail first, the first retry gets them and
  // meets the failing search, and the second retry gets the meetings.
  await control('faults', [
    { match: '/RTCWeb/liveType/queryLiveTypeAll', status: 500, times: 1 },
    { match: '/RTCWeb/live/search', status: 500, times: 1 },
  ]);
  const page = await open({ host: 'android', route: '/meeting' });
  await row(page, '锂电材料专家访谈').waitFor();
  await tab(page, '全部会议').click();
  await page.getByText('会议类型加载失败').waitFor();
  await page.getByRole('button', { name: '重新加载' }).click();
  await page.getByText('会议加载失败，请稍后重试').waitFor();
  await page.getByRole('button', { name: '重新加载' }).click();
  await row(page, TOMORROW).waitFor();

  await control('expire');
  await tab(page, '今日').click();
  await row(page, '宏观策略晨会').waitFor();
  await tab(page, '我的参会').click();
  // This one has no `times`, so it goes on failing. The message has to appear over rows that stay.
  await control('faults', [{ match: '/RTCWeb/amtg/queryAmtgListV2', status: 500 }]);
  // The reader comes back to the page.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await toast(page, '会议加载失败，请稍后重试');
  await row(page, '锂电材料专家访谈').waitFor();
});

it('shows nobody the meetings of the user before him', async () => {
  await control('faults', [{ match: '/RTCWeb/amtg/queryAmtgListV2', delayMs: 1500 }]);
  const page = await open({ host: 'android', route: '/meeting' });
  // The request has to be on its way before the user changes, or there would be no late answer for
  // the first user.
  await expect.poll(() => asked('amtg/queryAmtgListV2')).not.toEqual([]);
  await control('user', { id: 'chen.hao' });
  // He has none: the list shows him public ones.
  await page.getByText('可预约').first().waitFor();
  expect(await row(page, '锂电材料专家访谈').count()).toBe(0);
  await tab(page, '录音上传').click();
  await page.getByText('暂无匹配会议').waitFor();
});

it('opens meetings and a calendar in the phone, and is where one left it afterwards', async () => {
  const page = await open({ host: 'ios', query: 'pages=1', route: '/meeting' });
  await tab(page, '全部会议').click();
  await row(page, '宏观策略晨会').waitFor();
  await tab(page, '自定义').click();
  // The sheet is a frame of its own, so its contents can't be found from the page directly.
  const sheet = page.frameLocator('.local-host-sheet');
  const today = sheet.locator('.meeting-month [aria-current=date]');
  await today.click();
  await sheet.getByRole('button', { name: '确认' }).click();
  await row(page, '宁德时代业绩说明会').waitFor({ state: 'detached' });

  await tab(page, '前后3天').click();
  await row(page, TOMORROW).scrollIntoViewIfNeeded();
  // The box is measured against the window, so being equal later means that list and scroll
  // position are both as before.
  const place = () => row(page, TOMORROW).boundingBox();
  const before = await place();
  await row(page, TOMORROW).getByRole('button').first().click();
  const layer = page.frameLocator('.local-host-layer');
  // Booked in the layer, a separate document. The list below has to learn of it, which the changed
  // star shows.
  await layer.getByRole('button', { name: '预约会议' }).click();
  await layer.getByText('收藏成功').first().waitFor();
  await layer.getByRole('button', { name: '会议', exact: true }).first().click();
  await star(page, TOMORROW, '取消收藏').waitFor();
  expect(await place()).toEqual(before);
});

it('does what a sheet of the phone has come to', async () => {
  const page = await open({ host: 'android', route: '/meeting' });
  await row(page, '锂电材料专家访谈').waitFor();
  // Stands in for the phone, which reports the result of a sheet as an event on `window`.
  const tell = (detail: object) =>
    page.evaluate(
      (result) => window.dispatchEvent(new CustomEvent('orvex:meeting-sheet-result', { detail: result })),
      detail,
    );
  await tell({ action: 'created', kind: 'upload' });
  await toast(page, '会议已创建');
  await page.getByRole('heading', { name: '查看链接记录' }).waitFor();
  await row(page, '央行货币政策发布会实录').waitFor();
  // Asking for the links has to send a new search, so the number of searches so far is kept for
  // comparison.
  const before = (await asked('live/search')).length;
  await tell({ action: 'view-links' });
  await expect.poll(async () => (await asked('live/search')).length).toBeGreaterThan(before);

  await page.goBack();
  // No meeting lies on a day this far back, so an empty list shows that the date was applied.
  await tell({ action: 'date-applied', kind: 'date', startDate: '2020-01-02' });
  await page.getByText('暂无匹配会议').waitFor();
  // The page now opens its own date dialog in place of the phone's. It starts at January 2020, the
  // month of the date applied before.
  await tell({ action: 'fallback', kind: 'date', origin: 'meeting' });
  await page.getByRole('dialog', { name: '选择日期' }).getByText('2020年1月').waitFor();
});
