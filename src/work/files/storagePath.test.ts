// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { checkedStoragePath, projectFilePath } from './storagePath';

// Error texts come from the translations, and the expected one is Chinese.
initTranslations('zh-CN');

// With or without "project/" in front, a path ends up with it exactly once.
it.each([
  [' /project/a/报告.pdf ', 'project/a/报告.pdf'],
  ['a.pdf', 'project/a.pdf'],
])('finds %s in its project', (path, found) => {
  expect(projectFilePath(path)).toBe(found);
});

// A backslash separates parts too, so the ".." in 'a\\..\\b' is found.
it.each(['', '..', 'a/../../b', 'project/./a', 'a//b', 'a\\..\\b', 'project/'])(
  'refuses the path "%s"',
  (path) => {
    expect(() => projectFilePath(path)).toThrow('文件路径无效');
    if (path !== 'project/') expect(() => checkedStoragePath(path)).toThrow('文件路径无效');
  },
);
