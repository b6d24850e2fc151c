/*
 * Checks how charts inside an answer are fetched, drawn and touched. Most of it works by watching
 * the network: the log of the services, or routes that refuse, rewrite or answer requests in the
 * page's place. The last test sends raw touch events and compares the pixels of the canvas and the
 * scroll position before and after. Routes for the foreign host are set before the page opens, so
 * they are in place when the question goes out.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';

const { open, requests } = useWorld();

/** The gallery's last two charts are one file, shown twice. */
async function drawFigures(page: Page): Promise<void> {
  await ask(page, '图表示例');
  await answered(page);
  await page.locator('.RemoteImage').last().scrollIntoViewIfNeeded();
  // The second trace exists once two drawings have got that far; the exact count of two is checked
  // next.
  await page.locator('.orvex-plot-wrapper .main-svg .trace').nth(1).waitFor();
  await page.waitForFunction(() => document.querySelectorAll('.orvex-plot-wrapper .bars').length === 2);
}

it('asks once for a chart that stands twice in an answer', async () => {
  const page = await open();
  await drawFigures(page);
  // Taking the rest of the list apart from the first call shows that both charts shared one
  // request.
  const [request, ...more] = await requests('/trellin/*/data_visualization_1.json');
  expect(more).toEqual([]);
  expect(request.headers.zoltsessionid).toMatch(/^local-/);

  await page.getByRole('button', { name: '全屏查看' }).last().tap();
  // Waits for the toolbar of the enlarged chart, so that the tap near the upper edge meets a
  // finished window.
  await page.locator('.orvex-plot-modal .modebar-btn').nth(3).waitFor();
  await page.touchscreen.tap(195, 20);
  await page.locator('.orvex-plot-modal').waitFor({ state: 'detached' });
});

it('asks no more for the code of a chart that didn’t come while the answer grows, but does by a tap', async () => {
  const page = await open();
  await ask(page, '图表示例');
  const asked = new Map<string, number>();
  // Set after the page has loaded and the question is out, so the code of the application itself
  // is not refused.
  await page.route('**/static/**', (route, request) => {
    asked.set(request.url(), (asked.get(request.url()) ?? 0) + 1);
    return route.abort();
  });
  await answered(page);
  // Counted by address, because several charts may need different files: the most requested one
  // must stay below four, however often the growing answer is drawn again.
  expect(Math.max(...asked.values())).toBeLessThan(4);
  // The files must be reachable again before the tap, which then has to bring the chart.
  await page.unrouteAll();
  await page.locator('.load-state__line').first().tap();
  await page.locator('.orvex-option-chart canvas').first().waitFor();
});

it('tells a foreign host nothing about the session', async () => {
  const seen: Record<string, string>[] = [];
  const page = await open({
    prepare: async (opened) => {
      await opened.route('**/api/a2a', async (route) => {
        const response = await route.fetch();
        const foreign = 'https://charts.test/data_visualization_1.png';
        // The pattern doesn't cross a bracket, so a match stays within one link target. Both
        // charts end up at the same foreign address.
        const body = (await response.text()).replace(/project\/[^()]*?data_visualization_1\.png/g, foreign);
        await route.fulfill({ response, body });
      });
      await opened.route('https://charts.test/**', (route) => {
        seen.push(route.request().headers());
        const figure = { data: [{ type: 'bar', x: ['a'], y: [1] }], layout: {} };
        // The browser lets a page read a reply from another origin only if the reply permits it.
        return route.fulfill({ json: figure, headers: { 'access-control-allow-origin': '*' } });
      });
    },
  });
  await drawFigures(page);
  // One call must have arrived, or the check of the header names below would have nothing to look
  // at.
  expect(seen).toHaveLength(1);
  expect(Object.keys(seen[0]).filter((name) => /session|cookie|secret/i.test(name))).toEqual([]);
});

it('lets a finger read a chart sideways, and scroll the list over it', async () => {
  const page = await open();
  await ask(page, '贵州茅台怎么样？');
  await answered(page);
  const chart = page.locator('.orvex-option-chart').last();
  await chart.locator('canvas').waitFor();
  await chart.scrollIntoViewIfNeeded();
  // Playwright's touchscreen can tap but not drag, so the touches go through the DevTools protocol
  // of the browser.
  const devtools = await page.context().newCDPSession(page);
  const drag = async (byX: number, byY: number) => {
    // Measured for each drag, because the first one moves the chart together with the list.
    const { x, y, width, height } = (await chart.boundingBox())!;
    // The part runs from 0 to 1: with byX 80 the finger starts a third into the chart and passes
    // 20, 40 and 60 on its way to 80.
    const at = (part: number) => [{ x: x + width / 3 + byX * part, y: y + height / 2 + byY * part }];
    await devtools.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) });
    for (const part of [0.25, 0.5, 0.75, 1])
      await devtools.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(part) });
    // A finger that rests before it leaves doesn't throw the list.
    await page.waitForTimeout(300);
    await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  };
  const scrolled = () => page.locator('.chat-list-container').evaluate(({ scrollTop }) => scrollTop);
  // Equal strings mean an unchanged drawing.
  const drawing = () =>
    chart.locator('canvas').evaluate((canvas) => (canvas as HTMLCanvasElement).toDataURL());
  const before = await scrolled();
  const plain = await drawing();

  await drag(0, 150);
  // Pulling down by 150 must move the list by more than 50; the slack leaves room for the distance
  // a browser takes to recognise a scroll.
  await expect.poll(scrolled).toBeLessThan(before - 50);
  expect(await drawing()).toBe(plain);

  const there = await scrolled();
  await drag(80, 0);
  // The sideways drag has to change the drawing, while the list stays exactly where it was.
  await expect.poll(drawing).not.toBe(plain);
  expect(await scrolled()).toBe(there);
});
