import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { type PageOptions, useWorld } from './harness';

const { open, control, requests, address } = useWorld();

interface ProjectEntry {
  id: string;
  name: string;
  chats: { id: string; name: string; messages: number }[];
}

const listProjects = async () =>
  (await (await fetch(new URL('/local/work', address()))).json()) as ProjectEntry[];
const projectCalled = async (name: string) =>
  (await listProjects()).find((one) => one.name === name) ?? expect.fail(`There is no project ${name}.`);

const hurry = async () => {
  await control('agent', { eventGapMs: 1 });
  await control('work', { stepMs: 30 });
};
/** As somebody who has told earlier what kind of work he does. */
const openAs = (userId: string, options: PageOptions) =>
  open({
    ...options,
    prepare: (page) =>
      page.addInitScript((id) => localStorage.setItem(`orvex_work_role:v2:${id}`, 'fundEquity'), userId),
  });
const openAsLin = (route: string, options: PageOptions = {}) => openAs('100238', { ...options, route });

async function write(page: Page, text: string): Promise<void> {
  await page
    .locator('.orvex-work-unified-composer [contenteditable], .orvex-work-unified-composer textarea')
    .first()
    .tap();
  await page.keyboard.insertText(text);
  await page.getByRole('button', { name: /^(发送|Send)/ }).tap();
}
const message = (page: Page, text: string) => page.locator('.orvex-work-message', { hasText: text }).last();
const sent = async (action: string, method = 'POST') =>
  (await requests(`/api/v1/${action}`)).filter((one) => one.method === method);

it('leads a newcomer from the choice of his work into a first project', async () => {
  await control('user', { id: 'chen.hao' });
  await hurry();
  const page = await open({ route: '/work' });
  await page.tap('text=权益投资');
  await page.tap('text=开启我的工作空间');
  await page.tap('text=进入工作空间');
  await page.waitForSelector('text=为你推荐');
  await page.tap('.orvex-work-suggestion');
  await page.waitForSelector('.orvex-work-project-card');
  await page.waitForSelector('.orvex-work-unified-composer', { state: 'detached' });
  expect(await page.getByText('跳过').count()).toBe(0);
  await page.getByRole('button', { name: '进入项目' }).tap();
  await page.getByRole('tab', { name: /^动态/ }).waitFor();
  const counts = [
    await sent('projects/draft'),
    await sent('group-chats/*/messages'),
    await sent('user/tutorial'),
  ];
  expect(counts.map(({ length }) => length)).toEqual([1, 1, 1]);

  // The next one comes out of a conversation, in which the keyboard is up from the start.
  await page.getByRole('button', { name: '返回' }).tap();
  await page.getByRole('button', { name: '新建项目' }).tap();
  await page.tap('text=与 Orvex 开始对话');
  await page.waitForSelector('.orvex-work-unified-composer :focus');
  await page.tap('.orvex-work-suggestion');
  await page.tap('text=补充一份数据来源与口径说明');
  await message(page, '补充一份数据来源与口径说明').waitFor();
  await page.locator('.orvex-work-message-task-card').waitFor();
  expect((await sent('user/tutorial')).length).toBe(1);
});

