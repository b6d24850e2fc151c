import { expect, it } from 'vitest';
import { useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open, control, requests, address } = useWorld();

const CLONE = '/api/trellin/pan/files/clone';

interface ProjectEntry {
  id: string;
  name: string;
  chats: { id: string }[];
}

async function projectCalled(name: string): Promise<ProjectEntry> {
  const projects = (await (await fetch(new URL('/local/work', address()))).json()) as ProjectEntry[];
  return projects.find((one) => one.name === name) ?? expect.fail(`There is no project ${name}.`);
}

/** As somebody who knows the work area. */
const openAsLin = (route: string) =>
  open({
    route,
    prepare: (page) =>
      page.addInitScript(() => localStorage.setItem('orvex_work_role:v2:100238', 'fundEquity')),
  });

it('saves a delivered file to the library, under a free name, and shares it', async () => {
  const { id } = await projectCalled('三季报速览');
  const page = await openAsLin(`/work/project/${id}`);
  await page.getByRole('tab', { name: /资产/ }).tap();
  const file = page.locator('.orvex-work-deliverable').first();
  const choose = async (action: string) => {
    await file.getByRole('button', { name: /更多文件操作/ }).tap();
    await page.locator('[role=dialog]').getByText(action, { exact: true }).tap();
  };

  // One can write about a file while reading it.
  await file.getByText('走势小结.docx').tap();
  const preview = page.getByRole('dialog', { name: '预览 走势小结.docx' });
  await preview.getByText('20 日均线').first().waitFor();
  const field = page.locator('.orvex-work-unified-composer [contenteditable]');
  await field.tap();
  await page.keyboard.insertText('这份小结');
  await field.getByText('这份小结').waitFor();
  const { y, height } = (await preview.boundingBox())!;
  expect(y + height).toBeLessThanOrEqual(
    (await page.locator('.orvex-work-unified-composer').boundingBox())!.y + 1,
  );
  // A touch beside the box ends writing.
  await page.tap('.wm-modal-mask');
  await page.goBack();
  await preview.waitFor({ state: 'detached' });

  // An expired session is told with status 200: the file hasn't been copied.
  await control('faults', [
    { match: CLONE, status: 200, body: { code: 10010, message: '会话已过期' }, times: 1 },
  ]);
  await choose('保存到资料库');
  await page.tap('text=保存到此目录');
  await page.waitForSelector('[role=alert] >> text=登录信息已过期');
  await page.tap('text=保存到此目录');
  await page.waitForSelector('text=已保存到资料库');

  await choose('保存到资料库');
  await page.tap('text=保存到此目录');
  await page.waitForSelector('text=当前目录已有');
  await page.tap('text=确认保存');
  await expect.poll(async () => (await requests(CLONE)).length).toBe(3);
  const targets = (await requests(CLONE)).map(({ body }) => {
    const { source, target } = body as { source: { repo_id: string }; target: { path: string } };
    expect(source.repo_id).toBe(id);
    return target.path;
  });
  expect(targets[0]).toBe(targets[1]);
  expect(targets[2]).toMatch(/\(1\)\.\w+$/);

  await choose('分享');
  await page.waitForSelector('[role=dialog] .file-share');
  await page.waitForSelector('button:enabled:has-text("微信好友")');
});

it('adds the expert whom a plan lacks', async () => {
  const { id, chats } = await projectCalled('债券风险排查');
  const page = await openAsLin(`/work/chat/${id}/${chats[0].id}/details`);
  const todo = page.locator('.orvex-work-pending', { hasText: '加入项目后继续' });
  await todo.getByLabel('选择加入的专家').selectOption({ label: '合规顾问' });
  await todo.getByText('加入并继续').tap();
  await todo.waitFor({ state: 'detached' });
});

it('looks after the cloud library, and chooses files from it', async () => {
  const page = await open();
  await page.waitForSelector('#zolt-orvex-textarea');
  await drawOwnScreen(page, 'cloudLibraryScreen.tsx');
  await page.tap('text=Manage');
  const rows = page.locator('.orvex-files__entry');
  const offer = async (name: string, action: string) => {
    await rows
      .filter({ hasText: name })
      .getByRole('button', { name: /更多操作/ })
      .tap();
    await page.locator('[role=dialog]').getByText(action, { exact: true }).tap();
  };
  await page.fill('input[type=search]', '茅台研究简报.PDF');
  await expect.poll(() => rows.count()).toBe(1);
  await offer('研究简报.pdf', '移动');
  await page.tap('text=客户');
  await page.tap('text=移动到此目录');
  await page.waitForSelector('text=操作成功');

  await offer('研究简报.pdf', '删除');
  await page.waitForSelector('text=确定删除「贵州茅台研究简报.pdf」吗？');
  await page.getByRole('button', { name: '删除', exact: true }).tap();
  await rows.filter({ hasText: '茅台研究简报.pdf' }).waitFor({ state: 'detached' });
  await page.tap('.orvex-work-trail >> text=资料库');
  await page.tap('.orvex-work-cloud__head [aria-label=关闭]');

  await page.tap('text=Choose');
  await rows.filter({ hasText: '研究简报.docx' }).first().tap();
  await page.tap('text=已选择 1 个文件');
  expect(await page.getByRole('button', { name: /更多操作/ }).count()).toBe(0);
});
