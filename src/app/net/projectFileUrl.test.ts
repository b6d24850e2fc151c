// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it } from 'vitest';
import { PRODUCT_ORIGIN } from '~/app/base/settings';
import {
  chartJsonUrl,
  isChartDataFile,
  resolveProjectFileUrl,
  setContextIdSource,
  toAbsoluteUrl,
  withFileAccessParams,
} from './projectFileUrl';

const openPage = (address: string) => window.history.replaceState(null, '', address);

beforeEach(() => setContextIdSource(() => 'c1'));
afterEach(() => {
  openPage('/');
  localStorage.clear();
});

const inProject = (path: string) => `/trellin/estuary/c1/project/${path}`;

it.each([
  ['project/a/b.csv', inProject('a/b.csv')],
  ['file:///project/a b.csv?x=1', inProject('a%20b.csv')],
  ['project/%E6%8A%A5%E5%91%8A.pdf', inProject('%E6%8A%A5%E5%91%8A.pdf')],
  ['project/100%.csv', inProject('100%25.csv')],
  ['project/a..b #1.csv', inProject('a..b%20%231.csv')],
  [`${PRODUCT_ORIGIN}/x/project/a.csv?y#z`, PRODUCT_ORIGIN + inProject('a.csv')],
  // Ways out of the project, written plainly and escaped.
  ['project/../a//b.csv', inProject('a/b.csv')],
  ['project/%2e%2e/..%2f..%5C%2E/etc', inProject('etc')],
  // What names no file of the project.
  ['', ''],
  ['project/../', 'project/../'],
  ['https://example.com/a.csv', 'https://example.com/a.csv'],
  ['https://example.com/project/a.csv', 'https://example.com/project/a.csv'],
  ['//example.com/project/a.csv', '//example.com/project/a.csv'],
  ['out/megaproject/a.csv', 'out/megaproject/a.csv'],
  ['/trellin/estuary/c2/project/a.csv', '/trellin/estuary/c2/project/a.csv'],
  ['/trellin/files/creatives/project/a.html', '/trellin/files/creatives/project/a.html'],
])('resolves "%s"', (value, address) => expect(resolveProjectFileUrl(value)).toBe(address));

it('looks for the conversation in the store, the address and the storage', () => {
  const found = () => /estuary\/([^/]+)/.exec(resolveProjectFileUrl('project/a.csv'))?.[1];
  expect(/estuary\/([^/]+)/.exec(resolveProjectFileUrl('project/a', '../c'))?.[1]).toBe('..%2Fc');
  setContextIdSource(() => '');
  expect(found()).toBeUndefined();
  localStorage.setItem('a2a-context-id', 'stored');
  expect(found()).toBe('stored');
  openPage('/?sessionId=session#/SharePreview?contextId=shared');
  expect(found()).toBe('shared');
});

it.each([
  ['project/a.csv', `${inProject('a.csv')}?redirect=false&trellin-file-secret=s3`],
  ['/a.csv?redirect=true', '/a.csv?redirect=true&trellin-file-secret=s3'],
  [`${PRODUCT_ORIGIN}/a.csv`, `${PRODUCT_ORIGIN}/a.csv?redirect=false&trellin-file-secret=s3`],
  ['https://elsewhere.example/a.csv', 'https://elsewhere.example/a.csv?redirect=false'],
  ['/.//elsewhere.example/a.csv', '/elsewhere.example/a.csv?redirect=false&trellin-file-secret=s3'],
  ['//elsewhere.example/a.csv', 'http://elsewhere.example/a.csv?redirect=false'],
])('fetches "%s" with the secret only where it belongs', (value, address) => {
  openPage('/?trellin-file-secret=s3');
  expect(withFileAccessParams(value)).toBe(address);
});

it('knows the files that hold charts, and where their data lie', () => {
  const names = [
    'a/Chart_Sales.JSON',
    'project/data_visualization_plot_1.png?x',
    'chart_sales.csv',
    'mychart_1.json',
  ];
  expect(names.map(isChartDataFile)).toEqual([true, true, false, false]);
  expect(chartJsonUrl('/a/chart_1.PNG?x=1')).toBe('/a/chart_1.json?x=1');
  expect(toAbsoluteUrl('/a.csv')).toBe(`${window.location.origin}/a.csv`);
});
