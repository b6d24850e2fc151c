import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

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

/** Where the host hears, the chat opens with the voice button. */
async function openVoice() {
  const page = await open({ query: 'speech=1' });
  await page.waitForSelector('.touch-voice-button');
  return { page, finger: await fingerOf(page) };
}

async function speak(page: Page, finger: Awaited<ReturnType<typeof fingerOf>>) {
  await finger.press();
  await page.locator('.pop-voice2text').waitFor();
  await page.waitForTimeout(600);
}

const QUESTION = '贵州茅台最近怎么样';
const words = (page: Page) => page.inputValue('#zolt-orvex-textarea');

it('takes a short hold for a slip, and sends what a longer one says', async () => {
  const { page, finger } = await openVoice();
  await finger.press();
  await finger.lift();
  await toast(page, '说话时间太短');
  expect(await page.locator('.pop-voice2text').count()).toBe(0);

  await speak(page, finger);
  await finger.lift();
  await page.locator('.chat-list-item-question', { hasText: QUESTION }).waitFor();
  expect((await toHost(page, 'showMask')).slice(-4)).toEqual(['voice', '0', 'voice', '0']);
});

it('leaves the words in the text box when the finger is lifted over its zone', async () => {
  const { page, finger } = await openVoice();
  await speak(page, finger);
  await finger.moveTo(TO_TEXT);
  await page.locator(`${TO_TEXT}.is-selected`).waitFor();
  await finger.lift();
  await expect.poll(() => words(page)).toBe(QUESTION);
  expect(await requests('/api/a2a')).toEqual([]);
  expect((await toHost(page, 'showMask')).slice(-4)).toEqual(['voice', 'voice:selected', 'voice', '0']);
});

it('puts a question that was refused into the text box', async () => {
  await control('agent', { points: 0 });
  const { page, finger } = await openVoice();
  await speak(page, finger);
  await finger.lift();
  await page.getByText('积分不足').waitFor();
  await expect.poll(() => words(page)).toBe(QUESTION);
});

it('ends the recording when the user leaves during a hold', async () => {
  const { page, finger } = await openVoice();
  await speak(page, finger);
  await page.evaluate(() => window.onTabVisible?.(false));
  await page.locator('.pop-voice2text').waitFor({ state: 'detached' });
  expect(await toHost(page, 'cancelSpeechRecognition')).toHaveLength(1);

  await page.evaluate(() => window.onTabVisible?.(true));
  await finger.lift();
  await speak(page, finger);
  await page.evaluate(() => void (location.hash = '#/my'));
  await page.locator('.pop-voice2text').waitFor({ state: 'detached' });
  expect(await toHost(page, 'cancelSpeechRecognition')).toHaveLength(2);
});
