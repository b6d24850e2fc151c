// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { forgetRowsUnlessOf, getPointsCache, pointsCacheKey, setPointsCache } from './pointsPageCache';

const signIn = (userid: string) => {
  window.zlobject = { shellreq: () => JSON.stringify({ userid }) };
};

beforeEach(() => {
  vi.useFakeTimers();
  signIn('new');
  pointsCacheKey('');
  signIn('anna');
});

const keep = (suffix: string, value = {}) => {
  const key = pointsCacheKey(suffix);
  setPointsCache(key, value);
  return key;
};

it('keeps data for five minutes', () => {
  const key = keep('records');
  vi.advanceTimersByTime(299_999);
  expect(getPointsCache(key)).toEqual({});
  vi.advanceTimersByTime(1);
  expect(getPointsCache(key)).toBeUndefined();
});

it('forgets one user’s data when another one comes, also what arrives late', () => {
  const key = keep('records');
  signIn('ben');
  pointsCacheKey('records');
  setPointsCache(key, {});
  expect(getPointsCache(key)).toBeUndefined();
});

it('holds the six newest entries and no long lists', () => {
  const [first, second] = ['1', '2', '3', '4', '5', '6'].map((suffix) => keep(suffix));
  keep('1');
  keep('7');
  expect(getPointsCache(first)).toEqual({});
  expect(getPointsCache(second)).toBeUndefined();
  keep('1', { records: Array.from({ length: 201 }) });
  expect(getPointsCache(first)).toBeUndefined();
});

it('forgets the rows once the balance is another one', () => {
  const key = keep('records');
  expect([forgetRowsUnlessOf('5,000'), forgetRowsUnlessOf('5,000')]).toEqual([false, false]);
  expect(getPointsCache(key)).toEqual({});
  expect(forgetRowsUnlessOf('60')).toBe(true);
  expect(getPointsCache(key)).toBeUndefined();
});
