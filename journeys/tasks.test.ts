import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { answered, ask } from './conversation';
import { useWorld } from './harness';

const { open, control, requests, address } = useWorld();

interface TaskEntry {
  id: number;
  title: string;
  nextRun: string | null;
}

const listTasks = async () => (await (await fetch(new URL('/local/tasks', address()))).json()) as TaskEntry[];
const taskCalled = async (title: string) => {
  const task = (await listTasks()).find((one) => one.title === title);
  return task ?? expect.fail(`There is no task ${title}.`);
};
/** As somebody who has been in another tab or application. */
const comeBack = (page: Page) =>
  page.evaluate(() => {
    window.onTabVisible?.(false);
    window.onTabVisible?.(true);
    window.dispatchEvent(new Event('focus'));
    document.dispatchEvent(new Event('visibilitychange', { bubbles: true }));
  });
const written = async (action: string) =>
  (await requests(`/api/scheduled/${action}`)).map(({ body }) => body as Record<string, unknown>);
const card = (page: Page, title: string) => page.locator('.task-card', { hasText: title });

it('makes the first task from an example, runs it, and says what it has found', async () => {
  await control('user', { id: 'chen.hao' });
  await control('agent', { eventGapMs: 2 });
  const page = await open({ route: '/scheduledTasks' });
  await page.waitForSelector('text=试试创建你的第一个定时任务');
  await page.tap('text=我想关注某家公司');
  await page.getByLabel('任务名称').fill('贵州茅台早报');
  await page.getByLabel('任务内容').fill('每天早上6:00整理贵州茅台最新的公告');
  await page.tap('text=保存定时任务');
  await card(page, '每天 06:00').waitFor();
  const [body, ...more] = await written('create');
  expect(more).toEqual([]);
  const timezone = await page.evaluate(() => new Intl.DateTimeFormat().resolvedOptions().timeZone);
  expect(body).toMatchObject({ type: 2, executeConfig: '{"second":21600}', timezone });

  await control('tasks', { id: (await taskCalled('贵州茅台早报')).id, inSeconds: 0 });
  await page.waitForSelector('#local-host-notice >> text=贵州茅台早报');
  const before = (await requests('/api/scheduled/')).length;
  await comeBack(page);
  await card(page, '贵州茅台早报').locator('.task-card__open >> text=1').waitFor();
  const paths = (await requests('/api/scheduled/')).slice(before).map(({ path }) => path.split('/').pop());
  expect(paths.sort()).toEqual(['list', 'unread-counts']);

  await page.getByRole('tab', { name: '消息通知' }).tap();
  await page.tap('.notify-item.is-unread >> text=贵州茅台早报');
  await page.waitForSelector('.chat-list-item-question >> text=整理贵州茅台最新的公告');
  await expect.poll(() => written('records/mark-read')).toHaveLength(1);
  await page.goBack();
  await page.getByRole('tab', { name: '定时任务' }).tap();
  await card(page, '贵州茅台早报').waitFor();
  await expect.poll(() => page.locator('.task-card__badge').count()).toBe(0);
});

it('gives a task back whose page the phone has closed on its way, and makes it once', async () => {
  const fillIn = async (page: Page) => {
    await page.getByRole('button', { name: '创建定时任务' }).first().tap();
    return page.getByLabel('任务内容');
  };
  await control('user', { id: 'chen.hao' });
  const closed = await open({ route: '/scheduledTasks' });
  const content = await fillIn(closed);
  await closed.getByLabel('任务名称').fill('季度复盘');
  await content.fill('复盘白酒板块');
  await control('faults', [{ match: '/api/scheduled/create', delayMs: 1000, times: 1 }]);
  await closed.tap('text=保存定时任务');
  await expect.poll(() => written('create')).toHaveLength(1);
  const page = await closed.context().newPage();
  await closed.close();
  await expect.poll(async () => (await listTasks()).some(({ title }) => title === '季度复盘')).toBe(true);

  await page.goto(`${address()}#/scheduledTasks`);
  expect(await (await fillIn(page)).inputValue()).toBe('复盘白酒板块');
  await page.tap('text=保存定时任务');
  await card(page, '季度复盘').waitFor();
  expect((await listTasks()).filter(({ title }) => title === '季度复盘')).toHaveLength(1);
  expect(await (await fillIn(page)).inputValue()).toBe('');
});

