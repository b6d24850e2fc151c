import { expect, it } from 'vitest';
import { backStepOf, folderQuery, nativeFolderQuery, readPlace } from './libraryAddress';

const place = (query: string) => readPlace(new URLSearchParams(query));

it.each([
  ['', '资料库', false],
  ['path=a/b', 'b', true],
  ['path=a&folderTitle=Chapters&folderTitlePath=a', 'Chapters', true],
  ['path=a&folderTitle=Chapters&folderTitlePath=b', 'a', true],
  ['folderTitle=文件夹&folderTitlePath=', '资料库', false],
  ['orvexMenuShortcut=1', '资料库', true],
])('reads "%s"', (query, title, hasBack) => expect(place(query)).toMatchObject({ title, hasBack }));

it.each([
  ['orvexFilesNativeEntry=list&orvexFilesNativePath=a/b&path=a/b', 'close-page'],
  ['orvexFilesNativeEntry=list&orvexFilesNativePath=a/b&path=a/b/c', 'parent'],
  ['orvexFilesNativeEntry=preview&orvexFilesPreview=x&path=a', 'close-page'],
  ['path=a&orvexMenuShortcut=1', 'parent'],
  ['orvexMenuShortcut=1&orvexFilesEntry=tab', 'host'],
  ['orvexFilesEntry=tab', 'stay'],
  ['', 'router'],
])('goes back from "%s": %s', (query, step) => expect(backStepOf(place(query))).toBe(step));

it('opens a folder of either source, in place and as a page of its own', () => {
  const query = new URLSearchParams('source=cloud&folders=1&orvexFilesEntry=tab');
  const folder = { source: 'local', path: 'a/b' } as const;
  expect(`${folderQuery(query, folder)}`).toBe(
    'source=local&orvexFilesEntry=tab&path=a%2Fb&folderTitle=b&folderTitlePath=a%2Fb',
  );
  expect(readPlace(nativeFolderQuery(query, folder))).toMatchObject({
    nativePath: 'a/b',
    isTab: false,
    source: 'local',
  });
});
