/*
 * Checks the box in which questions are written, from typing and attaching files to sending. The
 * tests work on the page as a user would and read the result from the box, the list of questions
 * or the request to the agent. Failures and delays are produced by intercepting requests or
 * through control, and are set up before the action that meets them.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { attach, compose } from './conversation';
import { toast, useWorld } from './harness';

const { open, control } = useWorld();

const BOX = '#zolt-orvex-textarea';
const SEND = '.composer-send-action';

interface Question {
  params: { message: { parts: { data?: { fileIds?: object[] } }[] } };
}

/**
 * Also used while the box is a contenteditable element, which therefore has to offer a value as a
 * textarea does.
 */
const text = (page: Page) => page.locator(BOX).evaluate((field) => (field as HTMLTextAreaElement).value);

it('sends files with their question and lets them go when the answer begins', async () => {
  const page = await open({ host: 'none' });
  const files = page.locator('.orvex-composer-shell .doc-item');
  await attach(page, 'a.pdf', 'b.docx');
  await files.getByText('正在解析...').waitFor();
  expect(await files.last().innerText()).toContain('正在上传 0%');
  await page.fill(BOX, '比较这两个文件');
  // Sending stays blocked until the files have been read, although there is already a question.
  expect(await page.isDisabled(SEND)).toBe(true);
  await files.getByText('DOCX · ').waitFor();
  // Two files are attached, so four more would make six. None of the four is taken, not even the
  // three that would fit.
  await attach(page, 'c', 'd', 'e', 'f');
  await toast(page, '最多上传五个文件');
  expect(await files.count()).toBe(2);

  // The agent takes its time before the first event.
  await page.route('**/api/a2a', async (route) => {
    await page.waitForTimeout(1000);
    await route.continue();
  });
  // Waiting begins before the tap, or a quick request could be missed.
  const sent = page.waitForRequest('**/api/a2a');
  await page.tap(SEND);
  const { params } = (await sent).postDataJSON() as Question;
  expect(params.message.parts.flatMap(({ data }) => data?.fileIds ?? [])).toMatchObject([
    { fileSrc: '1', fileName: 'a.pdf' },
    { fileSrc: '1', fileName: 'b.docx' },
  ]);
  // The delayed request leaves time to see that the files stay until the agent responds. The last
  // check shows that they go while the answer is still running, not at its end.
  expect(await files.count()).toBe(2);
  await files.first().waitFor({ state: 'detached' });
  expect(await page.evaluate(() => !!window.orvexChatAbort)).toBe(true);
});

it('refuses the 10,000th character and leaves the caret where it was', async () => {
  const page = await open();
  await page.fill(BOX, 'x'.repeat(9_999));
  await page.evaluate(
    (box) => document.querySelector<HTMLTextAreaElement>(box)!.setSelectionRange(5, 5),
    BOX,
  );
  await page.keyboard.type('y');
  await toast(page, '最多可输入10000个字符');
  await page.keyboard.press('Backspace');
  await page.keyboard.type('y');
  // The refused y leaves the caret at 5. Backspace then removes the fifth x, and the next y lands
  // at index 4, behind four x.
  expect((await text(page)).slice(0, 6)).toBe('xxxxyx');
});

it.each([
  ['plain text', ''],
  ['a chip', '{股票：贵州茅台|600519.SH}'],
])('lets an input method finish its word where only that has room, behind %s', async (_name, chip) => {
  const page = await open();
  // The chip counts with its full written form of 19 characters, so both cases start at 9,998 and
  // have room for one more. 中国 would make 10,000 and is refused; 中 makes 9,999 and stays.
  const before = chip + 'x'.repeat(9_998 - chip.length);
  await page.fill(BOX, before);
  if (chip) await page.waitForSelector(`${BOX}[contenteditable]`);
  await page.tap(BOX);
  await page.keyboard.press('Control+End');
  await compose(page, 'zhong guo', '中国');
  await toast(page, '最多可输入10000个字符');
  const end = async () => (await text(page)).slice(9_990);
  expect(await end()).toBe('xxxxxxxx');
  await compose(page, 'zhong', '中');
  expect(await end()).toBe('xxxxxxxx中');
});

it('sends with the first tap while the keyboard lies over the page', async () => {
  // A keyboard that makes the page no shorter, but covers its lower part.
  const keyboard = `{
    let covered = 0;
    Object.defineProperty(visualViewport, 'height', { get: () => innerHeight - covered });
    const measure = () => {
      covered = document.activeElement.matches('textarea') ? 336 : 0;
      visualViewport.dispatchEvent(new Event('resize'));
    };
    addEventListener('focusin', measure);
    addEventListener('focusout', () => setTimeout(measure));
  }`;
  const page = await open({ prepare: (one) => one.addInitScript(keyboard) });
  await page.tap(BOX);
  await page.keyboard.type('茅台怎么看');
  const { x, y, width, height } = (await page.locator(SEND).boundingBox())!;
  expect(y).toBeLessThan(844 - 336);
  // Taps the measured point directly. A tap through the locator would wait and look for the button
  // again, hiding that it had moved away under the finger.
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await page.locator('.chat-list-item-question', { hasText: '茅台怎么看' }).waitFor();
});

it('gives a question back that could not be paid', async () => {
  await control('agent', { points: 0 });
  const page = await open();
  await page.fill(BOX, '茅台怎么看');
  await page.tap(SEND);
  await page.getByText('积分不足').waitFor();
  expect(await text(page)).toBe('茅台怎么看');
  expect(await page.locator('.chat-list-item-question').count()).toBe(0);
});

it('offers the whole page for a long question', async () => {
  const page = await open({ lang: 'en-US' });
  await page.tap(BOX);
  const lines = [
    'Compare both companies,',
    'their margins,',
    'their cash,',
    'their debt',
    'and their price.',
  ];
  await page.fill(BOX, lines.join('\n'));
  await page.getByLabel('Fullscreen input').tap();
  // Without this wait the typed words could still go to the small box.
  await page.waitForFunction(() => !!document.activeElement?.matches('[role=dialog] textarea'));
  await page.keyboard.type(' Briefly.');
  await page.getByLabel('Exit fullscreen').tap();
  expect(await text(page)).toBe(`${lines.join('\n')} Briefly.`);
  expect(await page.locator('[role=dialog]').count()).toBe(0);
});

it('takes questions when what stands around the box fails to load, and tries that again', async () => {
  const files = '**/composer.*.js';
  const page = await open({ prepare: (one) => one.route(files, (route) => route.abort()) });
  await page.getByText('点击重试').first().waitFor();
  await page.fill(BOX, '茅台怎么看');
  // The question can be sent although the scripts matching the pattern are blocked, and it
  // survives their later loading.
  expect(await page.isEnabled(SEND)).toBe(true);
  await page.unroute(files);
  await page.getByText('点击重试').first().tap();
  await page.getByText('深度研究').waitFor();
  expect(await text(page)).toBe('茅台怎么看');
});
