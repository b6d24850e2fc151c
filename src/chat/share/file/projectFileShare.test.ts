// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { fileShareLink, resolveFileShareTarget, sharedFileName } from './projectFileShare';

const inProject = '/trellin/estuary/c1/project/a%20b/report.csv';
const known = { contextId: 'c1', path: 'project/a b/report.csv' };
const foreign = 'https://other.example/trellin/estuary/c1/project/a.csv';

it.each([
  ['an address', { url: `${inProject}/` }, { ...known, url: `${inProject}/` }],
  ['a file elsewhere', { url: foreign }, null],
  ['a place in the project', { url: 'project/a b/report.csv' }, null],
  [
    'the same in a known conversation',
    { url: 'file:///Project/a b/report.csv?x#y', currentContextId: 'c1' },
    { ...known, url: inProject },
  ],
  [
    'what the agent wrote, before the viewer changed it',
    { originalUrl: '/project/a b/report.csv', url: `${PRODUCT_ORIGIN}${inProject}` },
    { ...known, url: inProject },
  ],
  [
    'a repository of its own',
    { url: inProject, resourceRepoId: 'r', currentContextId: 'c2' },
    { ...known, contextId: 'r', url: inProject },
  ],
  ['an own address that is no file', { url: '/zoltGPT' }, null],
])('finds the file to share by %s', (_name, source, target) => {
  expect(resolveFileShareTarget(source)).toEqual(target);
});

it('links to a shared file, and names only harmless conversations', () => {
  const page = `${PRODUCT_ORIGIN}/Zolt.A2A.OrvexChat.App/#/ShareFile?shareId=%2Ftrellin%2Ffiles%2F1%2Fa%2520b.csv`;
  const shareId = '/trellin/files/1/a%20b.csv';
  expect(fileShareLink(shareId, 'c-1.x')).toBe(`${page}&contextId=c-1.x`);
  expect(fileShareLink(shareId, 'a/b')).toBe(page);
  expect(fileShareLink('', 'c1')).toBe('');
  expect(sharedFileName(PRODUCT_ORIGIN + shareId)).toBe('a b.csv');
  expect(sharedFileName(inProject)).toBe('report.csv');
  expect(sharedFileName('/zoltGPT')).toBe('');
});