it('has a team work on a request, asks back, and keeps what was accepted', async () => {
  await hurry();
  const { id } = await projectCalled('三季报速览');
  const page = await openAsLin(`/work/project/${id}`);
  await page.getByRole('tab', { name: /^动态/ }).waitFor();
  await write(page, '比较贵州茅台和五粮液，先问我');
  const plan = page.locator('.orvex-work-message-task-card');
  await plan.getByText('个股分析师').first().waitFor();
  await page.tap('text=三到六个月');
  expect(await page.locator('.orvex-work-unified-composer').isVisible()).toBe(false);
  await page.tap('text=确认并继续');
  await page.tap('.orvex-work-clarify label >> text=估值');
  await page.tap('text=确认并继续');
  await page.waitForSelector('text=已补充');
  await expect.poll(() => plan.getByText('待复核').count()).toBe(4);
  await message(page, '估值对比.xlsx').waitFor();
  // What was asked for is one report on both, from what the members have found.
  await message(page, '研究报告.docx').locator('.zolt-file-card-name', { hasText: '研究报告.docx' }).tap();
  const report = page.getByRole('dialog', { name: '文件详情' });
  await report.getByText('贵州茅台、五粮液：对比报告').waitFor();
  await page.goBack();
  await report.waitFor({ state: 'detached' });
  await page.tap('text=定位引用的补充问题');
  const distanceFromMiddle = () =>
    page.locator('[data-work-message-id]:has(.orvex-work-clarify-done)').evaluate((asked) => {
      const middleOf = (element: Element) => {
        const { top, height } = element.getBoundingClientRect();
        return top + height / 2;
      };
      return Math.abs(middleOf(asked) - middleOf(asked.closest('.orvex-work-chat-list')!));
    });
  await expect.poll(distanceFromMiddle).toBeLessThan(3);

  await page.getByRole('button', { name: '详情' }).tap();
  const todo = (title: string) => page.locator('.orvex-work-pending', { hasText: title });
  await todo('比较估值与同业').getByText('估值对比.xlsx').tap();
  const preview = page.getByRole('dialog', { name: '预览 估值对比.xlsx' });
  await preview.getByText('贵州茅台').first().waitFor();
  await preview.getByRole('button', { name: '关闭' }).tap();
  await todo('比较估值与同业').getByText('接受交付物').tap();
  await todo('比较估值与同业').waitFor({ state: 'detached' });
  await todo('梳理走势').getByText('打回重做').tap();
  const redo = page.getByRole('dialog', { name: '确认打回重做' });
  await control('faults', [{ match: '/api/v1/ledger-actions', status: 500, times: 1 }]);
  await redo.getByText('打回重做', { exact: true }).tap();
  await redo.getByText('请求失败 (500)').waitFor();
  await redo.getByText('打回重做', { exact: true }).tap();
  await page.getByRole('button', { name: '返回' }).tap();
  await message(page, '走势小结 v2.docx').waitFor();

  await message(page, '走势小结 v2.docx')
    .getByRole('button', { name: /的会话$/ })
    .tap();
  await page.waitForSelector('.chat-list-item-question >> text=梳理走势与关键价位');
  await page.getByRole('button', { name: '返回' }).first().tap();
  await message(page, '走势小结 v2.docx').waitFor();
  await page.getByRole('button', { name: '返回' }).tap();
  await page.getByRole('tab', { name: '资产 4' }).tap();
  await page.waitForSelector('text=估值对比.xlsx');
});

it('keeps the reader’s place in a long chat, and tells how far he has read', async () => {
  const { id, chats } = await projectCalled('白酒龙头研究');
  const [chat] = chats;
  const page = await openAsLin(`/work/chat/${id}/${chat.id}`);
  const rows = page.locator('[data-work-message-id]');
  await expect.poll(() => rows.count()).toBe(50);
  for (const count of [100, 120]) {
    const older = page.getByText('加载更早消息');
    await older.scrollIntoViewIfNeeded();
    const first = (await rows.first().getAttribute('data-work-message-id'))!;
    const row = page.locator(`[data-work-message-id="${first}"]`);
    const before = (await row.boundingBox())!.y;
    await older.tap();
    await expect.poll(() => rows.count()).toBe(count);
    await expect.poll(async () => Math.abs((await row.boundingBox())!.y - before)).toBeLessThan(3);
  }
  expect(await page.getByText('加载更早消息').count()).toBe(0);

  const middle = rows.nth(60);
  await middle.scrollIntoViewIfNeeded();
  const place = (await middle.boundingBox())!.y;
  await control('work', { chatId: chat.id, messages: 3 });
  await expect.poll(() => rows.count()).toBe(123);
  expect(Math.abs((await middle.boundingBox())!.y - place)).toBeLessThan(3);

  await page.getByRole('button', { name: '回到最新消息' }).tap();
  const earlier = (await sent('group-chats/*/read')).length;
  await control('work', { chatId: chat.id, messages: 3 });
  await expect.poll(() => rows.count()).toBe(126);
  const last = await rows.last().getAttribute('data-work-message-id');
  const marks = async () =>
    (await sent('group-chats/*/read'))
      .slice(earlier)
      .map(({ body }) => Object(body).last_read_message_id as string);
  await expect.poll(async () => (await marks()).filter((one) => one === last)).toEqual([last]);
});

