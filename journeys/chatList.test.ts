/*
 * Drives the chat page in a browser and checks where its list stands: while an answer grows, when
 * its room changes, when earlier rounds are put in front and when the reader scrolls away. The
 * tests set the pace of the agent through control, build a conversation with ask or
 * storeConversation, move the list by wheel or finger and compare the numbers that place returns.
 * A change of pace in the middle of a test keeps an answer growing while something is measured and
 * lets it finish soon afterwards. Positions take some frames to settle, so they are polled or read
 * after a wait.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask, storeConversation } from './conversation';
import { useWorld } from './harness';

const { open, control } = useWorld();

const list = (page: Page) => page.locator('.chat-list-container');
/**
 * Rounds both numbers because scrollTop can be a fraction. With 2000 pixels of content, 700 in
 * view and scrollTop at 1300, toEnd is 0; at 1000 it is 300.
 */
const place = (page: Page) =>
  list(page).evaluate(({ scrollTop, scrollHeight, clientHeight }) => ({
    top: Math.round(scrollTop),
    toEnd: Math.round(scrollHeight - clientHeight - scrollTop),
  }));

/** Moves a finger along the left half of the page. */
async function fingerOn(page: Page) {
  // The session is opened once, so that the start, moves and end of a swipe go through the same
  // one. The end is sent without heights, which leaves touchPoints empty: no finger is on the
  // glass any more.
  const devtools = await page.context().newCDPSession(page);
  return (type: 'touchStart' | 'touchMove' | 'touchEnd', ...heights: number[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: heights.map((y) => ({ x: 120, y })) });
}

/** A conversation that is longer than the screen. */
async function openConversation(): Promise<Page> {
  await control('agent', { eventGapMs: 1 });
  const page = await open();
  await ask(page, '茅台现在怎么样');
  await answered(page);
  await page.waitForSelector('text=内容由AI生成');
  return page;
}

const SEND = 'button[type=submit]';

it.each([
  ['the mouse', (page: Page) => page.click(SEND)],
  ['a finger', (page: Page) => page.tap(SEND)],
  ['the keyboard', (page: Page) => page.press('#zolt-orvex-textarea', 'Control+Enter')],
])('brings a question sent with %s to the top and follows its answer to the end', async (_name, send) => {
  const page = await openConversation();
  // Slow events keep the answer short while the place of the question is measured. At full speed
  // the list could already have followed the answer past it.
  await control('agent', { eventGapMs: 150 });
  await page.fill('#zolt-orvex-textarea', '五粮液呢');
  await send(page);
  await page.waitForFunction(() => !!window.orvexChatAbort);
  const question = page.locator('.chat-list-item-question').last();
  // Both boxes are measured from the top of the viewport, so their difference is the gap between
  // the list's upper edge and the question, whatever stands above the list.
  const distance = async () => (await question.boundingBox())!.y - (await list(page).boundingBox())!.y;
  // A precision of -1 allows a difference of less than 5, so that gaps between 7 and 17 pixels
  // pass.
  await expect.poll(distance).toBeCloseTo(12, -1);
  await control('agent', { eventGapMs: 20 });
  await answered(page);
  await expect.poll(async () => (await place(page)).toEnd).toBeLessThan(5);
});

it('goes on following when the bar below gives room in the moment in which the answer grows', async () => {
  const page = await openConversation();
  await control('agent', { eventGapMs: 1000 });
  await ask(page, '五粮液呢');
  await expect.poll(async () => (await place(page)).toEnd).toBe(0);
  // The steps share one task, so a scroll event can reach the page only after the last row has
  // grown. By then the list has been moved by the change of layout and is far from its end, which
  // must not be taken for a reader who has scrolled away.
  await list(page).evaluate((container) => {
    document.querySelector<HTMLElement>('.question-input-bar-container')!.style.marginTop = '-90px';
    // Reading the place moves the list at once, as other parts of a busy page do.
    void container.scrollTop;
    const rows = container.querySelectorAll<HTMLElement>('.chat-list-item');
    rows[rows.length - 1].style.paddingBottom = '1200px';
  });
  await expect.poll(async () => (await place(page)).toEnd).toBeLessThan(5);
});

it('stays where the reader is while an answer grows, and goes back to the end on a tap', async () => {
  const page = await openConversation();
  await control('agent', { eventGapMs: 300 });
  await ask(page, '五粮液呢');
  // The first answer comes from openConversation, so a second one means that the new answer is on
  // the page.
  await page.waitForFunction(() => document.querySelectorAll('.item-answer-info').length === 2);
  await list(page).hover();
  await page.mouse.wheel(0, -700);
  await page.waitForTimeout(500);
  const { top } = await place(page);
  // Makes sure that the answer is still under way. Had it ended before the list was scrolled, an
  // unchanged top would prove nothing.
  expect(await page.evaluate(() => !!window.orvexChatAbort)).toBe(true);
  await control('agent', { eventGapMs: 10 });
  await answered(page);
  await page.waitForTimeout(500);
  expect((await place(page)).top).toBe(top);
  await page.tap('[aria-label=回到底部]');
  await expect.poll(async () => (await place(page)).toEnd).toBeLessThan(5);
});

