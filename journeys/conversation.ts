import type { Page } from 'playwright-core';

/** Types a question into the message box and sends it. */
export async function ask(page: Page, question: string): Promise<void> {
  await page.fill('#zolt-orvex-textarea', question);
  await page.click('button[type=submit]');
  await page.waitForFunction(() => !!window.orvexChatAbort);
}

/** As long as an answer runs, the page holds a way to stop it. */
export const answered = (page: Page) =>
  page.waitForFunction(() => !window.orvexChatAbort, undefined, { timeout: 40_000 });
