// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createSubscriptionWatchdog } from './createSubscriptionWatchdog';
import { installDataClient } from './dataClient.fixture';
import { ensureDataClientReady } from './OrvexSession';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

const minutes = (count: number) => vi.advanceTimersByTimeAsync(count * 60_000);

function watched() {
  const end = vi.fn();
  const connect = vi.fn(async () => end);
  return { end, connect, watchdog: createSubscriptionWatchdog({ connect }) };
}

it('renews a silent subscription once, and again after data has moved', async () => {
  const { end, connect, watchdog } = watched();
  await watchdog.start();
  watchdog.notifyData();
  await minutes(60);
  expect(connect).toHaveBeenCalledTimes(2);
  expect(end).toHaveBeenCalledOnce();

  for (const _push of [1, 2, 3]) {
    watchdog.notifyData();
    await vi.advanceTimersByTimeAsync(15_000);
  }
  expect(connect).toHaveBeenCalledTimes(2);
  await minutes(60);
  expect(connect).toHaveBeenCalledTimes(3);

  watchdog.destroy();
  expect(end).toHaveBeenCalledTimes(3);
  await minutes(60);
  expect(connect).toHaveBeenCalledTimes(3);
});

it('brings the subscription back whenever the connection has been given up', async () => {
  const client = installDataClient();
  await ensureDataClientReady('key');
  const { end, connect, watchdog } = watched();
  await watchdog.start();
  await minutes(10);
  client.giveUp({ reason: 'connect_exhausted' });
  connect.mockRejectedValueOnce(new Error('no network'));
  await minutes(2);
  // The failed one left the old subscription in place.
  expect(end).toHaveBeenCalledTimes(connect.mock.calls.length - 2);
  expect(connect.mock.calls.length).toBeGreaterThan(3);
});

it('ends a subscription that opens after its screen has gone', async () => {
  const { end, watchdog } = watched();
  const start = watchdog.start();
  watchdog.destroy();
  await start;
  expect(end).toHaveBeenCalledOnce();
});
