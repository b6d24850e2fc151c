import { expect, it } from 'vitest';
import { answered, ask, storeAdvisorConversation, storeConversation } from './conversation';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const PERSON = 'digitalHuman=71&digitalHumanId=5001';

it('asks an advisor’s digital human, files the conversation under him and finds it there again', async () => {
  await control('agent', { eventGapMs: 2 });
  const page = await open({ route: `/zoltGPT/true?${PERSON}` });
  await page.waitForSelector('text=您好，我是陈昊的数字分身');
  await ask(page, '我该怎么配置？');
  await answered(page);
  const [binding] = await requests('/aggregation/upstream/api/v0/link/context-bindings');
  const { a2aRecordId } = binding.body as { a2aRecordId: string };

  await page.evaluate((id) => (location.hash = `#/zoltGPT/true?contextId=${id}`), a2aRecordId);
  await page.waitForFunction((person) => location.hash === `#/zoltGPT/true?${person}`, PERSON);
  await page.waitForSelector('text=我该怎么配置？');
  await page.waitForSelector('text=收到。');
  const asked = (await requests()).filter(({ path }) => path.endsWith('/api/a2a'));
  expect(asked.map(({ query }) => query.businessCode)).toEqual(['4438', '4438']);
});

it('answers for an advisor who no longer does', async () => {
  await control('link', { consulting: false });
  const page = await open({ route: `/zoltGPT/true?${PERSON}` });
  await page.waitForSelector('text=您好，我是陈昊的数字分身');
  await page.fill('#zolt-orvex-textarea', '在吗？');
  await page.click('button[type=submit]');
  await page.waitForSelector('text=如需帮助，欢迎直接联系陈昊');
  expect((await requests()).filter(({ path }) => path.endsWith('/api/a2a'))).toEqual([]);

  // The first question that he does answer files the conversation.
  await control('link', { consulting: true });
  await ask(page, '我该怎么配置？');
  await answered(page);
  expect(await requests('/aggregation/upstream/api/v0/link/context-bindings')).toHaveLength(1);
});

it('finds the digital human also when the session ends on the way', async () => {
  const page = await open();
  await page.waitForSelector('#zolt-orvex-textarea');
  await control('expire');
  await page.evaluate((person) => (location.hash = `#/zoltGPT/true?${person}`), PERSON);
  await page.waitForSelector('text=您好，我是陈昊的数字分身');
});

it('looks for the digital human again, at once by itself and then when asked to', async () => {
  const match = '/aggregation/upstream/api/v0/link/status';
  await control('faults', [{ match, status: 503, times: 1 }]);
  const page = await open({ route: `/zoltGPT/true?${PERSON}` });
  await page.waitForSelector('text=您好，我是陈昊的数字分身');
  await control('faults', [{ match, status: 503 }]);
  const other = await open({ route: `/zoltGPT/true?${PERSON}` });
  const retry = other.getByRole('button', { name: '重试' });
  await retry.waitFor();
  await control('faults', []);
  await retry.tap();
  await other.waitForSelector('text=您好，我是陈昊的数字分身');
});

it('opens an earlier conversation also while nobody says whose it is', async () => {
  const page = await open();
  const contextId = await storeConversation(page, ['你好', '谢谢']);
  await control('faults', [{ match: '/aggregation/upstream/api/v0/link', delayMs: 120_000 }]);
  const other = await open({ route: `/zoltGPT/true?contextId=${contextId}` });
  await other.waitForSelector('.chat-list-item >> text=谢谢');
});

it('lets an advisor read a client’s conversation, and nothing else', async () => {
  await control('agent', { eventGapMs: 2 });
  const page = await open();
  const contextId = await storeAdvisorConversation(page, ['贵州茅台怎么样？', '谢谢']);
  await control('user', { id: 'chen.hao' });
  const route = `/zoltGPT/true?from=linkClient&contextId=${contextId}&clientName=林悦&creativeShareId=12`;
  const other = await open({ route });
  await other.waitForSelector('text=四季度资产配置手册');
  await other.waitForSelector('text=贵州茅台怎么样？');
  await other.waitForSelector('.route-app-header-title >> text=林悦');
  expect(await other.locator('#zolt-orvex-textarea').count()).toBe(0);
});
