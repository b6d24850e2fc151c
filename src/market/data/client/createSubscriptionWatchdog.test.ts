// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { createSubscriptionWatchdog } from './createSubscriptionWatchdog';
import { installDataClient } from './dataClient.fixture';
import { ensureDataClientReady } from './OrvexSession';

const client = installDataClient();

beforeEach(async () => {
  vi.useFakeTimers();
  await ensureDataClientReady('key');
});
afterEach(() => void vi.useRealTimers());

const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000);

function watched() {
  const end = vi.fn();
  const connect = vi.fn(async () => {
    watchdog.notifyAnswer();
    return end;
  });
  const onNoData = vi.fn();
  const watchdog = createSubscriptionWatchdog({ connect, onNoData });
  return { end, connect, onNoData, watchdog };
}

it('renews a silent subscription once, and again after data has moved', async () => {
  const { end, connect, onNoData, watchdog } = watched();
  await watchdog.start();
  watchdog.notifyData();
  await seconds(3600);
  expect(connect).toHaveBeenCalledTimes(2);
  expect(end).toHaveBeenCalledOnce();

  for (const _push of [1, 2, 3]) {
    watchdog.notifyData();
    await seconds(15);
  }
  expect(connect).toHaveBeenCalledTimes(2);
  await seconds(3600);
  expect(connect).toHaveBeenCalledTimes(3);
  expect(onNoData).toHaveBeenCalledTimes(2);

  watchdog.destroy();
  expect(end).toHaveBeenCalledTimes(3);
  await seconds(3600);
  expect(connect).toHaveBeenCalledTimes(3);
});

it('renews until an answer has come, since one may be lost on a line that stands still', async () => {
  const { end, connect, watchdog } = watched();
  connect.mockResolvedValue(end);
  await watchdog.start();
  await seconds(50);
  expect(connect).toHaveBeenCalledTimes(3);
  // An empty table is an answer, too.
  watchdog.notifyAnswer();
  await seconds(3600);
  expect(connect).toHaveBeenCalledTimes(3);
});

it('waits while the client reconnects, and helps once it has given up', async () => {
  const { end, connect, watchdog } = watched();
  await watchdog.start();
  client.lose();
  await seconds(600);
  expect(connect).toHaveBeenCalledOnce();

  client.giveUp({ reason: 'connect_exhausted' });
  connect.mockRejectedValueOnce(new Error('no network'));
  await seconds(6);
  expect(connect).toHaveBeenCalledTimes(2);
  // Another page may bring the old subscription back meanwhile.
  expect(end).not.toHaveBeenCalled();
  await seconds(10);
  expect(connect).toHaveBeenCalledTimes(3);
  expect(end).toHaveBeenCalledOnce();
});

it('ends a subscription that opens after its screen has gone', async () => {
  const { end, watchdog } = watched();
  const start = watchdog.start();
  watchdog.destroy();
  await start;
  expect(end).toHaveBeenCalledOnce();
});
