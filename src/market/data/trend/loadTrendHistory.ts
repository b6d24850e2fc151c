import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { requireDataRuntime } from '../client/dataClientBridge';
import { ensureDataSession } from '../client/OrvexSession';
import { queryTable, rowsOf } from '../client/queryTable';
import { quoteLiteral } from '../client/quoteLiteral';
import { runInTurn } from '../client/runInTurn';
import {
  foldYears,
  keepLastDays,
  toKlineBars,
  toMinutePoints,
  type KlineBar,
  type MinutePoint,
  type TrendMarket,
} from './trendPoints';

export type TrendTab = 'minute' | '5day' | 'day' | 'week' | 'month' | 'year';

export type TrendHistory =
  | { type: 'minute' | 'minute5'; points: readonly MinutePoint[] }
  | { type: 'kline'; points: readonly KlineBar[] };

const minutesStatement = (code: string, from: string): string =>
  `MDSELECT HISDATE LAST ${from}TO LAST TIME, MATCH, TIMESHARINGPRICE, PRECLOSE, TURNOVER, AMOUNT, VOLUME, DELTAVOLUME, CURRENTTRANSACTIONCOUNT, CHANGERANGE ZCODE ${quoteLiteral(code)} FROM minute OPTION(INCLUDE_HISTORY) LATENCY(500 MS)`;

export const todaysMinutes = (code: string): string => minutesStatement(code, '');

/** The gateway sends 2,440 rows at the most. */
const periods = {
  day: { period: 'day', rows: 400 },
  week: { period: 'week', rows: 400 },
  month: { period: 'month', rows: 400 },
  year: { period: 'month', rows: 2440 },
};

function barsStatement(code: string, tab: keyof typeof periods): string {
  const { period, rows } = periods[tab];
  return `MDSELECT ROW -1 TO -${rows} name, _date, time, preclose, high, low, match, open, volume, turnover ZCODE ${quoteLiteral(code)} FROM day KLINE_ARGS (${period}, 1, forward, 1) OPTION(ACCURATE_PRICE64, INCLUDE_HISTORY) LATENCY(50 MS)`;
}

/** What has been traded up to now, in the shape that the tab draws. */
export async function loadTrendHistory(
  tab: TrendTab,
  market: TrendMarket,
  signal?: AbortSignal,
): Promise<TrendHistory> {
  requireDataRuntime();
  await ensureDataSession();
  const read = (statement: string): Promise<QuoteRow[]> =>
    runInTurn(
      async () => rowsOf(await queryTable(statement, {}, 'stock detail trend query timeout')),
      signal,
    );
  const code = market.zoltCode;
  switch (tab) {
    case 'minute':
      return { type: 'minute', points: toMinutePoints(await read(todaysMinutes(code)), market) };
    case '5day': {
      // Days without trade count as days too.
      const points = toMinutePoints(await read(minutesStatement(code, '-10 ')), market);
      return { type: 'minute5', points: keepLastDays(points, 5) };
    }
    case 'year':
      return { type: 'kline', points: foldYears(toKlineBars(await read(barsStatement(code, tab)))) };
    default:
      return { type: 'kline', points: toKlineBars(await read(barsStatement(code, tab))) };
  }
}
