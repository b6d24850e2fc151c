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
