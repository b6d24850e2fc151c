import type { Page } from 'playwright-core';

/** Types a question into the message box and sends it. */
export async function ask(page: Page, question: string): Promise<void> {
  await page.fill('#zolt-orvex-textarea', question);
  await page.click('button[type=submit]');
  await page.waitForFunction(() => !!window.orvexChatAbort);
}

/** Chooses files for the next question, all in one go. */
export async function attach(page: Page, ...names: string[]): Promise<void> {
  await page.tap('.composer-add-trigger');
  const chooser = page.waitForEvent('filechooser');
  await page.tap('[data-testid=composer-add-document]');
  const files = names.map((name) => ({ name, mimeType: '', buffer: Buffer.from(`This is ${name}.`) }));
  await (await chooser).setFiles(files);
}

/** Types with a keyboard that composes: letters first, which then become the word. */
export async function compose(page: Page, letters: string, word: string): Promise<void> {
  const devtools = await page.context().newCDPSession(page);
  for (let length = 1; length <= letters.length; length += 1)
    await devtools.send('Input.imeSetComposition', {
      text: letters.slice(0, length),
      selectionStart: length,
      selectionEnd: length,
    });
  await devtools.send('Input.insertText', { text: word });
  await devtools.detach();
}

/** As long as an answer runs, the page holds a way to stop it. */
export const answered = (page: Page) =>
  page.waitForFunction(() => !window.orvexChatAbort, undefined, { timeout: 150_000 });

/**
 * Asks past the page, as another phone would have done, and gives the conversation's id. All answers but the last are
 * awaited.
 */
export const storeConversation = (page: Page, questions: string[]): Promise<string> =>
  page.evaluate(async (texts) => {
    const contextId = crypto.randomUUID();
    const session = String(window.zlobject?.shellreq?.('{"operate":"getsessionid"}'));
    const post = (url: string, body: object) =>
      fetch(url, {
        method: 'POST',
        headers: { 'content-type': 'application/json', zoltsessionid: session },
        body: JSON.stringify(body),
      });
    for (const [position, text] of texts.entries()) {
      const taskId = crypto.randomUUID();
      await post('/aggregation/api/a2a-data/tasks', { mappings: [{ contextId, taskId }] });
      const data = { chatMode: '0', index: taskId, questionIndex: position + 1 };
      const parts = [
        { kind: 'text', text },
        { kind: 'data', data },
      ];
      const message = { kind: 'message', role: 'user', messageId: taskId, taskId, contextId, parts };
      const request = { jsonrpc: '2.0', id: taskId, method: 'message/stream', params: { message } };
      const answer = await post('/api/a2a', request);
      if (position < texts.length - 1) await answer.text();
    }
    return contextId;
  }, questions);

/** The same with the digital human of Lin Yue's advisor, who can read it. */
export async function storeAdvisorConversation(page: Page, questions: string[]): Promise<string> {
  const contextId = await storeConversation(page, questions);
  await page.evaluate(
    (binding) => {
      const session = String(window.zlobject?.shellreq?.('{"operate":"getsessionid"}'));
      return fetch('/aggregation/upstream/api/v0/link/context-bindings', {
        method: 'POST',
        headers: { 'content-type': 'application/json', zoltsessionid: session },
        body: JSON.stringify(binding),
      });
    },
    { relationshipId: 71, a2aRecordId: contextId, conversationTitle: questions[0] },
  );
  return contextId;
}

/** Draws the list down, by as much as a finger must. */
export const pullDown = (page: Page) =>
  page.locator('.chat-list-container').evaluate(async (list) => {
    list.scrollTop = 0;
    const touch = (type: string, clientY: number) => {
      const touches = [new Touch({ identifier: 1, target: list, clientX: 100, clientY })];
      list.dispatchEvent(new TouchEvent(type, { touches, bubbles: true }));
    };
    touch('touchstart', 200);
    touch('touchmove', 300);
    list.dispatchEvent(new TouchEvent('touchend', { touches: [], bubbles: true }));
  });
