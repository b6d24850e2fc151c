// npm run bench:conversation: what a conversation of 300 rounds costs on a cheap phone: until it shows, while a finger
// scrolls through it, and for every key in the message box, beside an empty chat. Compare within one run; the machine is
// never quiet. DIST names the build.
import { chromium, type Page } from 'playwright-core';
import { storeConversation } from '../journeys/conversation';
import { startLocalWorld } from '../local/server';
import { findChromium } from '../tools/chromium.mjs';
import { longTasks, openPhone, scroll, shows } from './phone';

const ROUNDS = Number(process.env.ROUNDS ?? 300);
const QUESTIONS = ['贵州茅台怎么样？', '比较宁德时代和比亚迪', '今天大盘怎么样？', '银行板块近期表现'];
const TYPED = 'how does it compare with its peers';

const { port, close } = await startLocalWorld({ port: 0, dist: process.env.DIST ?? 'dist' });
const chat = `http://localhost:${port}/Zolt.A2A.OrvexChat.App/#/zoltGPT/true`;
const browser = await chromium.launch({ executablePath: findChromium() });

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

const longestTask = async (page: Page, act: () => Promise<unknown>): Promise<string> =>
  `longest task ${Math.round(Math.max(0, ...(await longTasks(page, act))))} ms`;

/** Screen by screen, up and back. */
const scrollThrough = (page: Page) =>
  scroll(page, (swipe) => (swipe < 30 ? 'up' : swipe < 60 ? 'down' : null));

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

const empty = await openPhone(browser, chat);
await shows(empty, '#zolt-orvex-textarea');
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
const page = await openPhone(browser, `${chat}?contextId=${contextId}`);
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
