// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { getQueryString, getUrlParams } from './getUrlParams';

it('reads queries with bare percent signs', () => {
  expect(getUrlParams('a=1%%&b=100%&c=x+y%20z&d&a=2')).toEqual({ a: '1%%', b: '100%', c: 'x+y z', d: '' });
  expect(getUrlParams('')).toEqual({});
});

it('finds a parameter of the page in any capitals, and leaves its escaped signs', () => {
  window.history.replaceState(null, '', '?Lang=%E4%B8%AD%26%2F100%');
  expect([getQueryString('lang'), getQueryString('other')]).toEqual(['中%26%2F100%', '']);
});
