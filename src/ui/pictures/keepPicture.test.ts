// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { keepPicture } from './keepPicture';

const saved = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(() => undefined);
const refuse = () => {
  throw new Error('no permission');
};

beforeEach(() => void vi.useFakeTimers());
afterEach(() => {
  delete window.zlobject;
  saved.mockClear();
  vi.useRealTimers();
});

it.each([
  ['has kept it', { shareImage: () => setTimeout(() => window.orvexsharePicture?.('1'), 900) }, true, 0],
  ['refuses it', { shareImage: refuse }, 'failed', 0],
  ['stays silent', { shareImage: () => undefined }, 'failed', 0],
  ['takes no pictures', {}, false, 1],
])('tells that the phone %s', async (_name, host, outcome, downloads) => {
  window.zlobject = host;
  const kept = keepPicture('data:image/png;base64,AAAA', 'code.png').catch(() => 'failed');
  await vi.advanceTimersByTimeAsync(30_000);
  expect(await kept).toBe(outcome);
  expect(saved).toHaveBeenCalledTimes(downloads);
  expect(window.orvexsharePicture).toBeUndefined();
});
