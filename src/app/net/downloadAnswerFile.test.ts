// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { downloadAnswerFile, downloadFileName, nameToSave } from './downloadAnswerFile';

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

it.each([
  ['清洗后的日线', '/a/data_wrangle_1.csv?x=1', '清洗后的日线.csv'],
  ['年报.PDF', '/a/1', '年报.pdf'],
  ['录音.mp3', '/get.php', '录音.mp3'],
  ['营收'.repeat(100), '/a/1.csv', `${'营收'.repeat(33)}.csv`],
])('saves %s from %s', (name, url, saved) => {
  expect(nameToSave(name, url)).toBe(saved);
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
