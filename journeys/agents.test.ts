/*
 * Drives the agent pages in a browser and checks both what is drawn and which calls the services
 * received. The tests share the world from useWorld: control changes how the services behave, and
 * requests reads back what they logged. Each test opens its own page, then waits for a visible
 * state before the next step, because counts taken too early would describe a page that is still
 * loading.
 */
import { expect, it } from 'vitest';
import { answered, ask, pullDown } from './conversation';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

const card = '.orvex-agent-session-card';

/** Rounds that are on the page, whether or not they are in sight. */
const rounds = '.chat-list-item';

/**
 * Reduces the logged calls to their JSON-RPC method names in the order they came, so a test can
 * compare a whole sequence.
 */
const requestsTo = async (agent: string) =>
  (await requests(agent)).map(({ body }) => (body as { method: string }).method);

it('follows a new index, and goes on with an earlier one from its last rounds', async () => {
  const page = await open({ route: '/agent' });
  await page.waitForSelector(card);
  await page.getByRole('button', { name: '选择一个指数开始对话' }).tap();
  await page.getByRole('searchbox').pressSequentially('沪深300');
  await page.getByRole('button', { name: '000300.SH-沪深300' }).tap();
  await page.getByRole('button', { name: '确认' }).tap();
  await toast(page, '添加成功');
  await expect.poll(() => page.locator(card).first().textContent()).toContain('沪深300');

  await page.locator(card, { hasText: '深证成指' }).tap();
  await expect.poll(() => page.locator(rounds).count()).toBe(5);
  await pullDown(page);
  await expect.poll(() => page.locator(rounds).count()).toBe(10);
  await ask(page, '现在怎么样？');
  await answered(page);
  await expect.poll(() => page.locator(rounds).last().textContent()).toContain('深证成指（399001.SZ）现报');
  // The ten reads match the ten rounds on the page, five at first and five after the pull. A round
  // read twice would lengthen the list and fail the comparison.
  expect(await requestsTo('/zolt.strategy.reactagent')).toEqual([
    ...Array<string>(10).fill('tasks/get'),
    'message/stream',
  ]);

  // The page doesn't live as long as the conversation.
  const [{ query }] = await requests('/api/a2a-data/tasks');
  await page.evaluate((id) => (location.hash = `/zoltGPT/true?contextId=${id}`), query.contextId);
  await page.reload();
  // Thirteen is more than the ten rounds read before plus the one just asked, so the reload also
  // brings rounds that had not been pulled down.
  await expect.poll(() => page.locator(rounds).count()).toBe(13);
  await ask(page, '明天呢？');
  expect((await requestsTo('/zolt.strategy.reactagent')).at(-1)).toBe('message/stream');
});

it('reads conversations beside the console of the debug mode', async () => {
  const page = await open({
    route: '/agent',
    prepare: (fresh) =>
      fresh.addInitScript(() => {
        // An init script runs before the scripts of the page, so the setting is already stored
        // when the application starts.
        localStorage.setItem('orvex_debug_mode', JSON.stringify({ value: true, timestamp: Date.now() }));
      }),
  });
  await page.waitForSelector('#__vconsole .vc-switch');
  await page.locator(card, { hasText: '深证成指' }).tap();
  await expect.poll(() => page.locator(rounds).count()).toBe(5);
});

it('puts an agent into the chat only once it is read, and asks others elsewhere again', async () => {
  const page = await open();
  await ask(page, '贵州茅台怎么样？');
  await answered(page);
  await page.evaluate(() => (location.hash = '/agentList'));
  // A locator looks its element up anew at each use, so this one still works after the page has
  // gone back and forward.
  const anchor = page.getByRole('button', { name: '上证指数' });
  // The fault is set after the first conversation and lasts for one call: the first tap fails, the
  // second one gets its list.
  await control('faults', [{ match: '/api/a2a-data/tasks', status: 500, times: 1 }]);
  await anchor.tap();
  await toast(page, '获取任务列表失败');
  await page.goBack();
  // The failed read must leave the earlier conversation in the chat.
  await page.waitForSelector('.chat-list-item >> text=贵州茅台怎么样？');

  await page.goForward();
  await anchor.tap();
  await expect.poll(() => requestsTo('/zolt.strategy.reactagent')).toHaveLength(3);
  await page.waitForSelector('.adm-toast-main', { state: 'detached' });
  await page.goBack();
  await expect.poll(() => page.locator(rounds).count()).toBe(3);

  await page.tap('[aria-label=历史对话]');
  await page.locator('.session-drawer__row >> text=贵州茅台').first().tap();
  await expect.poll(() => page.locator(rounds).count()).toBe(1);
  await ask(page, '那五粮液呢？');
  await answered(page);
  // Still three, as before the question about 五粮液: the older conversation is continued without a
  // call to this agent.
  expect(await requestsTo('/zolt.strategy.reactagent')).toHaveLength(3);
});

it('deletes what is held, and says when lists can’t be read', async () => {
  // Has to be set before the page opens, since the list is read while it loads.
  await control('faults', [{ match: '/a2a-universal/nginx-api/virtual-agent/list', status: 500, times: 1 }]);
  const page = await open({ route: '/agent' });
  await page.waitForSelector('text=获取虚拟Agent列表失败');
  await page.getByRole('button', { name: '重试' }).tap();
  // Holding for half a second asks for the menu; a short tap on a card opens its conversation
  // instead.
  await page.locator(card, { hasText: '创业板指' }).click({ delay: 500 });
  await page.getByRole('button', { name: '删除' }).tap();
  // The confirmation has a button of the same name as the menu, hence the last one.
  await page.getByRole('button', { name: '删除' }).last().tap();
  await toast(page, '已删除');
  await expect.poll(() => page.locator(card).count()).toBe(2);
  await control('user', { id: 'chen.hao' });
  // The change of user has to reach the open page by itself, as nothing here reloads it.
  await page.waitForSelector('text=选择你的第一个指数');
});
