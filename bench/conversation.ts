// npm run bench:conversation: what a conversation of 300 rounds costs on a cheap phone: until it shows, while a finger
// scrolls through it, and for every key in the message box, beside an empty chat. Compare within one run; the machine is
// never quiet. DIST names the build.
import { chromium, type Page } from 'playwright-core';
import { storeConversation } from '../journeys/conversation';
import { startLocalWorld } from '../local/server';
import { findChromium } from '../tools/chromium.mjs';

const ROUNDS = Number(process.env.ROUNDS ?? 300);
/** A cheap phone's main thread, as far as slowing one thread down can tell. */
const PHONE = 4;
const QUESTIONS = ['贵州茅台怎么样？', '比较宁德时代和比亚迪', '今天大盘怎么样？', '银行板块近期表现'];
const TYPED = 'how does it compare with its peers';

const { port, close } = await startLocalWorld({ port: 0, dist: process.env.DIST ?? 'dist' });
const address = `http://localhost:${port}/Zolt.A2A.OrvexChat.App/`;
const browser = await chromium.launch({ executablePath: findChromium() });

/** Waits without the driver's own search, which would have the page handle every touch before the list may scroll. */
async function shows(page: Page, selector: string): Promise<void> {
  while (!(await page.evaluate((one) => !!document.querySelector(one), selector)))
    await page.waitForTimeout(50);
}

async function openPhone(route = ''): Promise<Page> {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    serviceWorkers: 'block',
  });
  // The loader of this file names functions by a helper that pages don't have.
  await context.addInitScript('globalThis.__name = (value) => value');
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: PHONE });
  await page.goto(`${address}#/zoltGPT/true${route}`);
  await shows(page, '#zolt-orvex-textarea');
  return page;
}

interface FrameReport {
  state: string;
  scroll_state: string;
}

/** Frames that didn't reach the screen in time while the list was scrolling. */
function droppedFrames(trace: Buffer): string {
  const { traceEvents } = JSON.parse(trace.toString()) as {
    traceEvents: { name: string; ph: string; args: Record<string, FrameReport> }[];
  };
  const frames = traceEvents
    .filter(({ name, ph }) => name === 'PipelineReporter' && ph === 'b')
    .map(({ args }) => args.frame_reporter ?? args.chrome_frame_reporter)
    .filter((frame) => frame && frame.scroll_state !== 'SCROLL_NONE' && !/NO_UPDATE/.test(frame.state));
  const dropped = frames.filter(({ state }) => state === 'STATE_DROPPED');
  return `${dropped.length} of ${frames.length} frames dropped`;
}

/** The longest task while `act` ran, for which a tap would have waited. */
async function longestTask(page: Page, act: () => Promise<unknown>): Promise<string> {
  await page.evaluate(() => {
    const tasks = [0];
    new PerformanceObserver((list) =>
      tasks.push(...list.getEntries().map(({ duration }) => duration)),
    ).observe({ type: 'longtask' });
    Object.assign(window, { tasks });
  });
  await act();
  const tasks = await page.evaluate(() => (window as unknown as { tasks: number[] }).tasks);
  return `longest task ${Math.round(Math.max(...tasks))} ms`;
}

/** A finger that moves through the list, screen by screen, up and back. */
async function scrollThrough(page: Page): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 120, y }] });
  for (let swipe = 0; swipe < 60; swipe += 1) {
    const [from, to] = swipe < 30 ? [160, 700] : [700, 160];
    await touch('touchStart', from);
    for (let step = 1; step <= 20; step += 1) {
      await touch('touchMove', from + ((to - from) * step) / 20);
      await page.waitForTimeout(12);
    }
    await touch('touchEnd');
  }
}

/** Median and worst time from a key to the next painted frame. */
async function typingTimes(page: Page): Promise<string> {
  await page.evaluate(() => {
    document.querySelector<HTMLElement>('#zolt-orvex-textarea')?.focus();
    const durations: number[] = [];
    new PerformanceObserver((list) => {
      for (const { name, duration } of list.getEntries()) if (name === 'keydown') durations.push(duration);
    }).observe({ type: 'event', durationThreshold: 16 } as PerformanceObserverInit);
    Object.assign(window, { keyTimes: durations });
  });
  // A phone's keyboard takes as long to come up.
  await page.waitForTimeout(500);
  await page.keyboard.type(TYPED, { delay: 60 });
  await page.waitForTimeout(500);
  const times = await page.evaluate(() => (window as unknown as { keyTimes: number[] }).keyTimes);
  const sorted = [...times].sort((a, b) => a - b);
  return `${sorted[sorted.length >> 1]} ms, worst ${sorted[sorted.length - 1]} ms (${sorted.length} keys over 16 ms)`;
}

const empty = await openPhone();
await fetch(`http://localhost:${port}/local/agent`, {
  method: 'POST',
  headers: { 'content-type': 'application/json' },
  body: JSON.stringify({ eventGapMs: 0 }),
});
const texts = Array.from({ length: ROUNDS }, (_, round) => QUESTIONS[round % QUESTIONS.length]);
const contextId = await storeConversation(empty, texts);
await empty.waitForTimeout(1000);
console.log(`A key in an empty chat: ${await typingTimes(empty)}`);
await empty.close();

const start = Date.now();
const page = await openPhone(`?contextId=${contextId}`);
await shows(page, '.chat-list-item');
console.log(`${ROUNDS} rounds show after ${Date.now() - start} ms`);

/** The rounds before the last ones come bit by bit. */
async function listIsFull(): Promise<void> {
  const count = () => page.evaluate(() => document.querySelectorAll('.chat-list-item').length);
  while ((await count()) < ROUNDS) await page.waitForTimeout(1000);
}
const filling = await longestTask(page, listIsFull);
console.log(`All are there after ${Date.now() - start} ms, ${filling}`);
await page.waitForTimeout(2000);
await browser.startTracing(page, {
  categories: ['cc', 'benchmark', 'disabled-by-default-devtools.timeline.frame'],
});
const longest = await longestTask(page, () => scrollThrough(page));
console.log(`Scrolling: ${droppedFrames(await browser.stopTracing())}, ${longest}`);
console.log(`A key: ${await typingTimes(page)}`);
await browser.close();
await close();