it('keeps the last lines in view above the keyboard, and any other lines where they are', async () => {
  const page = await openConversation();
  // The list has to be at its end before the screen shrinks. The loss of 344 pixels, from 844 to
  // 500, would otherwise leave that much of the end hidden if scrollTop stayed as it was.
  await expect.poll(async () => (await place(page)).toEnd).toBeLessThan(5);
  await page.setViewportSize({ width: 390, height: 500 });
  await expect.poll(async () => (await place(page)).toEnd).toBeLessThan(5);
  await page.setViewportSize({ width: 390, height: 844 });
  await list(page).hover();
  await page.mouse.wheel(0, -600);
  await page.waitForTimeout(300);
  const { top } = await place(page);
  // The same loss of height, but now with the reader further up: here scrollTop itself must not
  // change.
  await page.setViewportSize({ width: 390, height: 500 });
  await page.waitForTimeout(300);
  expect((await place(page)).top).toBe(top);
});

it('shows the round that is to be shared, and comes back to where the reader was', async () => {
  await control('agent', { eventGapMs: 0 });
  const contextId = await storeConversation(await open(), Array<string>(6).fill('茅台现在怎么样'));
  const page = await open({ route: `/zoltGPT/true?contextId=${contextId}` });
  const rounds = page.locator('.chat-list-round');
  await expect.poll(() => rounds.count()).toBe(6);
  await list(page).hover();
  await page.mouse.wheel(0, -2000);
  await page.waitForTimeout(500);
  /** The reader's round, and how far he is in it. */
  const reading = () =>
    list(page).evaluate((container) => {
      const edge = container.getBoundingClientRect().top;
      const bounds = [...container.querySelectorAll('.chat-list-round')].map((one) =>
        one.getBoundingClientRect(),
      );
      // Finds the first round that reaches below the upper edge of the list. With the edge at 60,
      // a round ending at 40 is passed over, and the next one, which begins at 40, gives its index
      // and 20 pixels.
      const at = bounds.findIndex(({ bottom }) => bottom > edge);
      return [at, Math.round(edge - bounds[at].top)];
    });
  const before = await reading();
  // The steps of all answers open for the choice and fold afterwards, which takes a slow phone long.
  await page.addStyleTag({ content: '* { transition-duration: 700ms !important; }' });
  // The event is dispatched because a real click would first scroll the button into view and so
  // change the place that is to be restored.
  await rounds.nth(before[0]).locator('[name=share]').dispatchEvent('click');
  await page.waitForSelector('text=已选择 1 轮对话');
  // Leads far away from the chosen round, so that coming back can't succeed by standing still.
  for (let way = 0; way < 8; way += 1) {
    await page.mouse.wheel(0, -800);
    await page.waitForTimeout(100);
  }
  await page.tap('text=取消');
  // Longer than the 700 ms of the transitions, so that the folding is over when the place is read.
  await page.waitForTimeout(1000);
  expect(await reading()).toEqual(before);
});

it('says what could not be loaded, and loads it on the next try', async () => {
  const page = await open();
  // Scripts that the page loads by itself must be there before requests are cut off; what fails
  // then is what the tap asks for.
  await page.waitForLoadState('networkidle');
  await page.route('**/static/js/async/**', (request) => request.abort());
  await page.tap('[aria-label=历史对话]');
  await page.waitForSelector('text=加载失败，请重试');
  await page.unroute('**/static/js/async/**');
  // The same tap has to request the script again. If the failure were remembered, the message
  // would simply come back.
  await page.tap('[aria-label=历史对话]');
  await page.waitForSelector('text=最近对话');
});

it('puts earlier rounds before the reader, who stays at the end, and draws those that he comes near', async () => {
  await control('agent', { eventGapMs: 0 });
  const before = await open();
  const contextId = await storeConversation(before, Array<string>(12).fill('茅台现在怎么样'));
  const page = await open({
    route: `/zoltGPT/true?contextId=${contextId}`,
    // What draws the answers arrives late.
    prepare: (opened) =>
      opened.route('**/static/js/async/**', async (route) => {
        await new Promise((resolve) => setTimeout(resolve, 300));
        await route.continue();
      }),
  });
  const rounds = page.locator('.chat-list-round');
  // Yields a falsy value until the last round has its share button, then the number of rounds at
  // that moment. The 2 expected below means that the last answer was complete while ten of the
  // twelve rounds were still to come.
  const beforeLastAnswer = await page.waitForFunction(() => {
    const shown = [...document.querySelectorAll('.chat-list-round')];
    return shown.at(-1)?.querySelector('[name=share]') && shown.length;
  });
  expect(await beforeLastAnswer.jsonValue()).toBe(2);
  await expect.poll(() => rounds.count()).toBe(12);
  await page.locator('.chat-list-round').last().locator('.orvex-option-chart canvas').waitFor();
  await expect.poll(async () => (await place(page)).toEnd).toBeLessThan(5);

  // With contentVisibilityAuto the check is false for content that the browser skips under
  // content-visibility: auto, although the element exists. The round must still take up its
  // height, or the scrollbar would jump as rounds are drawn.
  const isFirstDrawn = () =>
    rounds
      .first()
      .locator('.chat-list-item-question')
      .evaluate((question) => question.checkVisibility({ contentVisibilityAuto: true }));
  expect(await isFirstDrawn()).toBe(false);
  expect((await rounds.first().boundingBox())!.height).toBeGreaterThan(500);
  await list(page).hover();
  await page.mouse.wheel(0, -100_000);
  await expect.poll(isFirstDrawn).toBe(true);
});

