/*
 * Checks that answers can be heard: read on a tap, stopped on a second one, and read unasked once
 * automatic reading is on. The tests follow the speaking button's class on the page and the texts
 * that reached /mdadapter/, which are compared at the end in the order in which they were sent.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

/** The page as a build with ANSWER_SPEECH_ENABLED=1 writes it: that is all in which they differ. */
const withSpeech = (page: Page) =>
  page.addInitScript(() => {
    // The script runs before the document has a head, so the tag waits for the first change that
    // brings one.
    const watcher = new MutationObserver(() => {
      if (!document.head) return;
      watcher.disconnect();
      document.head.insertAdjacentHTML('beforeend', '<meta name="orvex-answer-speech" content="1">');
    });
    watcher.observe(document, { childList: true, subtree: true });
  });

it('reads an answer aloud, stops, and reads the next ones by itself when asked to', async () => {
  const page = await open({ prepare: withSpeech });
  await ask(page, '茅台现在怎么样');
  await answered(page);
  await page.getByLabel('朗读本条回答').tap();
  const speaking = page.locator('.answer-speech-button.is-speaking');
  await speaking.waitFor();
  await page.getByLabel('停止朗读本条回答').tap();
  await speaking.waitFor({ state: 'detached' });

  await page.getByLabel('自动朗读回答').tap();
  await toast(page, '已开启自动朗读');
  // The last answer is complete: it is read at once, until the next question.
  await speaking.waitFor();
  await ask(page, '宁德时代呢');
  await speaking.waitFor({ state: 'detached' });
  await answered(page);
  await speaking.waitFor();
  // The first text is the answer read on a tap, the third the answer to the new question. The one
  // between them belongs to the reading that began when the switch was turned on, and is skipped.
  const [first, , last] = (await requests('/mdadapter/')).map(({ body }) => Object(body).content as string);
  expect(first).toContain('贵州茅台');
  expect(first).not.toMatch(/[*#|【]/);
  expect(last).toContain('宁德时代');
});

it('says why nothing is heard', async () => {
  await control('faults', [{ match: '/mdadapter/', status: 503 }]);
  const page = await open({ lang: 'en-US', prepare: withSpeech });
  await ask(page, 'How is Moutai doing?');
  await answered(page);
  await page.locator('.answer-speech-button').tap();
  await page.getByText('Speech is not available right now (503)').waitFor();
});