it('keeps a quarterly schedule through a pause', async () => {
  await control('user', { id: 'chen.hao' });
  const page = await open({ route: '/scheduledTasks' });
  await page.getByRole('button', { name: '创建定时任务' }).first().tap();
  await page.getByLabel('任务名称').fill('季度复盘');
  await page.getByLabel('任务内容').fill('复盘白酒板块');
  for (const [field, choice] of [
    ['频次', '每季'],
    ['执行日期', '季中'],
  ]) {
    await page.getByLabel(field).tap();
    await page.tap(`.orvex-picker-sheet >> text=${choice}`);
    await page.waitForSelector('.orvex-picker-sheet', { state: 'detached' });
  }
  await page.getByLabel('执行时间').tap();
  await page.getByRole('group', { name: '分钟' }).getByText('30').tap();
  await page.tap('text=确定');
  await page.tap('text=保存定时任务');
  await card(page, '每季 季中 09:30').waitFor();

  const [{ executeConfig }] = await written('create');
  await page.getByRole('switch').evaluate((element: HTMLElement) => {
    element.click();
    element.click();
  });
  await page.getByRole('switch', { name: '恢复' }).waitFor();
  expect(await written('update')).toMatchObject([{ type: 6, status: 2, executeConfig }]);
  expect(await taskCalled('季度复盘')).toMatchObject({ nextRun: null });
});

it('runs a single task by the clocks of the place where it was made', async () => {
  const page = await open({
    route: '/scheduledTasks?create=1',
    lang: 'en-US',
    prepare: async (tab) => {
      const devtools = await tab.context().newCDPSession(tab);
      await devtools.send('Emulation.setTimezoneOverride', { timezoneId: 'America/New_York' });
    },
  });
  await page.tap('text=Custom task');
  await page.getByLabel('Task name').fill('Opening bell');
  await page.getByLabel('Task content').fill('How did Apple open?');
  await page.tap('text=Next');
  await page.getByLabel('Frequency').waitFor();
  await page.goBack();
  expect(await page.getByLabel('Task name').inputValue()).toBe('Opening bell');
  await page.tap('text=Next');
  await page.getByLabel('Frequency').tap();
  await page.tap('.orvex-picker-sheet >> text=Once');
  await page.waitForSelector('.orvex-picker-sheet', { state: 'detached' });
  await page.getByLabel('Date').tap();
  await page.getByRole('group', { name: 'Year' }).getByRole('button').nth(1).tap();
  await page.tap('text=OK');
  const shown = await page.locator('.orvex-task-wizard .context-task-field__value').allTextContents();
  const [, date, time] = shown;
  await page.getByRole('button', { name: 'Create', exact: true }).tap();
  await card(page, `Once ${date} ${time}`).waitFor();
  await card(page, '持仓早报')
    .getByText(/^Daily \d\d:00 GMT\+8$/)
    .waitFor();

  const { nextRun } = await taskCalled('Opening bell');
  const local = new Intl.DateTimeFormat('sv-SE', {
    timeZone: 'America/New_York',
    dateStyle: 'short',
    timeStyle: 'short',
  });
  expect(local.format(new Date(nextRun ?? 0))).toBe(`${date} ${time}`);
  await card(page, 'Opening bell').tap();
  expect(await page.getByLabel('Date').inputValue()).toBe(date);
  await page.getByLabel('Run time').getByText(time).waitFor();
});

it('changes a task, and runs it at once', async () => {
  await control('agent', { eventGapMs: 2 });
  const { id } = await taskCalled('白酒周报');
  const page = await open({ route: `/contextTask/${id}` });
  await page.getByLabel('任务名称').fill('白酒双周报');
  await page.getByLabel('星期').tap();
  await page.tap('.orvex-picker-sheet >> text=周二');
  await page.tap('text=确定');
  await page.waitForSelector('.orvex-picker-sheet', { state: 'detached' });
  await page.tap('text=保存修改');
  await page.waitForSelector('text=定时任务已更新');
  await page.reload();
  expect(await page.getByLabel('任务名称').inputValue()).toBe('白酒双周报');
  await page.getByLabel('星期').getByText('周二、周五').waitFor();

  await page.tap('text=立即执行');
  await page.waitForSelector('#local-host-notice >> text=白酒双周报');
  await page.getByRole('tab', { name: '执行记录' }).tap();
  await page.waitForSelector('text=执行记录 (4)');
  await page.waitForSelector('.notify-item.is-unread >> text=白酒双周报');
});

it('tells who has gone back to the list how the change of a task has ended', async () => {
  const page = await open({ route: '/scheduledTasks' });
  const rename = async (from: string, to: string, fault: object) => {
    await card(page, from).tap();
    await page.getByLabel('任务名称').fill(to);
    await control('faults', [{ match: '/api/scheduled/update', delayMs: 1000, ...fault }]);
    await page.tap('text=保存修改');
    await page.goBack();
  };
  await rename('白酒周报', '白酒双周报', {});
  await page.waitForSelector('text=定时任务已更新');
  await card(page, '白酒双周报').waitFor();
  await rename('白酒双周报', '白酒月报', { status: 500 });
  await page.waitForSelector('text=定时任务保存失败');
});

