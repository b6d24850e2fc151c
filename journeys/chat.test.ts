/*
 * Tests conversations from the first question to reopening, along with points, links and changes
 * of session or user. The tests act in the page and then compare what it shows with what the
 * services received, in order where order counts. Many set eventGapMs, the pause between the
 * events of an answer: short to finish soon, longer to act while the answer still runs. Conditions
 * that come about later are polled, and an expected absence is checked after a pause.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask, storeConversation } from './conversation';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const questions = (page: Page) => page.locator('.chat-list-item-question').allTextContents();

interface TaskRecord {
  taskId: string;
  contextId: string;
}

/**
 * The tests expect two parts: first the text of the question, then the data with the chosen mode
 * and skills.
 */
interface QuestionParams {
  message: { parts: { text?: string; data?: object }[] };
  metadata: object;
}

/** What a service received under this address. */
const received = async <Body = unknown>(address: string) =>
  (await requests()).filter(({ path }) => path.endsWith(address)).map(({ body }) => body as Body);

it('asks a first question: points, then the task, then the agent, and names the conversation', async () => {
  const page = await open();
  await ask(page, '茅台现在怎么样');
  const answer = page.locator('.item-answer-info');
  // The first words are there but the answer is not finished, so the length taken next must grow
  // until the end.
  await page.waitForFunction(() => !!document.querySelector('.item-answer-info')?.textContent);
  const early = (await answer.innerText()).length;
  await answered(page);
  expect((await answer.innerText()).length).toBeGreaterThan(early);
  await page.waitForSelector('text=内容由AI生成，请核查重要信息');
  await page.waitForSelector('text=/^今天 \\d\\d:\\d\\d$/');

  const seen = await requests('/api/');
  const steps = ['/balance/type-summary', '/a2a-data/tasks', '/api/a2a'];
  // Keeps the three kinds of call in the order they came and drops others, since an empty list
  // vanishes in flatMap.
  const taken = seen.flatMap(({ path }) => steps.find((step) => path.endsWith(step)) ?? []);
  // An answer costs points: the balance is asked again after it.
  expect(taken).toEqual([...steps, steps[0]]);
  const [{ mappings }] = await received<{ mappings: TaskRecord[] }>('/a2a-data/tasks');
  const [{ taskId, contextId }] = mappings;
  const { headers } = seen.find(({ path }) => path.endsWith('/api/a2a'))!;
  // The task is created before the agent is called, and its id goes along in this header.
  expect(headers['x-routing-key']).toBe(taskId);

  const listed = async () => {
    const address = new URL('/aggregation/api/a2a-data/history?businessCode=438', page.url()).href;
    const { zoltsessionid } = headers;
    return (await (await page.request.get(address, { headers: { zoltsessionid } })).json()).data as unknown;
  };
  // Polled, as the history may get its entry and title after the answer has been shown.
  await expect.poll(listed).toEqual([expect.objectContaining({ contextId, title: '茅台现在怎么样' })]);
  await expect.poll(() => received('/chat/rename')).toEqual([expect.objectContaining({ contextId })]);
});

it('asks nothing without points, and leads to new ones', async () => {
  await control('agent', { points: 0 });
  const page = await open();
  await page.fill('#zolt-orvex-textarea', '茅台现在怎么样');
  await page.click('button[type=submit]');
  await page.waitForSelector('text=积分不足');
  // The question must neither appear in the chat nor reach the agent.
  expect(await questions(page)).toEqual([]);
  expect(await requests('/api/a2a')).toEqual([]);
  await page.click('text=去充值');
  await page.waitForFunction(() => location.hash === '#/personalCenter/upgradePlan');
  await page.goBack();
  // What was typed has to survive the way to the other page and back.
  await expect.poll(() => page.inputValue('#zolt-orvex-textarea')).toBe('茅台现在怎么样');
});

it('comes back from new points to the conversation and to what was typed', async () => {
  await control('agent', { eventGapMs: 2 });
  const page = await open();
  await ask(page, '茅台现在怎么样');
  // Lowered after the question is out, so the check before asking still saw enough points and the
  // warning comes from the later one.
  await control('agent', { points: 50, eventGapMs: 2 });
  await answered(page);
  await page.waitForSelector('.low-points-banner');
  await page.fill('#zolt-orvex-textarea', '五粮液呢');
  await page.click('.low-points-banner');
  await page.waitForFunction(() => location.hash === '#/personalCenter/upgradePlan');
  await page.goBack();
  await expect.poll(() => questions(page)).toEqual(['茅台现在怎么样']);
  await expect.poll(() => page.inputValue('#zolt-orvex-textarea')).toBe('五粮液呢');
});

