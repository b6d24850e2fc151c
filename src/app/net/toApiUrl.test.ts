// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { toApiUrl } from './toApiUrl';

const own = window.location.origin;

it.each([
  ['/api/v1/list?a=/api/#b', '/aggregation/api/v1/list?a=/api/#b'],
  ['/api/wxpay', '/aggregation/api/wxpay'],
  [`${own}/api/v1`, `${own}/aggregation/api/v1`],
  [`//${window.location.host}/api/v1`, `//${window.location.host}/aggregation/api/v1`],
])('moves %s', (url, moved) => {
  expect(toApiUrl(url)).toBe(moved);
});

it.each([
  '/api/wx',
  '/api/wx/login?x=1',
  '/api',
  '/API/v1',
  '/cowork/api/v1/x',
  '/api/%2E%2e/x',
  '/api/../x',
  '/api/a%2Fb',
  '/api/100%',
  '/api/a b',
  '/api/a\\b',
  'https://elsewhere.test/api/v1',
  own.replace('://', '://user@') + '/api/v1',
  'api/v1',
  undefined,
])('leaves %s', (url) => {
  expect(toApiUrl(url)).toBe(url);
});
