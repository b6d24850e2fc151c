import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { type PageOptions, useWorld } from './harness';
import { drawOwnScreen } from './ownScreen';

const { open, control, requests } = useWorld();

async function openScreen(options: PageOptions = { host: 'none' }) {
  const page = await open(options);
  await page.waitForSelector('#zolt-orvex-textarea');
  await drawOwnScreen(page, './attachmentScreen.tsx');
  return page;
}

async function pick(page: Page, ...names: string[]) {
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: 'documents' }).tap();
  const files = names.map((name) => ({ name, mimeType: '', buffer: Buffer.from(`This is ${name}.`) }));
  await (await chooser).setFiles(files);
}

const row = (page: Page, name: string) => page.locator('.doc-item', { hasText: name });

it('uploads the files of a choice one after the other, and takes no more than five', async () => {
  const page = await openScreen();
  await pick(page, 'a.pdf', 'b.docx');
  await row(page, 'a.pdf').getByText('正在解析...').waitFor();
  expect(await row(page, 'b.docx').innerText()).toContain('正在上传 0%');
  await row(page, 'b.docx').getByText('DOCX · ').waitFor();
  expect(await row(page, 'a.pdf').innerText()).toContain('PDF · ');

  await pick(page, 'c', 'd', 'e', 'f');
  await page.getByText('最多上传五个文件').waitFor();
  expect(await page.locator('.doc-item').count()).toBe(2);
});

it('serves every storage, one of them also without the digest of the browser', async () => {
  const page = await openScreen();
  const upload = async (provider: string, name = `${provider}.pdf`) => {
    await control('uploads', { provider });
    await pick(page, name);
    await row(page, name).getByText('正在解析...').waitFor();
  };
  for (const provider of ['orvex', 'azure', 'minio', 'cos']) await upload(provider);
  await page.evaluate(() => Object.defineProperty(Crypto.prototype, 'subtle', { value: undefined }));
  await upload('cos', 'plain.pdf');
  await expect.poll(() => page.getByText('PDF · ').count(), { timeout: 10_000 }).toBe(5);
});

it('tries a failed file again when it is chosen again', async () => {
  const page = await openScreen();
  await control('faults', [{ match: '/api/orvex/', status: 500, times: 1 }]);
  await pick(page, 'a.pdf', 'b.pdf', 'c.pdf', 'd.pdf', 'e.pdf');
  await row(page, 'a.pdf').getByText('文件上传失败').waitFor();
  await pick(page, 'a.pdf');
  await row(page, 'a.pdf').getByText('PDF · ').waitFor();
  expect(await page.locator('.doc-item').count()).toBe(5);
});

it('stops a removed upload and goes on with the next', async () => {
  const page = await openScreen();
  await control('faults', [{ match: '/api/orvex/', delayMs: 60_000, times: 1 }]);
  await pick(page, 'a.pdf', 'b.pdf');
  await expect.poll(() => requests('/api/orvex/')).toHaveLength(1);
  await row(page, 'a.pdf').getByLabel('删除文件').tap();
  await row(page, 'b.pdf').getByText('PDF · ').waitFor();
  expect(await page.locator('.doc-item').count()).toBe(1);
});

it('fails what an earlier session was uploading', async () => {
  const page = await openScreen({
    host: 'android',
    prepare: (one) =>
      one.addInitScript(() => {
        const abilities = { multiple: true, accept: true, capture: true };
        const protocol = { protocol: 'orvex-file-chooser', version: 1, delivery: 'file-input' };
        window.orvexFileChooser = { getCapabilities: () => JSON.stringify({ ...protocol, ...abilities }) };
      }),
  });
  await control('faults', [{ match: '/api/orvex/', delayMs: 60_000, times: 1 }]);
  await pick(page, 'a.pdf');
  await expect.poll(() => requests('/api/orvex/')).toHaveLength(1);
  await page.evaluate(() => window.zlobject?.refreshSession?.());
  await row(page, 'a.pdf').getByText('文件上传失败').waitFor();
});
