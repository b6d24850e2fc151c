// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import { initTranslations } from '~/i18n/translate';
import { installDataClient } from '../client/dataClient.fixture';
import { queryRows } from './queryRows';
import { useLiveIndexList } from './useLiveIndexList';
import { useSectorRanking } from './useSectorRanking';

let client: ReturnType<typeof installDataClient>;

beforeEach(() => {
  initTranslations('zh-CN');
  vi.stubGlobal('fetch', async () => new Response('{"sessionId":"key"}'));
  client = installDataClient();
});
afterEach(async () => {
  vi.useRealTimers();
});

/** Shows a screen with this hook; `current` is what it gave last. */
async function run<Value>(hook: () => Value): Promise<{ current: Value }> {
  const shown = {} as { current: Value };
  function Screen() {
    const value = hook();
    useEffect(() => {
      shown.current = value;
    });
    return null;
  }
  await drawn(<Screen />);
  return shown;
}

it('follows indices and can become empty', async () => {
  const codes = ["o'x", '000001.sh'];
  const list = await run(() => useLiveIndexList(codes));
  const [subscription] = client.subscriptions;
  expect(subscription.statement).toContain('ROW 1 TO 2 ZOLTCODE');
  expect(subscription.statement).toContain("ZCODES ('O''X','000001.SH')");
  const index = {
    zoltcode: { value: '000001.sh' },
    match: { value: '3,010.50' },
    preclose: { value: '3,000' },
    changerange: { value: '0.35%' },
    fundoverallpremiumrate: { value: '-1' },
  };
  await act(async () => subscription.push([index, { name: { value: 'without a code' } }]));
  const { rows } = list.current;
  expect(rows).toMatchObject([
    {
      zoltCode: '000001.SH',
      name: '000001.SH',
      priceText: '3010.50',
      changeText: '+10.50',
      changeRateText: '+0.35%',
      trend: 'up',
      premiumDiscountRate: -1,
      turnover: null,
    },
  ]);
  await act(async () => subscription.push([{ ...index }]));
  expect(list.current.rows[0]).toBe(rows[0]);
  await act(async () => subscription.push([]));
  expect(list.current).toEqual({ status: 'live', rows: [], error: '' });
});

it('ranks sectors', async () => {
  const ranking = await run(() => useSectorRanking('asc', 0));
  const [subscription] = client.subscriptions;
  expect(subscription.statement).toContain('ROW 1 TO 1 ');
  expect(subscription.statement).toContain('ORDER BY CHANGERANGE ASC LATENCY(500 MS)');
  await act(async () => subscription.push([{ name: { value: '' } }]));
  expect(ranking.current.rows).toEqual([
    {
      id: 'sector-0',
      zoltCode: '',
      name: '--',
      turnover: null,
      changeRate: 0,
      changeText: '--',
      trend: 'flat',
      strength: 0.01,
    },
  ]);
});

it('answers a query once, or tells why not', async () => {
  expect(await queryRows('')).toEqual([]);
  vi.useFakeTimers();
  const silent = expect(queryRows('QVSELECT 1')).rejects.toThrow('halvo query timeout');
  await vi.advanceTimersByTimeAsync(15_000);
  await silent;
  expect(client.queries[0].isDestroyed).toBe(true);

  const answered = queryRows('QVSELECT 2');
  await vi.advanceTimersByTimeAsync(0);
  client.queries[1].push([{ a: 1 }]);
  expect(await answered).toEqual([{ a: 1 }]);

  client.lose();
  vi.mocked(client.library.reconnectWebDataClient).mockReturnValue(new Promise(() => {}));
  const offline = expect(queryRows('QVSELECT 3')).rejects.toThrow('halvo query timeout');
  await vi.advanceTimersByTimeAsync(15_000);
  await offline;

  delete window.HalvoWebDataClient;
  await expect(queryRows('QVSELECT 4')).rejects.toThrow('halvo runtime unavailable');
});
