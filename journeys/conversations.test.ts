import { expect, it } from 'vitest';
import { answered, ask, storeConversation } from './conversation';
import { useWorld } from './harness';

const { open, control } = useWorld();

it.each([
  ['the page’s own drawer', 'android', '.session-drawer__panel'],
  ['the host’s drawer', 'ios', '#local-host-drawer iframe'],
] as const)('goes back to an earlier conversation by %s', async (_name, host, drawer) => {
  await control('agent', { eventGapMs: 1 });
  const page = await open({ host });
  await ask(page, '茅台现在怎么样');
  await answered(page);
  await page.click('[aria-label=打开新对话]');
  await page.waitForSelector('.chat-list-item-question', { state: 'detached' });
  await ask(page, '五粮液呢');
  await answered(page);

  await page.click('[aria-label=历史对话]');
  await page.waitForSelector(drawer);
  const list = host === 'ios' ? page.frameLocator(drawer) : page;
  await list.locator('.session-drawer__row', { hasText: '茅台现在怎么样' }).click();
  await page.waitForSelector(drawer, { state: 'detached' });
  await page.waitForSelector('.chat-list-item-question >> text=茅台现在怎么样');
  expect(await page.locator('.chat-list-item-question').count()).toBe(1);
});

it('opens shared rounds as the beginning of an own conversation', async () => {
  await control('agent', { eventGapMs: 1 });
  const page = await open();
  const contextId = await storeConversation(page, ['贵州茅台怎么样？', '五粮液怎么样？']);
  const shareId = await page.evaluate(async (id) => {
    const session = String(window.zlobject?.shellreq?.('{"operate":"getsessionid"}'));
    const reply = await fetch('/aggregation/api/a2a-data/share/create', {
      method: 'POST',
      headers: { 'content-type': 'application/json', zoltsessionid: session },
      body: JSON.stringify({ contextId: id, title: 'x', taskIds: [] }),
    });
    return ((await reply.json()) as { data: string }).data;
  }, contextId);
  const reader = await open({ route: `/zoltGPT/true?shareID=${shareId}` });
  await reader.waitForSelector('text=五粮液怎么样？');
  await ask(reader, '谢谢');
  await answered(reader);
  expect(await reader.locator('.chat-list-item-question').allTextContents()).toEqual([
    '贵州茅台怎么样？',
    '五粮液怎么样？',
    '谢谢',
  ]);
  expect(await reader.evaluate(() => location.hash)).toBe('#/zoltGPT/true');
});

it('shows the prompt that the host brings while a conversation is being opened', async () => {
  const page = await open();
  const contextId = await storeConversation(page, ['谢谢']);
  await control('faults', [{ match: '/api/a2a-data/tasks', method: 'GET', delayMs: 1000 }]);
  const asked = page.waitForRequest((request) => /a2a-data\/tasks\?/.test(request.url()));
  await page.evaluate((id) => (location.hash = `#/zoltGPT/true?contextId=${id}`), contextId);
  await asked;
  await page.evaluate(() => {
    window.__orvexRemakePayload = { prompt: '换一种写法' };
    window.dispatchEvent(new Event('orvex:remake'));
  });
  await expect.poll(() => page.inputValue('#zolt-orvex-textarea')).toBe('换一种写法');
  expect(await page.evaluate(() => location.hash)).toBe('#/zoltGPT/true');
});

it('finds at each step back and forward what was talked about there, past the conversations of notices', async () => {
  await control('agent', { eventGapMs: 1 });
  const page = await open();
  const noticed = await storeConversation(page, ['五粮液怎么样？']);
  const openNotice = () =>
    page.evaluate((hash) => (location.hash = hash), `#/zoltGPT/true?contextId=${noticed}&from=scheduledPush`);
  const shows = (...questions: string[]) =>
    expect.poll(() => page.locator('.chat-list-item-question').allTextContents()).toEqual(questions);

  await ask(page, '谢谢');
  await answered(page);
  await page.click('[aria-label=打开新对话]');
  await shows();
  await openNotice();
  await shows('五粮液怎么样？');
  await page.goBack();
  await shows();
  await control('agent', { eventGapMs: 60 });
  await ask(page, '茅台现在怎么样');
  await page.waitForSelector('.item-answer-info');
  await openNotice();
  await shows('五粮液怎么样？');
  await page.click('[aria-label=历史对话]');
  await page.locator('.session-drawer__row', { hasText: '谢谢' }).click();
  await shows('谢谢');
  await openNotice();
  await shows('五粮液怎么样？');
  await page.goBack();
  await shows('谢谢');
  await page.goBack();
  await shows('茅台现在怎么样');
  await answered(page);
  await page.goForward();
  await shows('谢谢');
  await page.goBack();
  await shows('茅台现在怎么样');
  await ask(page, '那市盈率呢');
  await shows('茅台现在怎么样', '那市盈率呢');
});