it('offers a message again whose page the phone has closed on its way, and sends it once', async () => {
  await hurry();
  const { id, chats } = await projectCalled('三季报速览');
  const closed = await openAsLin(`/work/chat/${id}/${chats[0].id}`);
  await control('faults', [
    { match: '/api/v1/group-chats/*/messages', method: 'POST', delayMs: 1500, times: 1 },
  ]);
  await write(closed, '看看宁德时代');
  await expect.poll(async () => (await sent('group-chats/*/messages')).length).toBe(1);
  // Its process ends without a word to the page.
  const devtools = await closed.context().newCDPSession(closed);
  const crashed = closed.waitForEvent('crash');
  devtools.send('Page.crash').catch(() => undefined);
  await crashed;
  const page = await closed.context().newPage();
  await page.goto(closed.url());
  await page.locator('.orvex-work-unified-composer >> text=看看宁德时代').waitFor();
  await page.getByRole('button', { name: /^发送/ }).tap();
  await message(page, '看看宁德时代').waitFor();
  const ids = (await sent('group-chats/*/messages')).map(({ body }) => Object(body).client_msg_id as string);
  expect([ids.length, new Set(ids).size]).toEqual([2, 1]);
});

it('makes a project and its chat once when only the answers were lost', async () => {
  const page = await openAsLin('/work');
  const loseAnswer = (address: string) =>
    page.route(
      address,
      async (route) => {
        await route.fetch();
        await route.abort();
      },
      { times: 1 },
    );
  await page.getByRole('button', { name: '新建项目' }).tap();
  await page.tap('text=手动创建项目');
  await page.getByLabel('项目名称').fill('港股通跟踪');
  await loseAnswer('**/api/v1/projects');
  await page.getByRole('button', { name: '创建项目' }).tap();
  await page.waitForSelector('text=保存失败');
  await page.getByRole('button', { name: '创建项目' }).tap();
  await page.getByRole('tab', { name: /^动态/ }).waitFor();

  await loseAnswer('**/api/v1/group-chats');
  await write(page, '梳理南向资金');
  await page.getByRole('alert').waitFor();
  await page.getByRole('button', { name: /^发送/ }).tap();
  await message(page, '梳理南向资金').waitFor();
  const made = (await listProjects()).filter(({ name }) => name === '港股通跟踪');
  expect(made.map(({ chats }) => chats.length)).toEqual([1]);
});

it('loses no message to a failure, an expired session or a broken line', async () => {
  await hurry();
  const { id } = await projectCalled('三季报速览');
  await control('faults', [
    { match: '/api/v1/group-chats/*/messages', method: 'POST', status: 500, times: 1 },
  ]);
  const page = await openAsLin(`/work/project/${id}`);
  await page.getByRole('tab', { name: /^动态/ }).waitFor();
  await write(page, '看看宁德时代');
  await page.waitForSelector('text=首条消息发送未确认');
  await page.getByRole('button', { name: /^发送/ }).tap();
  await message(page, '看看宁德时代').waitFor();
  const ids = (await sent('group-chats/*/messages')).map(({ body }) => Object(body).client_msg_id as string);
  expect([ids.length, new Set(ids).size]).toEqual([2, 1]);

  const expired = { code: 10010, message: '登录已过期' };
  await control('faults', [
    { match: '/api/v1/group-chats/*/messages', method: 'POST', body: expired, times: 1 },
  ]);
  await write(page, '再看看比亚迪');
  await page.waitForSelector('.orvex-work-unified-composer >> text=登录已过期');
  await page.getByRole('button', { name: /^发送/ }).tap();
  await message(page, '再看看比亚迪').waitFor();
  expect(await page.locator('.orvex-work-message.is-self', { hasText: '比亚迪' }).count()).toBe(1);

  await write(page, '看看药明康德，团队失败');
  await page.tap('text=重试待办');
  await page
    .locator('.orvex-work-message-task-card', { hasText: '药明康德' })
    .getByText('失败')
    .waitFor({ state: 'detached' });
  expect(await page.getByText('重试待办').count()).toBe(0);

  await control('expire');
  const chat = (await projectCalled('三季报速览')).chats.find(({ name }) => name.includes('宁德时代'));
  await expect.poll(async () => (await requests('/cowork/')).length).toBeGreaterThan(2);
  await control('work', { chatId: chat?.id, messages: 1 });
  await message(page, '贵州茅台最近走势怎么样？').waitFor();

  await control('work', { dropSockets: true });
  await page.waitForSelector('text=正在重连');
  await page.waitForSelector('text=已连接');

  await control('user', { id: 'chen.hao' });
  await page.waitForSelector('text=你主要从事哪类工作？');
  expect(await page.getByText('宁德时代').count()).toBe(0);
});

