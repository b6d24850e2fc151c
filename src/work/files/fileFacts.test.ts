// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { fileAgeText, fileSizeText } from './fileFacts';
import { checkedStoragePath, projectFilePath } from './storagePath';

// The refusals below are compared with Chinese text, so the language must be set before the cases
// run.
initTranslations('zh-CN');

it.each([
  [1536, '1.5 KB'],
  [2_097_152, '2 MB'],
  [1023, '1023 B'],
  ['2048', '2 KB'],
  [0, ''],
  [undefined, ''],
])('writes a size of %s as "%s"', (size, text) => {
  expect(fileSizeText(size)).toBe(text);
});

it('has no age for a time that is none', () => {
  expect(fileAgeText('yesterday')).toBe('—');
});

// The first path loses its spaces and leading slash, and its "project/" isn't doubled; the second
// had no prefix and gains one.
it.each([
  [' /project/a/报告.pdf ', 'project/a/报告.pdf'],
  ['a.pdf', 'project/a.pdf'],
])('finds %s in its project', (path, found) => {
  expect(projectFilePath(path)).toBe(found);
});

// Empty parts, "." and ".." are refused wherever they stand.
it.each(['', '..', 'a/../../b', 'project/./a', 'a//b', 'a\\..\\b', 'project/'])(
  'refuses the path "%s"',
  (path) => {
    expect(() => projectFilePath(path)).toThrow('文件路径无效');
    if (path !== 'project/') expect(() => checkedStoragePath(path)).toThrow('文件路径无效');
  },
);
