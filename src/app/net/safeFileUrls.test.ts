// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { normalizeProjectFileUrl, parseSharedFileUrl, sharedFileProjectUrl } from './safeFileUrls';
import { sessionHeadersFor } from './sessionHeadersFor';

const project = `${PRODUCT_ORIGIN}/trellin/estuary/c-1/project`;

it.each([
  [`${project}/a%20b/c.csv?x=1#y`, `${project}/a%20b/c.csv`],
  [`${project}/../c.csv`, ''],
  [`${project}/%252e%252e/c.csv`, ''],
  [`${project}/a%252Fb.csv`, ''],
  [`${PRODUCT_ORIGIN}/trellin/estuary/c 1/project/c.csv`, ''],
  ['https://elsewhere.example/trellin/estuary/c1/project/c.csv', ''],
  [project.replace('https://', 'https://user@').concat('/c.csv'), ''],
])('accepts %s as "%s"', (address, safe) => expect(normalizeProjectFileUrl(address)).toBe(safe));

it.each([
  ['c-1.x', '/trellin/estuary/c-1.x/project/a%20b.html'],
  ['a/b', null],
  ['', null],
])('finds where a shared file stood in the project of "%s"', (contextId, path) => {
  const url = `${PRODUCT_ORIGIN}/trellin/files/1/a%20b.html`;
  expect(sharedFileProjectUrl({ url, contextId })).toBe(path ? PRODUCT_ORIGIN + path : '');
  expect(sharedFileProjectUrl({ url: 'https://other.example/trellin/files/1/a.html', contextId })).toBe('');
});

it('reads the address of a shared file on our own origins only', () => {
  const { origin } = window.location;
  expect(parseSharedFileUrl('/trellin/files/7/a%20b.csv')).toEqual({
    fileId: '7',
    fileName: 'a b.csv',
    origin,
  });
  for (const address of [
    'https://elsewhere.example/trellin/files/7/a.csv',
    '/trellin/files/7/..%2fa',
    '/trellin/files/7',
  ]) {
    expect(parseSharedFileUrl(address)).toBeNull();
  }
});

it.each([
  ['/a.json', true],
  [`${PRODUCT_ORIGIN}/a.json`, true],
  [PRODUCT_ORIGIN.replace('https', 'http'), false],
  [`${PRODUCT_ORIGIN}.elsewhere.example/a.json`, false],
  ['//elsewhere.example/a.json', false],
  ['data:text/plain,a', false],
])('shows the session to "%s": %s', (address, isShown) => {
  window.history.replaceState(null, '', '?zolt.sessionid=s1');
  expect(sessionHeadersFor(address).zoltsessionid).toBe(isShown ? 's1' : undefined);
});
