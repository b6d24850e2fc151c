// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { entryModifiedAt, fileKindOf, sortEntries, validateFolderName } from './FileEntry';
import { formatEntrySize, formatRelativeTime } from './entryTexts';

const file = (name: string, more = {}) => ({ id: name, path: name, name, type: 'file', ...more });

it.each([
  [{ update_at: '1700000000' }, 1_700_000_000_000],
  [{ update_at: 1_700_000_000_000 }, 1_700_000_000_000],
  [{ updated_at: '2024-03-01 09:30' }, new Date(2024, 2, 1, 9, 30).getTime()],
  [{ update_at: 1, last_modified: '2024-03-01T00:00:00.000Z' }, Date.UTC(2024, 2, 1)],
  [{ update_at: 'soon', modified_at: '' }, null],
])('reads the time in %j', (times, time) => expect(entryModifiedAt(file('a', times))).toBe(time));

it.each([
  ['title', '第2章 第10章 a2.PNG a10.txt b.csv'],
  ['time', '第10章 第2章 a10.txt a2.PNG b.csv'],
  ['type', '第2章 第10章 a2.PNG b.csv a10.txt'],
] as const)('sorts by %s, folders first', (key, order) => {
  const entries = [
    file('b.csv'),
    file('a10.txt', { update_at: 1_700_000_002 }),
    file('a2.PNG', { update_at: 1_700_000_001 }),
    file('第10章', { type: 'dir', update_at: 1 }),
    file('第2章', { type: 'folder' }),
  ];
  const names = sortEntries(entries, key).map(({ name }) => name);
  expect(names.join(' ')).toBe(order);
});

it('knows pictures and tables by their endings', () => {
  const kinds = ['a.JPG', 'a.b.csv', 'csv', 'a.svg'].map((name) => fileKindOf(file(name)).key);
  expect(kinds).toEqual(['image', 'table', 'table', 'file']);
});

it.each(['', ' ', '..', 'a/b', 'a\\b', 'a\tb'])('refuses the name %j', (name) => {
  expect(() => validateFolderName(name)).toThrow(/^(请输入|名称不能)/);
});

it.each([
  [undefined, '0 B'],
  [1023, '1023 B'],
  [1536, '2 KB'],
  [1_048_575, '1024 KB'],
  [1_572_864, '1.5 MB'],
])('writes %s bytes as %s', (size, text) => expect(formatEntrySize(size)).toBe(text));

const now = new Date(2026, 0, 5, 0, 0, 30).getTime();
it.each([
  [now - 30_000, '刚刚'],
  [new Date(2026, 0, 4, 23, 50), '昨天 23:50'],
  [new Date(2026, 0, 5, 18, 0), '今天 18:00'],
  [new Date(2026, 0, 3, 7, 5), '01-03 07:05'],
  [new Date(2025, 11, 31, 8, 5), '2025-12-31 08:05'],
  [0, ''],
  ['nonsense', ''],
])('writes the time %s as %s', (time, text) => {
  expect(formatRelativeTime(time instanceof Date ? time.getTime() : time, now)).toBe(text);
});
