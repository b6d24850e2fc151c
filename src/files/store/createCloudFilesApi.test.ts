import { expect, it, vi } from 'vitest';
import { createCloudFilesApi, uniqueEntryName } from './createCloudFilesApi';

const page = (paths: string[], cursor?: string, more = {}) => ({
  data: { items: paths.map((path) => ({ path, name: path, type: 'file', ...more })) },
  pagination: { has_more: !!cursor, next_cursor: cursor },
});

it('joins the pages of a folder; what two of them name stands once, as the later one has it', async () => {
  const request = vi
    .fn()
    .mockResolvedValueOnce(page(['a', 'b'], 'two'))
    .mockResolvedValueOnce(page(['a', 'c'], undefined, { size: 2 }));
  const entries = await createCloudFilesApi(request).tree('x');
  expect(entries.map(({ id, size }) => [id, size])).toEqual([
    ['a', 2],
    ['b', undefined],
    ['c', 2],
  ]);
  expect(request.mock.calls.map(([, , { query }]) => query)).toEqual([
    { path: 'x' },
    { path: 'x', cursor: 'two' },
  ]);
});

it.each([
  ['a cursor that comes again', page(['a'], 'same'), '文件列表未完整加载，请重试'],
  ['a reply without a list', { data: {} }, '文件夹数据异常，请重试'],
])('hands out no part of a folder for %s', async (_name, reply, message) => {
  await expect(createCloudFilesApi(async () => reply).tree()).rejects.toThrow(message);
});

it.each([
  ['报告.pdf', '报告.pdf 报告(1).pdf', '报告(2).pdf'],
  ['报告(3).pdf', '报告(3).pdf', '报告(4).pdf'],
  ['.env', '.env', '.env(1)'],
  ['a', 'b', 'a'],
])('finds a free name for %s beside %s', (name, taken, free) => {
  expect(uniqueEntryName(name, new Set(taken.split(' ')))).toBe(free);
});

it('copies into a project only from and to places within', async () => {
  const request = vi.fn().mockResolvedValue({});
  const { copyLibraryFileToProject } = createCloudFilesApi(request);
  for (const path of ['', '/a', '../a', 'a//b', 'a\\..\\b'])
    await expect(copyLibraryFileToProject('p1', path, 'a')).rejects.toThrow('文件路径无效');
  expect(request).not.toHaveBeenCalled();
  await copyLibraryFileToProject('p1', '周报/a.md', 'a.md');
  expect(request.mock.calls[0][2]).toEqual({
    body: {
      source: { type: 'path', repo_id: 'personal-space', path: '周报/a.md' },
      target: { type: 'path', repo_id: 'p1', path: 'a.md' },
    },
  });
});
