import type { Locator, Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { sampleFile } from '../local/agent/files/samples';
import { answered, ask } from './conversation';
import { toast, useWorld } from './harness';

const { open, control, requests } = useWorld();

async function importFiles(page: Page, ...names: string[]): Promise<void> {
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: '导入文件' }).first().tap();
  const files = names.map((name) => ({ name, mimeType: '', buffer: Buffer.from(sampleFile(name)!.body) }));
  await (await chooser).setFiles(files);
}

it('opens every kind of file that an answer delivers', async () => {
  const page = await open();
  await ask(page, '样例文件');
  await answered(page);
  await page.getByRole('tab', { name: '全部 11' }).tap();
  await page.getByRole('button', { name: '展开剩余 8 个' }).tap();
  const view = async (name: string) => {
    await page.getByRole('button', { name, exact: true }).tap();
    return page.getByRole('dialog', { name: '文件详情' });
  };
  const close = () => page.keyboard.press('Escape');

  const report = await view('年度报告.pdf');
  await report.getByText('第一页').waitFor();
  await page.evaluate(() => {
    const pages = document.querySelector('.RemotePdf-viewerWrap')!;
    pages.scrollTop = pages.scrollHeight;
  });
  await report.getByText('第三百页').waitFor();
  expect(await report.locator('canvas').count()).toBeLessThanOrEqual(8);
  await close();

  const holdings = await view('持仓明细.xlsx');
  await holdings.getByRole('cell', { name: '000001', exact: true }).waitFor();
  await holdings.getByText('为保证预览性能，仅显示前 300 行。').waitFor();
  await holdings.getByRole('tab', { name: '行业分布' }).tap();
  await holdings.getByRole('cell', { name: '90.00%' }).waitFor();
  await close();

  await (await view('成交记录.csv')).getByText('平安银行').waitFor();
  await close();

  const note = await view('研究简报.docx');
  await note.getByText('估值与同业').waitFor();
  await note.locator('img[src^="data:image/png"]').waitFor();
  await close();

  const strange = await view('外来.docx');
  await strange.getByText('正文到此为止。').waitFor();
  await strange.getByText('点此领取').tap();
  expect(await strange.locator('a[href^="javascript"], iframe').count()).toBe(0);
  expect(await page.title()).not.toBe('taken');
  await close();

  const minutes = await view('纪要.doc');
  await minutes
    .frameLocator('iframe')
    .getByText(/^纪要.doc \(/)
    .waitFor();
  await close();

  // The session ends while the conversation stays open: the file comes with the next one.
  await control('expire');
  await (await view('说明.txt')).getByText('本目录的文件用于演示，数据并非真实。').waitFor();
});

it('keeps files on the phone, each user’s apart', async () => {
  const page = await open({ route: '/files?source=local' });
  await page.getByRole('button', { name: '新建文件夹' }).tap();
  await page.getByLabel('文件夹名称').fill('研究');
  await page.getByRole('button', { name: '创建' }).tap();
  await importFiles(page, '说明.txt', 'K线.png');
  await toast(page, '已拷贝 2 个文件到本地文件夹');
  await importFiles(page, '成交记录.csv', '说明.txt');
  await toast(page, '同级已存在：说明.txt');
  expect(await page.getByText('成交记录.csv').count()).toBe(0);

  const touch = await page.context().newCDPSession(page);
  const hold = async (pressed: Locator, shown: Locator) => {
    await pressed.tap({ trial: true });
    const { x, y } = (await pressed.boundingBox())!;
    const touchPoints = [{ x: x + 20, y: y + 20 }];
    await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
    await shown.waitFor();
    await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  };
  for (const leave of [() => page.goBack(), () => page.keyboard.press('Escape')]) {
    const select = page.getByRole('button', { name: '选择', exact: true });
    await hold(page.getByRole('button', { name: '更多操作', exact: true }), select);
    await select.tap();
    await page.getByText('已选择 0 项').waitFor();
    await leave();
    await page.getByText('已选择 0 项').waitFor({ state: 'detached' });
  }

  const note = page.getByRole('button', { name: /^说明.txt/ });
  await hold(note, page.getByRole('button', { name: '移动文件' }));
  await page.getByRole('button', { name: '移动文件' }).tap();
  const picker = page.getByRole('dialog', { name: '移动到本地文件夹' });
  await picker.getByRole('button', { name: /^研究/ }).tap();
  await picker.getByText('/ 研究').waitFor();
  await picker.getByRole('button', { name: '移动到此处' }).tap();
  await toast(page, '已移动 1 项');

  await page.reload();
  await page.getByRole('button', { name: /^研究/ }).tap();
  await note.tap();
  await page.getByText('本目录的文件用于演示，数据并非真实。').waitFor();

  await control('user', { id: 'chen.hao' });
  await page.getByText('暂无文件').waitFor();
  await page.getByRole('heading', { name: '资料库' }).waitFor();
  expect(await page.getByText('说明.txt').count()).toBe(0);
});

it('takes a file of the cloud into a question, for as long as its owner is there', async () => {
  const page = await open({ route: '/files' });
  await control('expire');
  await page.getByRole('button', { name: '新建文件夹' }).tap();
  await page.getByLabel('文件夹名称').fill('研究');
  await page.getByRole('button', { name: '创建' }).tap();
  await page.getByRole('button', { name: /^研究/ }).waitFor();

  const folder = page.getByRole('button', { name: /^样例/ });
  await folder.tap();
  await page.getByRole('button', { name: /^研究简报.docx/ }).tap();
  const { width = 0 } = (await page.locator('.orvex-files__docx img').boundingBox()) ?? {};
  expect(width).toBeLessThan(390);
  await page.goBack();

  // A stranger's: its shape would lie over the top of the screen, and tell its author who reads.
  const asked: string[] = [];
  page.on('request', (request) => asked.push(new URL(request.url()).host));
  await page.getByRole('button', { name: /^外来.docx/ }).tap();
  await page.getByText('正文到此为止。').waitFor();
  expect((await page.locator('.orvex-files__docx svg').boundingBox())!.y).toBeGreaterThan(40);
  expect(asked).not.toContain('reader.example');
  await page.goBack();
  await page.getByRole('button', { name: /^成交记录.csv/ }).waitFor();
  await page.goBack();
  await folder.tap();
  await page.getByRole('button', { name: /^成交记录.csv/ }).tap();
  await page.getByRole('cell', { name: '000001' }).waitFor();
  await page.getByRole('button', { name: '文件更多操作', exact: true }).tap();
  await page.getByRole('button', { name: '添加到对话' }).tap();
  await page.locator('.composer-attachment', { hasText: '成交记录.csv' }).waitFor();
  await ask(page, '看看这个文件');
  const sentFiles = async () => JSON.stringify(await requests('/api/a2a'));
  await expect.poll(sentFiles, { timeout: 15_000 }).toContain('"fileId":"library-');

  // The message box may still hold its own.
  await page.locator('button.doc-item', { hasText: '成交记录.csv' }).tap();
  const preview = page.getByRole('dialog', { name: '成交记录.csv' });
  await preview.getByRole('cell', { name: '000001' }).waitFor();
  await control('user', { id: 'chen.hao' });
  await preview.waitFor({ state: 'detached' });
});

it('lets the phone ask for a folder, show the folders and upload a file for a question', async () => {
  const page = await open({ route: '/files?source=local', host: 'ios' });
  const name = page.locator('#local-host-folder input');
  const create = page.locator('#local-host-folder').getByText('完成');
  await page.getByRole('button', { name: '新建文件夹' }).tap();
  await name.fill('a/b');
  await create.tap();
  await page.getByText('名称不能包含路径分隔符或控制字符').waitFor();
  await name.fill('研究');
  await create.tap();
  await toast(page, '文件夹已创建');
  await importFiles(page, '说明.txt');
  await page.getByRole('button', { name: '打开文件夹' }).tap();
  await page.frameLocator('#local-host-drawer iframe').getByRole('button', { name: /^研究/ }).tap();
  await page.getByText('暂无文件').waitFor();
  expect(page.url()).toContain('source=local');

  await page.locator('.route-app-header-back-btn').tap();
  await page.getByRole('button', { name: /^说明.txt/ }).tap();
  await page.getByRole('button', { name: '文件更多操作', exact: true }).tap();
  await page.getByRole('button', { name: '添加到对话' }).tap();
  await page.locator('.composer-attachment', { hasText: '说明.txt' }).getByText('TXT · ').waitFor();
});
