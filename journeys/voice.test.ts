import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open } = useWorld();

/** A finger on the screen; each of its places is the middle of an element. */
async function fingerOf(page: Page) {
  const session = await page.context().newCDPSession(page);
  const touch = async (type: 'touchStart' | 'touchMove' | 'touchEnd', selector?: string) => {
    const box = selector && (await page.locator(selector).boundingBox());
    const touchPoints = box ? [{ x: box.x + box.width / 2, y: box.y + box.height / 2 }] : [];
    await session.send('Input.dispatchTouchEvent', { type, touchPoints });
  };
  return {
    press: () => touch('touchStart', '.touch-voice-button-z1'),
    moveTo: (selector: string) => touch('touchMove', selector),
    lift: () => touch('touchEnd'),
  };
}

const TO_TEXT = '.pop-voice2text-select-item-keyboard';
const toHost = (page: Page, name: string) =>
  page.evaluate(
    (member) =>
      window.__localHost.calls.filter((call) => call.member === member).map(({ args }) => String(args)),
    name,
  );

async function openVoice() {
  const page = await open({ query: 'speech=1' });
  await page.waitForSelector('#zolt-orvex-textarea');
  await drawOwnScreen(page, './voiceScreen.tsx');
  return { page, finger: await fingerOf(page) };
}

it('takes a short hold for a slip, and sends what a longer one says', async () => {
  const { page, finger } = await openVoice();
  await finger.press();
  await page.waitForTimeout(300);
  await finger.lift();
  await page.getByText('说话时间太短').waitFor();
  expect(await page.locator('.pop-voice2text').count()).toBe(0);

  await finger.press();
  await page.waitForTimeout(600);
  await finger.lift();
  await page.locator('output', { hasText: '贵州茅台最近怎么样' }).waitFor();
  expect(await toHost(page, 'showMask')).toEqual(['voice', '0', 'voice', '0']);
});

it('leaves the words in the text box when the finger is lifted over its zone', async () => {
  const { page, finger } = await openVoice();
  await finger.press();
  await page.waitForTimeout(600);
  await finger.moveTo(TO_TEXT);
  await page.locator(`${TO_TEXT}.is-selected`).waitFor();
  await finger.lift();
  await expect.poll(() => page.locator('textarea').last().inputValue()).toBe('贵州茅台最近怎么样');
  expect(await page.locator('output').innerText()).toBe('');
  expect(await toHost(page, 'showMask')).toEqual(['voice', 'voice:selected', 'voice', '0']);
});

it('puts a question that was refused into the text box', async () => {
  const { page, finger } = await openVoice();
  await page.getByLabel('refuse').check();
  await finger.press();
  await page.waitForTimeout(600);
  await finger.lift();
  await expect.poll(() => page.locator('textarea').last().inputValue()).toBe('贵州茅台最近怎么样');
});
