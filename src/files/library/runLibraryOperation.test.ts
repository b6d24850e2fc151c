import { expect, it, vi } from 'vitest';
import { runLibraryOperation } from './runLibraryOperation';

const entry = (path: string, type = 'file') => ({ id: path, path, name: path.split('/').pop()!, type });
const move = vi.fn(async () => undefined);
const remove = vi.fn(async ({ path }: { path: string }) => {
  if (path === 'b') throw new Error('服务繁忙');
});
const library = { list: async () => [], createFolder: async () => undefined, move, remove };
const always = () => true;

it('deletes what it can, and tells what is left', async () => {
  const targets = ['a', 'b', 'c'].map((path) => entry(path));
  const result = await runLibraryOperation(library, { type: 'delete', targets }, {}, always);
  expect(result).toEqual({
    done: [targets[0], targets[2]],
    failed: [targets[1]],
    error: '已完成 2 项，服务繁忙',
  });
});

it('stops before the next one when the user has gone', async () => {
  remove.mockClear();
  const isCurrent = () => remove.mock.calls.length < 1;
  const operation = { type: 'delete', targets: [entry('a'), entry('c')] } as const;
  expect((await runLibraryOperation(library, operation, {}, isCurrent)).done).toHaveLength(1);
});

it.each([
  ['rename', entry('x/a'), { name: 'a' }, '名称或目标位置未变化'],
  ['rename', entry('a'), { name: 'a/b' }, '名称不能包含路径分隔符或控制字符'],
  ['move', entry('a'), {}, '请选择目标目录'],
  ['move', entry('a', 'dir'), { destination: 'a/b' }, '不能移动到自身或子文件夹'],
] as const)('refuses to %s %j to %j', async (type, target, input, error) => {
  move.mockClear();
  expect(await runLibraryOperation(library, { type, targets: [target] }, input, always)).toMatchObject({
    error,
  });
  expect(move).not.toHaveBeenCalled();
});
