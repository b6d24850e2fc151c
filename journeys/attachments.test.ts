/*
 * Follows files from the chooser to the list of attachments, through storages, failures, removal
 * and a renewed session. Uploads take turns, and several tests rely on that: a setting or fault
 * changed between two files applies to the next one. A row's text tells its state, so the tests
 * wait for that text before they go on.
 */
import type { Page } from 'playwright-core';
import { expect, it } from 'vitest';
import { attach } from './conversation';
import { useWorld } from './harness';

const { open, control, requests } = useWorld();

const files = (page: Page) => page.locator('.files-box .doc-item');
/**
 * Matches a part of the text, so the names in one test must not contain each other.
 */
const row = (page: Page, name: string) => files(page).filter({ hasText: name });

it('serves every storage, one of them also without the digest of the browser', async () => {
  const page = await open({ host: 'none' });
  const storages = ['orvex', 'azure', 'minio', 'cos', 'cos'];
  await control('uploads', { provider: storages[0] });
  await attach(page, ...storages.map((_, index) => `${index}.pdf`));
  // Each file asks for its storage when its turn comes.
  for (const index of storages.keys()) {
    // At this point the file has its storage, and the setting for the next one can be changed.
    await row(page, `${index}.pdf`).getByText('正在解析...').waitFor();
    // After file 0 comes 'azure'; after file 4 the list is at its end and 'orvex' is set again.
    await control('uploads', { provider: storages[index + 1] ?? 'orvex' });
    // File 3 is the first for 'cos' and has gone through with the digest. Removing it now makes
    // file 4 take the other way to the same storage.
    if (index === 3) {
      await page.evaluate(() => Object.defineProperty(Crypto.prototype, 'subtle', { value: undefined }));
    }
  }
  await expect.poll(() => files(page).getByText('PDF · ').count()).toBe(5);
  // The browser's preflight requests carry no file and would upset the order.
  const stored = (await requests('/storage/')).filter(({ method }) => method !== 'OPTIONS');
  // '/storage/azure/x' splits into '', 'storage', 'azure', 'x', so index 2 is the storage. The
  // first file is left out because it doesn't go through these addresses.
  expect(stored.map(({ path }) => path.split('/')[2])).toEqual(storages.slice(1));
});

it('tries a failed file again when it is chosen again', async () => {
  const page = await open({ host: 'none' });
  // Five failures for five files; none is left when the first file is chosen again.
  await control('faults', [{ match: '/api/orvex/', status: 500, times: 5 }]);
  await attach(page, 'a.pdf', 'b.pdf', 'c.pdf', 'd.pdf', 'e.pdf');
  await row(page, 'e.pdf').getByText('文件上传失败').waitFor();
  await attach(page, 'a.pdf');
  await row(page, 'a.pdf').getByText('PDF · ').waitFor();
  // The second choice takes the place of the failed row instead of adding a sixth.
  expect(await files(page).count()).toBe(5);
});

it('stops a removed upload and goes on with the next', async () => {
  const page = await open({ host: 'none' });
  await control('faults', [{ match: '/api/orvex/', delayMs: 60_000, times: 1 }]);
  await attach(page, 'a.pdf', 'b.pdf');
  // One request although two files were chosen: the second waits for its turn.
  await expect.poll(() => requests('/api/orvex/')).toHaveLength(1);
  await row(page, 'a.pdf').getByLabel('删除文件').tap();
  // The first request would hang for a minute, so this row can finish in time only if the removal
  // frees the turn.
  await row(page, 'b.pdf').getByText('PDF · ').waitFor();
  expect(await files(page).count()).toBe(1);
});

it('fails what an earlier session was uploading', async () => {
  const page = await open({
    host: 'android',
    // The page must find this object when it starts, hence the init script. It answers with JSON
    // text, not with an object.
    prepare: (one) =>
      one.addInitScript(() => {
        const abilities = { multiple: true, accept: true, capture: true };
        const protocol = { protocol: 'orvex-file-chooser', version: 1, delivery: 'file-input' };
        window.orvexFileChooser = { getCapabilities: () => JSON.stringify({ ...protocol, ...abilities }) };
      }),
  });
  await control('faults', [{ match: '/api/orvex/', delayMs: 60_000, times: 1 }]);
  await attach(page, 'a.pdf');
  await expect.poll(() => requests('/api/orvex/')).toHaveLength(1);
  // Renews the session while the upload still hangs; the file must then show as failed instead of
  // waiting on.
  await page.evaluate(() => window.zlobject?.refreshSession?.());
  await row(page, 'a.pdf').getByText('文件上传失败').waitFor();
});