it('asks with the skill of a link and two securities, and shows chips for them', async () => {
  const skill = { skillId: '900000000000000001', nameCn: '财报速读', nameEn: 'Earnings digest' };
  // The JSON has quotes and braces, so it must be encoded to pass as one parameter of the address.
  const skillMeta = encodeURIComponent(JSON.stringify(skill));
  const page = await open({ route: `/zoltGPT/true?focus=1&skillMeta=${skillMeta}` });
  await page.waitForSelector('text=财报速读');
  await page.click('#zolt-orvex-textarea');
  for (const name of ['贵州茅台', '宁德时代']) {
    // The sign before the name opens the suggestions; the tap on a card then turns the typed name
    // into a chosen security.
    await page.keyboard.type(`#${name}`);
    await page.tap(`.composer-stock-card:has-text("${name}")`);
  }
  await page.keyboard.type('谁更贵');
  await page.click('button[type=submit]');
  await page.waitForSelector('.chat-list-item-question');

  await expect.poll(() => received('/api/a2a')).toHaveLength(1);
  const [{ params }] = await received<{ params: QuestionParams }>('/api/a2a');
  const [{ text }, { data }] = params.message.parts;
  // The choices come first as marked-up words, securities before the skill, and the typed words
  // follow.
  expect(text).toBe('{股票：贵州茅台|600519.SH}{股票：宁德时代|300750.SZ}{技能：财报速读}谁更贵');
  expect(data).toMatchObject({ chatMode: '12', selectedSkillIds: [skill.skillId] });
  expect(params.metadata).toMatchObject({ activatedSkills: [skill.skillId] });
  expect(await received('/a2a-data/context')).toEqual([expect.objectContaining({ type: 12 })]);

  // The reader must see none of the braces that the agent receives.
  expect(await questions(page)).toEqual([expect.stringMatching(/^[^{}]*谁更贵$/)]);
  const chips = page.locator('.chat-list-item-question [class*=tag-text]');
  expect(await chips.allTextContents()).toEqual(['贵州茅台', '宁德时代', '财报速读']);
});

// The limit lies between these two: 101 points are still enough, 100 bring the warning.
it.each([
  [101, 0],
  [100, 1],
])('with %i points left after an answer shows %i warnings', async (points, warnings) => {
  const page = await open();
  await ask(page, '茅台现在怎么样');
  // It costs points as soon as the agent has it.
  await expect.poll(async () => (await received('/api/a2a')).length).toBe(1);
  await control('agent', { points, eventGapMs: 2 });
  await answered(page);
  await page.waitForSelector('text=内容由AI生成');
  // One reading before the question and one after the answer. The banner can be judged only after
  // the second.
  await expect.poll(async () => (await received('/balance/type-summary')).length).toBe(2);
  // Nothing signals that a banner will not come, so it gets a moment in which it could appear.
  await page.waitForTimeout(300);
  expect(await page.locator('.low-points-banner').count()).toBe(warnings);
});

const ROUNDS = ['贵州茅台怎么样？', '五粮液怎么样？', '长文示例'];

