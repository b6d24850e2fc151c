// @vitest-environment jsdom
import { act, useEffect } from 'react';
import { expect, it, vi } from 'vitest';
import { drawn } from '~/ui/drawn';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { installDataClient } from '~/market/data/client/dataClient.fixture';
import {
  buildRelatedSectorQuery,
  buildTickQuery,
  parseConstituentRows,
  parseDealPriceRows,
  parseTickRows,
} from './tradeRows';
import { useStockTickStream } from './useStockTickStream';

// The quote in the code must be doubled and the code upper-cased, and the end of the pattern
// proves that no latency is added unless the stream is live. The empty fourth row has neither time
// nor price, so three sides remain.
it('asks for trades backwards from the latest, and says who began them', () => {
  expect(buildTickQuery("a'b", 256, 510)).toMatch(
    /ROW -510 TO -256 .* ZCODE 'A''B' FROM tick WHERE TURNOVER >= 0$/,
  );
  expect(buildTickQuery(' ')).toBe('');
  const row = { ZOLTCODE: 'a', TIME: '93005', MATCH: '1,2', TICKINDEX: 7 };
  const rows = [{ ...row, DEALDIRECTION: 1 }, { ...row, DEALDIRECTION: 0 }, { ...row, CATALOG: 'c' }, {}];
  expect(parseTickRows(rows).map(({ side }) => side)).toEqual(['B', 'S', 'c']);
});

// The same 300 shares are 3 lots in Shanghai and stay 300 in Hong Kong. The rows arrive with the
// higher price first to show the sorting, and the one without a price must vanish.
it.each([
  ['600000.SH', 3, '"Key":"StockIndexSectors"', '1.0.0'],
  ['0700.HK', 300, '"Key":"StockIndexSectors_2"', '1.0.1'],
])('counts the volumes of %s, and asks for its sectors', (code, volume, key, version) => {
  const rows = [{ match: 2, volume: 300 }, { match: 1 }, { volume: 5 }];
  expect(parseDealPriceRows(rows, code)).toMatchObject([
    { price: 1, volume: null },
    { price: 2, volume },
  ]);
  expect(buildRelatedSectorQuery(code)).toContain(key);
  expect(buildRelatedSectorQuery(code)).toContain(version);
});

// The nameless row is dropped but still counted, hence the 1 in the id.
it('leaves out members without a name', () => {
  expect(parseConstituentRows([{ NAME: '--' }, { NAME: 'n' }])).toMatchObject([{ id: 'constituent-1' }]);
});

it('follows trades, and goes back until there are no earlier ones', async () => {
  vi.stubGlobal('fetch', async () => new Response('{"sessionId":"key"}'));
  const client = installDataClient();
  let stream!: ReturnType<typeof useStockTickStream>;
  function Screen() {
    const current = useStockTickStream('a');
    // Hands the hook's latest result out of the component, so that the test can read it after each
    // render.
    useEffect(() => {
      stream = current;
    });
    return null;
  }
  await drawn(<Screen />);
  const tick = (second: number) => ({
    ZOLTCODE: 'A',
    TIME: String(93_000 + second),
    MATCH: 1,
    TICKINDEX: second,
  });
  const ticks = (from: number, count: number) =>
    Array.from({ length: count }, (_, index) => tick(from + index));

  // A full page of 255 trades leaves hasMore true. The subscription then repeats trade 3254 and
  // adds 3255, which makes 256 rows and not 257.
  await act(async () => client.queries[0].push(ticks(3000, 255)));
  await act(async () => client.subscriptions[0].push(ticks(3254, 2)));
  expect([stream.status, stream.hasMore, stream.rows.length]).toEqual(['live', true, 256]);
  const goBack = async (answer: QuoteRow[]) => {
    // The number of queries so far is the index of the one that loadEarlier is about to send. The
    // answer has to be pushed before paging is awaited, or the two would wait for each other.
    const asked = client.queries.length;
    await act(async () => {
      const paging = stream.loadEarlier();
      await vi.waitFor(() => expect(client.queries[asked]?.statement).toBeTruthy());
      client.queries[asked].push(answer);
      await paging;
    });
  };
  // 2900 older trades and the 256 known ones make 3156. The earliest 156 are cut, so the first one
  // left is second 156, at "93156".
  await goBack(ticks(0, 2900));
  expect(client.queries[1].statement).toContain('ROW -510 TO -256');
  // The earliest give way once there are three thousand.
  expect([stream.rows.length, stream.rows[0].time]).toEqual([3000, '93156']);
  // An empty page marks the beginning of the day. The further call must return without asking, so
  // the count stays at three queries.
  await goBack([]);
  await act(() => stream.loadEarlier());
  expect([stream.hasMore, client.queries.length]).toEqual([false, 3]);
  // Taking the screen away has to end the subscription through the effect's cleanup.
  await drawn(null);
  expect(client.subscriptions[0].isDestroyed).toBe(true);
});
