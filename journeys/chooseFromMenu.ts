import type { FrameLocator, Locator, Page } from 'playwright-core';

/** Holds a finger on a row until its menu is there, and chooses from it. */
export async function chooseFromMenu(
  page: Page,
  row: Locator,
  entry: string,
  drawer: Page | FrameLocator = page,
): Promise<void> {
  // It may still be sliding in.
  await row.tap({ trial: true });
  const { x, y, height } = (await row.boundingBox())!;
  const devtools = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchEnd', touchPoints: { x: number; y: number }[]) =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints });
  const menu = drawer.locator('.session-row-menu');
  await touch('touchStart', [{ x: x + 20, y: y + height / 2 }]);
  await menu.waitFor();
  await touch('touchEnd', []);
  await menu.locator(`text=${entry}`).tap();
}