it('pins, renames and deletes projects from a drawer, the page’s own and the phone’s', async () => {
  const page = await openAsLin('/work');
  await page.getByRole('button', { name: '打开团队工作导航' }).tap();
  const row = (name: string) => page.locator('.orvex-work-drawer-project', { hasText: name });
  await row('债券风险排查').dispatchEvent('contextmenu');
  await page.tap('.session-row-menu >> text=置顶');
  await page.locator('.orvex-work-drawer-project').getByLabel('已置顶').waitFor();
  await row('三季报速览').dispatchEvent('contextmenu');
  await page.tap('text=重命名项目');
  await page.getByRole('textbox', { name: '项目标题' }).fill('季报跟踪');
  await page.getByRole('button', { name: '完成', exact: true }).tap();
  await row('季报跟踪').waitFor();
  await row('季报跟踪').dispatchEvent('contextmenu');
  await page.tap('text=删除项目');
  await page.getByRole('button', { name: '删除', exact: true }).tap();
  await row('季报跟踪').waitFor({ state: 'detached' });
  expect((await listProjects()).map(({ name }) => name).sort()).toEqual(['债券风险排查', '白酒龙头研究']);

  const phone = await openAsLin('/work', { host: 'ios', query: 'workDialogs=1' });
  await phone.getByRole('button', { name: '打开团队工作导航' }).tap();
  const drawer = phone.frameLocator('#local-host-work-drawer iframe');
  await drawer
    .locator('.orvex-work-drawer-project', { hasText: '白酒龙头研究' })
    .dispatchEvent('contextmenu');
  await drawer.getByText('重命名项目').tap();
  await phone.locator('#local-host-dialog input').fill('白酒跟踪');
  await phone.locator('#local-host-dialog [type=submit]').tap();
  await phone.locator('.orvex-work-overview-card', { hasText: '白酒跟踪' }).waitFor();
  await drawer.locator('.orvex-work-drawer-project', { hasText: '白酒跟踪' }).tap();
  await phone.getByRole('tab', { name: /^动态/ }).waitFor();
});

it('opens projects as pages of the phone’s own, and looks at the list anew behind them', async () => {
  const page = await openAsLin('/work', { host: 'android', query: 'pages=1' });
  await page.locator('.orvex-work-overview-card', { hasText: '三季报速览' }).tap();
  const layer = page.frameLocator('.local-host-layer');
  await layer.getByRole('tab', { name: /^动态/ }).waitFor();
  // The phone closes the page, and what is written there waits for the next one.
  const box = layer.locator('.orvex-work-unified-composer [contenteditable]');
  await box.tap();
  await page.keyboard.insertText('写到一半');
  await control('work', { projects: 1 });
  await layer.getByRole('button', { name: '返回' }).tap();
  await page.locator('.orvex-work-overview-card', { hasText: '项目1' }).waitFor();
  expect(await page.locator('.local-host-layer').count()).toBe(0);
  await page.locator('.orvex-work-overview-card', { hasText: '三季报速览' }).tap();
  await box.getByText('写到一半').waitFor();
});