it('lets a single task run again, and a switch change nothing else', async () => {
  const { id, title } = await taskCalled('解禁前复盘');
  const elsewhere = await open({ route: '/scheduledTasks' });
  await card(elsewhere, title).waitFor();
  await control('tasks', { id, inSeconds: 0 });
  await expect.poll(async () => (await taskCalled(title)).nextRun).toBe(null);

  const page = await open({ route: '/scheduledTasks' });
  await card(page, title).getByRole('switch', { name: '恢复' }).tap();
  await page.waitForSelector('text=已暂停');
  await page.getByLabel('任务名称').fill('解禁后复盘');
  const date = `${new Date().getFullYear() + 1}-06-01`;
  await page.getByLabel('执行日期').fill(date);
  await page.tap('text=保存修改');
  await page.waitForSelector('text=已暂停', { state: 'detached' });
  const { nextRun } = await taskCalled('解禁后复盘');
  expect(new Date(nextRun ?? 0).toLocaleDateString('sv-SE', { timeZone: 'Asia/Shanghai' })).toBe(date);

  await card(elsewhere, title).getByRole('switch', { name: '暂停' }).tap();
  await card(elsewhere, '解禁后复盘').getByRole('switch', { name: '恢复' }).waitFor();
  expect((await taskCalled('解禁后复盘')).nextRun).toBe(null);
});

it('makes an alert in the chat, which tells when the price is there', async () => {
  await control('agent', { eventGapMs: 2 });
  await control('user', { id: 'chen.hao' });
  const page = await open();
  await ask(page, '提醒我');
  await answered(page);
  await page.waitForSelector('text=关注哪只证券？');
  await ask(page, '贵州茅台涨到1500元时');
  await answered(page);
  await page.evaluate(() => (location.hash = '#/scheduledTasks?section=alert'));
  await card(page, '价格突破 1500').waitFor();
  await control('market', { price: { code: '600519.SH', value: 1501 } });
  await page.waitForSelector('#local-host-notice');
  await comeBack(page);
  await card(page, '价格突破 1500').locator('.task-card__open >> text=1').waitFor();
});

it('shows every result once, also those that come while somebody scrolls', async () => {
  await control('agent', { eventGapMs: 2 });
  const { id } = await taskCalled('持仓早报');
  await control('tasks', { id, records: 119 });
  const page = await open({ route: '/scheduledTasks' });
  await expect.poll(() => card(page, '持仓早报').locator('text=99+').count()).toBe(2);
  await page.getByRole('tab', { name: '消息通知' }).tap();
  await page.waitForSelector('.notify-item');
  await control('tasks', { id, inSeconds: 0 });
  await page.waitForSelector('#local-host-notice');
  const rows = page.locator('.notify-item');
  await expect
    .poll(
      async () => {
        await rows.last().scrollIntoViewIfNeeded();
        return rows.count();
      },
      { timeout: 60_000 },
    )
    .toBe(144);
});

it('makes a task on a page and with a sheet of the phone’s own', async () => {
  await control('user', { id: 'chen.hao' });
  const page = await open({ host: 'ios', query: 'pages=1', route: '/scheduledTasks' });
  await page.getByRole('button', { name: '创建定时任务' }).first().tap();
  const form = page.frameLocator('.local-host-layer');
  await form.getByLabel('任务名称').fill('工作日早报');
  await form.getByLabel('任务内容').fill('总结白酒板块');
  await form.getByLabel('频次').tap();
  await form.frameLocator('.local-host-sheet').getByText('工作日').tap();
  await form.getByLabel('频次').getByText('工作日').waitFor();
  await form.getByText('保存定时任务').tap();
  await card(page, '工作日 09:00').waitFor();
  expect(await page.locator('iframe').count()).toBe(0);
});

it.each([
  ['the wizard', 'create=1', '.orvex-task-wizard'],
  ['the form', 'createPage=1', '.recommended-task-form'],
])('closes %s when another user signs in', async (_name, query, selector) => {
  const page = await open({ route: `/scheduledTasks?${query}` });
  await page.waitForSelector(selector);
  await control('user', { id: 'chen.hao' });
  await page.waitForSelector(selector, { state: 'detached' });
  await page.waitForSelector('text=试试创建你的第一个定时任务');
});
