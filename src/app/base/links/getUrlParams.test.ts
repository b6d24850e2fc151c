import { expect, it } from 'vitest';
import { getUrlParams } from './getUrlParams';

it('reads queries with bare percent signs', () => {
  expect(getUrlParams('a=1%%&b=100%&c=x+y%20z&d&a=2')).toEqual({ a: '1%%', b: '100%', c: 'x+y z', d: '' });
  expect(getUrlParams('')).toEqual({});
});
