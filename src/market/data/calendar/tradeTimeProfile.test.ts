// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { installDataClient } from '../client/dataClient.fixture';
import { labelSessions } from './labelSessions';
import { readTradeInfo } from './readTradeInfo';

/**
 * D counts from the day before: 21:00 is 1260 - 1440 = -180, while T09:00 stays 540.
 */
const nightAndDay = '[D21:00-D23:00,T09:00-T10:15,T10:30-T11:30,T13:30-T15:00]';

it.each([
  [
    'a night and a day',
    nightAndDay,
    [
      [-180, -60],
      [540, 615],
      [630, 690],
      [810, 900],
    ],
  ],
  ['the second of two alternatives', '[T09:30-T10:00|T09:30 - T16:00]', [[570, 960]]],
  ['a bracket that never closes', '[T09:30-T16:00', [[570, 960]]],
  ['a window past midnight without days', '[21:00-01:00]', [[-180, 60]]],
  ['the first group with a session', '[closed][T09:30-T11:30]', [[570, 690]]],
  ['no brackets', 'T09:30-T11:30', []],
])('reads %s', (_name, rule, sessions) => {
  expect(readTradeInfo(rule).map(({ start, end }) => [start, end])).toEqual(sessions);
});

// The single session of 390 minutes is labelled by quarters of 97.5: 570 + 97.5 = 667.5 shows as
// 11:08.
it.each([
  [nightAndDay, ['21:00', '23:00/09:00', '10:15/10:30', '15:00']],
  ['[T09:30-T16:00]', ['09:30', '11:08', '12:45', '14:23', '16:00']],
])('labels %s', (rule, texts) => {
  expect(labelSessions(readTradeInfo(rule)).map(({ text }) => text)).toEqual(texts);
});

let client: ReturnType<typeof installDataClient>;
let load: typeof import('./tradeTimeProfile').loadTradeTimeProfile;
beforeEach(async () => {
  // The profiles are kept in a module-wide map, so the module must be imported anew after this,
  // else a test would find those of an earlier one.
  vi.resetModules();
  vi.stubGlobal('fetch', async () => new Response('{"sessionId":"key"}'));
  client = installDataClient();
  ({ loadTradeTimeProfile: load } = await import('./tradeTimeProfile'));
});

/**
 * load returns before its query is sent, as the session is awaited first.
 */
const queryCount = (count: number) => vi.waitFor(() => expect(client.queries).toHaveLength(count));

it("asks once for a security's hours, and takes those of its market after a failure until the next try", async () => {
  // Both spellings become the key CU.SHF, and the second call gets the promise still pending.
  const failed = [load('cu.shf', 'CN'), load('CU.SHF', 'CN')];
  await queryCount(1);
  expect(client.queries[0].statement).toContain("collect('CU.SHF')");
  client.queries[0].fail('out of order');
  const [one, other] = await Promise.all(failed);
  expect(one).toMatchObject({ fallback: true, marketKey: 'CN' });
  expect(other).toBe(one);

  // The failure removed the entry, so this asks again. Earlier queries stay in the list: 1 looks
  // up the code's id, 2 the hours under that id.
  const profile = load('CU.SHF', 'CN');
  await queryCount(2);
  client.queries[1].push([{ TRADETIMECODE: 'CNF' }]);
  await queryCount(3);
  expect(client.queries[2].statement).toContain("tradeid='CNF'");
  client.queries[2].push([{ tradeinfo: nightAndDay, timezone: '8' }]);
  expect(await profile).toMatchObject({ timezone: 8, sessions: { length: 4 } });
  expect((await profile).slots[0]).toBe('2100');
  // The key is the trimmed, upper-case code without the market, so US changes nothing once the
  // hours are known.
  expect(await load(' cu.shf', 'US')).toBe(await profile);
});
