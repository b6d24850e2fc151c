import type { Browser, Page } from 'playwright-core';

/** A cheap phone's main thread, as far as slowing one thread down can tell. */
const PHONE = 4;

/** Waits without the driver's own search, which would have the page handle every touch before a list may scroll. */
export async function shows(page: Page, selector: string): Promise<void> {
  while (!(await page.evaluate((one) => !!document.querySelector(one), selector)))
    await page.waitForTimeout(50);
}

/** Opens a page as on a cheap phone, with a profile of its own. */
export async function openPhone(browser: Browser, address: string): Promise<Page> {
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    deviceScaleFactor: 2,
    isMobile: true,
    hasTouch: true,
    serviceWorkers: 'block',
  });
  // The loader of these files names functions by a helper that pages don't have.
  await context.addInitScript('globalThis.__name = (value) => value');
  const page = await context.newPage();
  const devtools = await context.newCDPSession(page);
  await devtools.send('Emulation.setCPUThrottlingRate', { rate: PHONE });
  await page.goto(address);
  return page;
}

/** How long each task over 50 ms took while `act` ran, for which a tap would have waited. */
export async function longTasks(page: Page, act: () => Promise<unknown>): Promise<number[]> {
  await page.evaluate(() => {
    const tasks: number[] = [];
    const observer = new PerformanceObserver((list) =>
      tasks.push(...list.getEntries().map(({ duration }) => duration)),
    );
    observer.observe({ type: 'longtask' });
    Object.assign(window, { endTasks: () => (observer.disconnect(), tasks) });
  });
  await act();
  return page.evaluate(() => (window as unknown as { endTasks: () => number[] }).endTasks());
}

/** A finger that moves through the page, up or down, until it is told to stop. */
export async function scroll(page: Page, directionOf: (swipe: number) => 'up' | 'down' | null) {
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 120, y }] });
  for (let swipe = 0, way = directionOf(0); way; swipe += 1, way = directionOf(swipe)) {
    const [from, to] = way === 'up' ? [160, 700] : [700, 160];
    await touch('touchStart', from);
    for (let step = 1; step <= 20; step += 1) {
      await touch('touchMove', from + ((to - from) * step) / 20);
      await page.waitForTimeout(12);
    }
    await touch('touchEnd');
  }
  await devtools.detach();
}
