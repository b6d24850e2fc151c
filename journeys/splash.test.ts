import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';

const { open } = useWorld();

/** An advertiser's page in the phone's container. */
async function openSplash(name: string) {
  const page = await open({ file: `/local/splash/${name}` });
  await page.waitForFunction(() => document.title === 'ready');
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', y?: number) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: y === undefined ? [] : [{ x: 300, y }] });

  /** A finger that goes so many pixels up, then down and so on, before it leaves the page. */
  async function drag(...ways: number[]): Promise<void> {
    let y = 500;
    await touch('touchStart', y);
    for (const way of ways) {
      for (let gone = 0; gone < Math.abs(way); gone += 20) {
        y -= 20 * Math.sign(way);
        await touch('touchMove', y);
        // As long as a screen takes to draw.
        await page.evaluate(
          () => new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done))),
        );
      }
    }
    await touch('touchEnd');
  }
  const told = () =>
    page.evaluate(() =>
      window.__localHost.calls.map(({ args }) => {
        const { action, hidden } = args[0] as { action: string; hidden?: boolean };
        return hidden === undefined ? action : hidden ? 'hide' : 'show';
      }),
    );
  return { page, content: page.frameLocator('iframe'), drag, told };
}

const barIsUp = (page: Page) =>
  expect.poll(() => page.locator('#local-host-title-bar').evaluate((bar) => bar.getBoundingClientRect().top));

it.each(['article', 'box'])('makes room for an outside page while one reads on (%s)', async (name) => {
  const { page, drag, told } = await openSplash(name);
  await drag(80);
  await barIsUp(page).toBe(-44);
  // A busy page may miss a step or two of the finger.
  await drag(80, -100);
  await barIsUp(page).toBe(0);
  expect(await told()).toEqual(['hide', 'show']);
});

it('shows the bar below a dialog, while one writes, and for good once one has pressed a button', async () => {
  const { page, content, drag, told } = await openSplash('form');
  await drag(80);
  await barIsUp(page).toBe(-44);
  const dialog = content.locator('dialog');
  await dialog.evaluate((element: HTMLDialogElement) => element.showModal());
  await barIsUp(page).toBe(0);
  await dialog.evaluate((element: HTMLDialogElement) => element.close());
  await drag(80);
  await barIsUp(page).toBe(-44);
  await content.locator('input').evaluate((field) => field.focus());
  await barIsUp(page).toBe(0);
  await drag(80);
  expect(await told()).toEqual(['hide', 'show', 'hide', 'show']);

  await content.locator('body').evaluate(() => scrollTo(0, 0));
  await content.getByRole('button', { name: '预约' }).tap();
  await expect.poll(told).toEqual(['hide', 'show', 'hide', 'show', 'contextChanged']);
  await drag(200);
  expect(await told()).toHaveLength(5);
});

it('counts a new address as another page only after somebody has touched the first', async () => {
  const { page, content, drag, told } = await openSplash('steps');
  await content.locator('body').evaluate(() => history.pushState(null, '', '#intro'));
  await drag(80);
  await barIsUp(page).toBe(-44);
  await content.locator('#step-2').scrollIntoViewIfNeeded();
  await expect.poll(told).toEqual(['hide', 'show', 'contextChanged']);
  await drag(200);
  expect(await told()).toHaveLength(3);
});
