// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { downloadAnswerFile, downloadFileName } from './downloadAnswerFile';

afterEach(() => {
  vi.unstubAllGlobals();
  delete window.zlobject;
});

it.each([
  ['/files/a%20b.pdf?x=1/2', 'a b.pdf'],
  ['/files/100%.pdf', '100%.pdf'],
  ['/files/', 'ZoltOrvex'],
])('names the file at %s', (url, name) => {
  expect(downloadFileName(url)).toBe(name);
});

it('hands the file to the host', async () => {
  const downOrvexFile = vi.fn();
  window.zlobject = { downOrvexFile } as unknown as typeof window.zlobject;
  await downloadAnswerFile('/trellin/estuary/c1/project/a.csv', 'Table.csv');
  expect(downOrvexFile).toHaveBeenCalledWith(
    'Table.csv',
    'http://localhost:3000/trellin/estuary/c1/project/a.csv',
  );
});

it('says that a table could not be fetched, and keeps the session from other hosts', async () => {
  const fetch = vi.fn(async () => new Response('', { status: 404 }));
  vi.stubGlobal('fetch', fetch);
  await expect(downloadAnswerFile('https://other.example/a.csv')).rejects.toThrow('Download csv failed: 404');
  expect(fetch).toHaveBeenCalledWith('https://other.example/a.csv', { headers: {} });
});
