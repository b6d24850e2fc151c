/*
 * Breaks the line between page and agent in several ways while an answer is being written, and
 * checks that the reader still gets the answer complete. The measure is the agent's own copy,
 * fetched again with tasks/get and compared with the words on the page. The order of calls in the
 * log shows whether the page took the running answer up again or sent the question anew.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const QUESTION = '贵州茅台怎么样？';

interface AgentCall {
  method: string;
  params: { message?: { taskId: string; contextId: string } };
}

/**
 * The ending keeps out neighbours such as /api/a2a-data/tasks, whose address begins the same way.
 */
const agentCalls = async () => (await requests('/api/a2a')).filter(({ path }) => path.endsWith('/a2a'));
const methods = async () => (await agentCalls()).map(({ body }) => (body as AgentCall).method);

/** The texts of the answer as the agent keeps it. */
async function keptTexts(page: Page): Promise<string[]> {
  // The line may have gone before the question got out: then its task was asked for first.
  const { body, headers } = (await agentCalls()).find(
    (call) => (call.body as AgentCall).method === 'message/stream',
  )!;
  const { taskId: id, contextId } = (body as AgentCall).params.message!;
  const request = { jsonrpc: '2.0', id: 'kept', method: 'tasks/get', params: { id, contextId } };
  // This goes out beside the page's own scripts, so it has to bring the session header that the
  // page had used.
  const reply = await page.request.post(new URL('/api/a2a', page.url()).href, {
    headers: { zoltsessionid: headers.zoltsessionid },
    data: request,
  });
  const { result } = await reply.json();
  const tree = result.artifacts.find(({ name }: { name: string }) => name === 'UIState').parts[0].data.__ui__;
  // A text may be one string or a list of pieces; wrapping and flattening turns both into one
  // string.
  return tree.children
    .filter(({ componentName }: { componentName: string }) => componentName === 'A2A.Markdown')
    .map(({ properties }: { properties: { text: string | string[] } }) => [properties.text].flat().join(''));
}

/** Plain words out of a text: what any way of drawing it shows. */
const wordsOf = (text: string) => text.match(/[\u4e00-\u9fff]{6,}/g) ?? [];
/**
 * Splitting gives one piece more than there are hits: 'abab' split at 'ab' gives three pieces, so
 * 2.
 */
const count = (text: string, part: string) => text.split(part).length - 1;

async function expectWholeAnswer(page: Page): Promise<void> {
  const kept = (await keptTexts(page)).join('\n');
  const shown = (await page.locator('.chat-list-item-answer').last().textContent()) ?? '';
  const words = wordsOf(kept);
  // Without a minimum, an empty answer would pass the loop below unchecked.
  expect(words.length).toBeGreaterThan(5);
  // Equal counts catch lost words as well as words drawn twice after a second subscription. The
  // word stands in the pair so that a failure names it.
  for (const word of words) expect([word, count(shown, word)]).toEqual([word, count(kept, word)]);
}

it.each([
  ['breaks', { cutAfterEvents: 12 }],
  ['ends cleanly', { closeAfterEvents: 12 }],
  ['falls silent', { silentAfterEvents: 12 }],
])('brings the whole answer to a question asked once when the line %s', async (_how, trouble) => {
  // The trouble strikes one time, so the resubscription that follows gets through.
  await control('agent', { ...trouble, times: 1, eventGapMs: 8 });
  // The page's clock must be replaced before its scripts set their timers, or fastForward would
  // not reach them.
  const page = await open({ prepare: (opened) => opened.clock.install() });
  await ask(page, QUESTION);
  if ('silentAfterEvents' in trouble) {
    // Twelve events at 8 ms take about 100 ms, so the silence has begun by now. Then the page's
    // clock jumps half a minute instead of the test waiting for it.
    await page.waitForTimeout(1500);
    await page.clock.fastForward(30_000);
  }
  await answered(page);
  await expectWholeAnswer(page);
  expect((await methods()).slice(0, 2)).toEqual(['message/stream', 'tasks/resubscribe']);
  // Further resubscriptions are allowed, a second sending of the question is not.
  expect((await methods()).filter((method) => method === 'message/stream')).toHaveLength(1);
});

it('says that the phone is offline, and goes on when it is back', async () => {
  // The gap stretches the answer, so the line drops while it is still being written.
  await control('agent', { eventGapMs: 20 });
  const page = await open();
  await ask(page, QUESTION);
  await page.waitForSelector('.item-answer-info');
  await page.context().setOffline(true);
  await page.waitForSelector('text=网络已断开');
  await page.context().setOffline(false);
  await answered(page);
  expect(await page.locator('.chat-connection-notice').count()).toBe(0);
  await expectWholeAnswer(page);
});

it('stops once however often the user presses', async () => {
  await control('agent', { eventGapMs: 60, preparing: 2 });
  const page = await open();
  await ask(page, QUESTION);
  // The stop must come after the agent has the question, otherwise there would be no running task
  // to cancel.
  await expect.poll(methods).toContain('message/stream');
  await page.evaluate(() => [1, 2, 3].forEach(() => window.orvexChatAbort?.onAbort()));
  await answered(page);
  expect((await methods()).filter((method) => method === 'tasks/cancel')).toHaveLength(3);
});