it('keeps few elements of a very long conversation, and every round where it was', async () => {
  await control('agent', { eventGapMs: 0 });
  // Each question has its own number, so that the text found on the screen tells which round it
  // is.
  const questions = Array.from({ length: 24 }, (_, position) => `长文示例 ${position + 1}`);
  const contextId = await storeConversation(await open(), questions);
  const page = await open({ route: `/zoltGPT/true?contextId=${contextId}` });
  // What somebody has touched may hold more than the answer.
  const touched = page.locator('.chat-list-round', { hasText: '长文示例 23' });
  await touched.locator('.chat-list-item-question').dispatchEvent('click');
  const emptied = page.locator('.chat-list-round[data-empty]');
  await expect.poll(() => emptied.count(), { timeout: 60_000 }).toBeGreaterThan(0);

  await list(page).hover();
  /** The round at which a long way up or down ends; earlier ones may still be put in front of it. */
  const roundAfter = async (way: number) => {
    await page.mouse.wheel(0, way);
    return list(page).evaluate((container) => {
      const { left, top } = container.getBoundingClientRect();
      const round = document.elementFromPoint(left + 150, top + 150)?.closest('.chat-list-round');
      return round?.querySelector('.chat-list-item-question')?.textContent;
    });
  };
  for (const [way, question] of [
    [-10_000_000, '长文示例 1'],
    [10_000_000, '长文示例 24'],
    [-10_000_000, '长文示例 1'],
  ] as const)
    await expect.poll(() => roundAfter(way)).toBe(question);
  // The touched round is found by its text, so a count of 1 also shows that it has kept its
  // content while more than ten others were emptied.
  expect([await touched.count(), (await emptied.count()) > 10]).toEqual([1, true]);
});

it('leaves the reader his way, up and back to the end, while earlier rounds arrive', async () => {
  await control('agent', { eventGapMs: 0 });
  const page = await open();
  const contextId = await storeConversation(page, Array<string>(40).fill('今天大盘怎么样'));
  const devtools = await page.context().newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: 6 });
  await page.evaluate(async (id) => {
    // Changing the hash doesn't load a new document, so this script goes on running and can watch
    // the rounds arrive.
    location.hash = `#/zoltGPT/true?contextId=${id}`;
    const nextFrame = () => new Promise(requestAnimationFrame);
    while (!document.querySelector('.chat-list-round')) await nextFrame();
    const container = document.querySelector('.chat-list-container')!;
    const jumps: number[] = [];
    Object.assign(window, { jumps });
    let last = 0;
    const look = () => {
      const toEnd = container.scrollHeight - container.scrollTop - container.clientHeight;
      // The finger leads away from the end, so this distance may grow but not shrink. A fall from
      // 900 to 700 between two frames is recorded as 200; up to 5 pixels are let pass.
      if (toEnd < last - 5) jumps.push(last - toEnd);
      last = toEnd;
      requestAnimationFrame(look);
    };
    // Until then the list follows its end, a frame after that has moved.
    container.addEventListener('touchstart', look, { once: true, passive: true });
  }, contextId);
  const touch = await fingerOn(page);
  // Each swipe goes down by 550 pixels, which pulls earlier rounds into view. Five of them allow
  // for the 2000 pixels expected below.
  for (let swipe = 0; swipe < 5; swipe += 1) {
    await touch('touchStart', 150);
    for (const y of [260, 370, 480, 590, 700]) await touch('touchMove', y);
    await touch('touchEnd');
    await page.waitForTimeout(500);
  }
  expect((await place(page)).toEnd).toBeGreaterThan(2000);
  expect(await page.evaluate(() => (window as unknown as { jumps: number[] }).jumps)).toEqual([]);
  // A tap on a list in motion only stops it.
  await expect
    .poll(async () => {
      const { toEnd } = await place(page);
      await page.waitForTimeout(100);
      return (await place(page)).toEnd - toEnd;
    })
    .toBe(0);
  // The way back gets longer with each round that arrives.
  await page.tap('[aria-label=回到底部]');
  await expect.poll(async () => (await place(page)).toEnd).toBeLessThan(5);
});
