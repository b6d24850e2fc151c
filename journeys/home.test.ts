/*
 * Walks through the home screen as a user does: the suggested questions, the guide for a newcomer
 * with its reward, and the notices that lie over the page. Where a test needs the service in
 * another state, it sets that with control ahead of the step that meets it, then acts on the page
 * and waits for visible text. Where the screen proves too little, the recorded requests are read
 * as well. A reload, in places with local storage emptied, tells what is remembered from what
 * merely stands on the screen.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered } from './conversation';
import { toast, useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open, control, requests } = useWorld();

/**
 * An element that is no textarea has no value, so its text is taken instead. An empty textarea
 * still gives '', because ?? passes over null and undefined alone.
 */
const boxText = (page: Page) =>
  page.locator('#zolt-orvex-textarea').evaluate((box: HTMLTextAreaElement) => box.value ?? box.textContent);
const send = (page: Page) => page.click('button[type=submit]');

it('begins the day with a question that others ask', async () => {
  const page = await open();
  const questions = page.locator('.orvex-home-question-bubble:not(.orvex-welcome-placeholder)');
  // The third real question has to be there before the texts are read, as allTextContents does not
  // wait and could return an empty list.
  await questions.nth(2).waitFor();
  const first = await questions.allTextContents();
  await page.getByText('换一换').tap();
  await expect.poll(() => questions.allTextContents()).not.toEqual(first);

  const question = await questions.first().textContent();
  await questions.first().tap();
  await expect.poll(() => boxText(page)).toBe(question);
  // A tap on a question fills the box and asks nothing yet; the request belongs to the send below.
  expect(await requests('/api/a2a')).toEqual([]);
  await send(page);
  await page.locator('.chat-list-item').getByText(question!).waitFor();
  await answered(page);
});

it('keeps the home usable without today’s questions', async () => {
  // One failure is enough for the message, and leaves the tap on Refresh a request that succeeds.
  await control('faults', [{ match: '/api/home-guide/hot-words', status: 500, times: 1 }]);
  const page = await open({ lang: 'en-US' });
  await toast(page, 'Failed to load. Please try again later.');
  await page.getByText('Refresh').tap();
  await page.getByText('Moutai').waitFor();
});

/** Follows the guide to a question whose answer stands ready, and to the gift behind it. */
async function openPreparedAnswer(page: Page) {
  await page.getByText('个股分析').tap();
  await page.getByText('下一步').tap();
  const work = page.getByRole('button', { name: '贵州茅台最新一季的业绩怎么样？' });
  await work.tap();
  // The choice must have taken effect before the form is sent, or the send could come ahead of the
  // question.
  await expect.poll(() => work.getAttribute('class')).toContain('is-active');
  await send(page);
  await page.locator('.chat-list-item').getByText('贵州茅台最新一季的业绩怎么样？').waitFor();
  await page.getByRole('dialog').getByText('成功领取2,000积分').waitFor();
}

it('leads a newcomer to an answer that stands ready, thanks him, and never comes back', async () => {
  await control('newbie', { group: 'A' });
  const page = await open();
  await openPreparedAnswer(page);
  // Object turns a missing body into an empty object, so reading method from it gives undefined
  // instead of throwing.
  const asked = (await requests('/api/a2a')).map(({ body }) => Object(body) as { method?: string });
  // A prepared answer is shown without a stream being asked for; other methods may well be called.
  expect(asked.map(({ method }) => method)).not.toContain('message/stream');
  await page.getByText('立即发起任务').tap();
  await page.getByText('你好，我是 Orvex').waitFor();
  await page.reload();
  await page.getByText('你好，我是 Orvex').waitFor();
});

it('rewards the first question of a newcomer when it is answered, once', async () => {
  const page = await open({ route: '/zoltGPT/true?guide=b' });
  await page.getByText('白酒龙头批价企稳').tap();
  await expect.poll(() => boxText(page)).toBe('贵州茅台现在的估值贵不贵？');
  await send(page);
  await answered(page);
  const reward = page.getByText('成功领取2,000积分');
  await reward.waitFor();
  await page.getByText('立即发起任务').tap();
  await reward.waitFor({ state: 'detached' });
  // Arrays must agree in length here, so a third request would fail the test. The second one, with
  // hasChatTask, is the one that follows the question.
  expect(await requests('/api/onboarding/newbie-popup')).toMatchObject([
    { query: {} },
    { query: { hasChatTask: 'true' } },
  ]);
});

it('lets a newcomer skip the guide for good', async () => {
  await control('newbie', { group: 'A' });
  const page = await open({ lang: 'en-US' });
  await page.getByText('Skip guide').tap();
  await page.getByText("Hi, I'm Orvex").waitFor();
  // With local storage gone, the reload can't learn from there that the guide was skipped, so the
  // choice has to be kept elsewhere.
  await page.evaluate(() => localStorage.clear());
  await page.reload();
  await page.getByText("Hi, I'm Orvex").waitFor();
});

it('guides the newcomer alone, not who signs in after him', async () => {
  await control('newbie', { group: 'A' });
  const page = await open();
  await page.getByText('个股分析').waitFor();
  // The user changes under an open page, without a reload; the guide has to give way to the
  // greeting by itself.
  await control('user', { id: 'chen.hao' });
  await page.getByText('你好，我是 Orvex').waitFor();

  // Now the change of user comes later, when the gift is already on the screen. The dialog must
  // leave with the newcomer it was meant for.
  await control('newbie', { group: 'A' });
  await page.evaluate(() => localStorage.clear());
  await page.reload();
  await openPreparedAnswer(page);
  await control('user', { id: 'lin.yue' });
  await page.getByRole('dialog').waitFor({ state: 'detached' });
});

it('guides by a single choice in a popup, also without the service', async () => {
  const page = await open();
  await page.waitForSelector('#zolt-orvex-textarea');
  // No times is given, so the failure isn't limited to one request. It is set before the popup is
  // drawn, which then has to offer its choices regardless.
  await control('faults', [{ match: '/api/onboarding/works', status: 500 }]);
  await drawOwnScreen(page, './onboardingScreen.tsx');
  await page.tap('[role=dialog] >> text=个股分析');
  await page.tap('text=复盘半导体设备龙头');
  await page.waitForSelector('#message >> text=2. 复盘半导体设备龙头');
  await page.tap('[aria-label=更换工作类型]');
  await page.waitForSelector('[role=dialog] >> text=您主要想完成哪一类型的工作？');
});

it('shows a notice, then the campaigns, and neither again once closed', async () => {
  const codes = ['STOP_POINT_NOTICE', 'AUTUMN_REPORT_SEASON', 'APP_HOME_MARKET_KEY'];
  await control('ads', { codes });
  const page = await open();
  await page.getByRole('dialog', { name: '您的每日积分权益已到期啦！' }).getByText('我知道了').tap();
  const campaigns = page.locator('.home-announcement-popup__card');
  await campaigns.getByText('三季报季，一问即答').waitFor();
  // Both campaigns use the same card: this button leads from the first to the second, and the last
  // one closes it.
  await campaigns.getByText('继续了解').tap();
  await campaigns.getByText('市场行情，一屏掌握').waitFor();
  await campaigns.getByText('我知道了').tap();
  await campaigns.waitFor({ state: 'detached' });

  await page.reload();
  // The second request shows that the reloaded page has asked again. The short wait after it gives
  // a dialog time to appear, since count looks once and would find none too early.
  await expect.poll(async () => (await requests('/api/market-ads/list')).length).toBe(2);
  await page.waitForTimeout(300);
  expect(await page.getByRole('dialog').count()).toBe(0);
});
