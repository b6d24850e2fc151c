import { IDBFactory } from 'fake-indexeddb';
import 'fake-indexeddb/auto';
import { beforeEach, expect, it, vi } from 'vitest';
import {
  createLocalFolder,
  deleteLocalEntry,
  importLocalFiles,
  listLocalEntries,
  moveLocalEntry,
} from './localEntries';

const ME = 'lin.yue';
const file = (name: string, size = 1) =>
  Object.defineProperty(new File(['x'], name), 'size', { value: size });
const entry = (path: string, type = 'file') => ({ id: '', name: '', path, type });

async function pathsOf(owner = ME, folder = ''): Promise<string[]> {
  const entries = await listLocalEntries(owner, folder);
  const below = entries.filter(({ type }) => type === 'directory').map(({ path }) => pathsOf(owner, path));
  return [...entries.map(({ path }) => path), ...(await Promise.all(below)).flat()].sort();
}

beforeEach(async () => {
  vi.stubGlobal('indexedDB', new IDBFactory());
  await createLocalFolder(ME, '', ' 研究 ');
  await importLocalFiles(ME, '研究', [file('a.pdf')]);
});

it('keeps apart what belongs to different people', async () => {
  await createLocalFolder('lin.yue2', '', 'b');
  await createLocalFolder('lin', '', 'c');
  expect(await pathsOf()).toEqual(['研究', '研究/a.pdf']);
  expect(await listLocalEntries(ME)).toMatchObject([{ name: '研究', item_count: 1 }]);
});

it.each<[string, File[], string]>([
  ['a name that is taken', [file('b.pdf'), file('a.pdf')], '同级已存在：a.pdf'],
  ['a name that comes twice', [file('b.pdf'), file('b.pdf')], '重复文件：b.pdf'],
  ['a file that is too large', [file('b.pdf'), file('c.pdf', 31_457_281)], 'c.pdf 超过 30 MB，无法导入'],
])('keeps nothing of an import with %s', async (_name, files, message) => {
  await expect(importLocalFiles(ME, '研究', files)).rejects.toThrow(message);
  expect(await pathsOf()).toEqual(['研究', '研究/a.pdf']);
});

it('moves a folder with all that lies below it', async () => {
  await createLocalFolder(ME, '', 'b');
  const [before] = await listLocalEntries(ME, '研究');
  await moveLocalEntry(ME, entry('研究', 'directory'), 'b/研究2 ');
  expect(await pathsOf()).toEqual(['b', 'b/研究2', 'b/研究2/a.pdf']);
  const [after] = await listLocalEntries(ME, 'b/研究2');
  expect(after).toMatchObject({ size: 1, last_modified: before.last_modified });
});

it.each([
  ['where it is', entry('研究', 'directory'), '研究', '请选择其他位置或名称'],
  ['into itself', entry('研究', 'directory'), '研究/b/研究', '不能移动到自身或子文件夹'],
  ['into a folder that is gone', entry('研究/a.pdf'), 'b/a.pdf', '目标文件夹不存在'],
  ['onto another one', entry('研究/a.pdf'), '研究', '目标位置已存在同名文件或文件夹'],
  ['when it is gone', entry('b'), 'c', '文件或文件夹不存在，请刷新'],
])('refuses to move an entry %s', async (_name, moved, path, message) => {
  await expect(moveLocalEntry(ME, moved, path)).rejects.toThrow(message);
  expect(await pathsOf()).toEqual(['研究', '研究/a.pdf']);
});

it('deletes a folder with its content, and nothing that only begins like it', async () => {
  await createLocalFolder(ME, '', '研究2');
  expect(await deleteLocalEntry(ME, entry('研究'))).toBe(true);
  expect(await deleteLocalEntry(ME, entry('研究'))).toBe(false);
  expect(await pathsOf()).toEqual(['研究2']);
  await expect(createLocalFolder(ME, '研究', 'c')).rejects.toThrow('目标文件夹不存在');
  await expect(importLocalFiles(ME, '研究', [file('a')])).rejects.toThrow('目标文件夹不存在');
});

it.each([
  ['has no database', () => undefined],
  [
    'forbids to look at it',
    () => {
      throw new DOMException('denied', 'SecurityError');
    },
  ],
])('says that a device which %s keeps no files', async (_name, get) => {
  vi.unstubAllGlobals();
  vi.spyOn(globalThis, 'indexedDB', 'get').mockImplementation(get as () => never);
  await expect(listLocalEntries(ME)).rejects.toThrow('当前环境不支持本地文件存储');
});