it('gives the chat its own partner back after a project and an expert’s conversation', async () => {
  const { id, chats } = await projectCalled('白酒龙头研究');
  const page = await openAsLin('/experts/exp-fund');
  const go = (route: string) => page.evaluate((hash) => void (location.hash = hash), route);
  await page.getByRole('button', { name: /召唤/ }).first().tap();
  const partner = page.locator('.orvex-composer-shell', { hasText: '基金顾问' });
  await partner.waitFor();
  await go(`/work/chat/${id}/${chats[0].id}`);
  await page.waitForSelector('.orvex-work-unified-composer >> text=Zolt Orvex');
  await go('/zoltGPT/true');
  await partner.waitFor();
  await go(`/work/chat/${id}/${chats[0].id}/agent/exp-equity/work-1`);
  await page.waitForSelector('.orvex-work-agent-chat .orvex-composer-shell');
  await go('/zoltGPT/true');
  await partner.waitFor();
});

it('shows an earlier message in its place, and leads back to the newest', async () => {
  const { id, chats } = await projectCalled('白酒龙头研究');
  const route = `/work/chat/${id}/${chats[0].id}`;
  const page = await openAsLin(route);
  const rows = page.locator('[data-work-message-id]');
  await expect.poll(() => rows.count()).toBe(50);
  await page.getByText('加载更早消息').tap();
  await expect.poll(() => rows.count()).toBe(100);
  const messageId = (await rows.nth(20).getAttribute('data-work-message-id'))!;
  await page.evaluate((hash) => void (location.hash = hash), `${route}?messageId=${messageId}`);
  await page.waitForSelector(`.is-location-target[data-work-message-id="${messageId}"]`);
  await page.waitForSelector('text=正在查看历史消息');
  const { y } = (await page.locator(`[data-work-message-id="${messageId}"]`).boundingBox())!;
  expect(y).toBeGreaterThan(100);
  expect(y).toBeLessThan(700);
  await page.getByText('加载更新消息').tap();
  await expect.poll(() => rows.count()).toBe(100);
  expect((await sent('group-chats/*/read')).length).toBeLessThan(3);
  await page.getByText('回到最新消息', { exact: true }).tap();
  await page.getByText('正在查看历史消息').waitFor({ state: 'detached' });
  expect(page.url()).not.toContain('messageId');
  await expect.poll(async () => (await rows.last().boundingBox())!.y).toBeLessThan(844);
});

it('tells how far to-dos are wherever their plan stands, and pulls nobody back to what he has left', async () => {
  await control('agent', { eventGapMs: 1 });
  await control('work', { stepMs: 600 });
  const page = await openAsLin('/work');
  await page.getByRole('button', { name: '更多项目操作：三季报速览' }).tap();
  await page.getByText('新建任务').tap();
  await page.waitForSelector('text=还没有对话');
  await write(page, '比较贵州茅台和五粮液');
  const plan = page.locator('.orvex-work-message-task-card');
  await plan.waitFor();
  const { id, chats } = await projectCalled('三季报速览');
  await control('work', { chatId: chats[0].id, messages: 60 });
  await expect.poll(() => plan.getByText('待复核').count()).toBe(4);

  await control('faults', [{ match: '/api/v1/group-chats', method: 'POST', delayMs: 700, times: 1 }]);
  await page.getByRole('button', { name: '返回' }).tap();
  await page.locator('.orvex-work-overview-card', { hasText: '三季报速览' }).tap();
  await write(page, '看看宁德时代');
  await page.getByRole('button', { name: '返回' }).tap();
  await page.locator('.orvex-work-overview-card', { hasText: '债券风险排查' }).tap();
  await expect.poll(async () => (await sent('group-chats/summary')).length).toBe(1);
  await page.getByRole('tab', { name: /^任务/ }).tap();
  await page.getByRole('button', { name: /^更多任务操作/ }).tap();
  await page.getByText('删除任务').tap();
  await page.getByText('确认删除').tap();
  await page.getByRole('tab', { name: /^动态/ }).tap();
  await page.locator('.orvex-work-log__entry').first().tap();
  await page.waitForSelector('text=任务不存在或已删除');
  await page.tap('text=进入项目');
  await page.getByRole('tab', { name: /^动态/ }).waitFor();
  expect(page.url()).not.toContain(id);
});