it('brings a conversation back in its order and takes up the answer that still runs', async () => {
  const page = await open();
  // Slow enough that the last round is still being written when the conversation is opened.
  await control('agent', { eventGapMs: 6 });
  const contextId = await storeConversation(page, ROUNDS);
  await page.evaluate(
    (id) => (location.hash = `#/zoltGPT/true?contextId=${id}&from=scheduledRecord&source=S`),
    contextId,
  );
  // The page offers this while an answer can be stopped, so it shows that the running one was
  // taken up.
  await page.waitForFunction(() => !!window.orvexChatAbort);
  // Earlier rounds may wait until the answer is written.
  await expect.poll(() => questions(page)).toEqual(expect.arrayContaining(ROUNDS.slice(-2)));
  const early = (await page.locator('.item-answer-info').last().innerText()).length;
  await answered(page);
  expect((await page.locator('.item-answer-info').last().innerText()).length).toBeGreaterThan(early);
  // At the end the three questions must stand in the order they were asked, each once.
  await expect.poll(() => questions(page)).toEqual(ROUNDS);
  expect(await received('/api/a2a')).toContainEqual(expect.objectContaining({ method: 'tasks/resubscribe' }));
  const record = { source: 'S', contextId, businessCode: 438 };
  expect(await received('/records/mark-read')).toEqual([record]);
  // The address loses what was opened, and nothing is read again for that.
  expect(await page.evaluate(() => location.hash)).toBe('#/zoltGPT/true');
  // The same address also takes the creation of tasks, so the reads are picked out by their
  // method.
  const lists = (await requests('/api/a2a-data/tasks')).filter(({ method }) => method === 'GET');
  expect(lists).toHaveLength(1);
});

it('says that a conversation could not be opened, and goes on with a new one', async () => {
  await control('agent', { eventGapMs: 2 });
  const page = await open();
  const contextId = await storeConversation(page, ROUNDS.slice(0, 2));
  // Refuses a single call from the page: opening fails, the question after it gets through.
  await page.route('**/api/a2a', (request) => request.abort(), { times: 1 });
  await page.evaluate((id) => (location.hash = `#/zoltGPT/true?contextId=${id}`), contextId);
  await page.waitForSelector('text=刷新失败');
  await ask(page, '茅台现在怎么样');
  await answered(page);
  expect(await questions(page)).toEqual(['茅台现在怎么样']);
  const [created] = await received('/a2a-data/context');
  // The question must go into a new conversation, not into the one that could not be read.
  expect(created).not.toMatchObject({ contextId });
});

it('keeps the conversation under a security that opens from it while an answer runs', async () => {
  await control('agent', { eventGapMs: 2 });
  const page = await open();
  await ask(page, '茅台现在怎么样');
  await answered(page);
  await control('agent', { eventGapMs: 60 });
  await ask(page, '五粮液呢');
  const answer = page.locator('.item-answer-info').last();
  const length = () => answer.evaluate(({ textContent }) => textContent?.length ?? 0);
  await expect.poll(length).toBeGreaterThan(20);
  const link = page.locator('a[href^="#ner:"]', { hasText: '贵州茅台' }).last();
  await link.scrollIntoViewIfNeeded();
  const list = page.locator('.chat-list-container');
  // A mark on the element itself: if the list were built anew under the layer, it would be gone.
  await list.evaluate((element) => (element.dataset.mark = 'same'));
  const place = () => list.evaluate(({ scrollTop, dataset }) => [scrollTop, dataset.mark]);
  // Scroll position and length are taken before the layer opens, to compare both after it has
  // closed.
  const before = [await place(), await length()];
  await link.click();
  await page.waitForSelector('.orvex-ner-stock-detail-layer');
  // At 60 ms an event, this leaves time for about 25 more while the layer covers the chat.
  await page.waitForTimeout(1500);
  await page.goBack();
  await page.waitForSelector('.orvex-ner-stock-detail-layer', { state: 'detached' });
  await expect.poll(place).toEqual(before[0]);
  // The place stayed the same although the answer went on growing underneath.
  expect(await length()).toBeGreaterThan(Number(before[1]));
  await answered(page);
  // A lower window, as when a keyboard opens, must not move the list either.
  await page.setViewportSize({ width: 390, height: 500 });
  await page.waitForTimeout(300);
  expect(await place()).toEqual(before[0]);
});

it('goes on with a renewed session, and begins afresh for another user', async () => {
  await control('agent', { eventGapMs: 2 });
  const page = await open();
  await ask(page, '茅台现在怎么样');
  await answered(page);
  // The session ends between two questions. The next one must still get through, with the first
  // left on the page.
  await control('expire');
  await page.fill('#zolt-orvex-textarea', '五粮液呢');
  await page.click('button[type=submit]');
  await expect.poll(() => questions(page)).toEqual(['茅台现在怎么样', '五粮液呢']);
  await answered(page);
  await control('user', { id: 'chen.hao' });
  // Another user must not see the questions of the one before; the page empties without a reload.
  await expect.poll(() => questions(page)).toEqual([]);
});
