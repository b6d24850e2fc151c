import { quoteStandardService } from '~/app/base/settings';
import { isDataRuntimeAvailable, requireDataRuntime } from '../client/dataClientBridge';
import { ensureDataSession } from '../client/OrvexSession';
import { queryTable, rowsOf } from '../client/queryTable';
import { quoteLiteral } from '../client/quoteLiteral';
import { runInTurn } from '../client/runInTurn';
import { cellValueText, readColumn } from '../quotes/quoteCells';
import { labelSessions, type TimeAxisLabel } from './labelSessions';
import { readTradeInfo } from './readTradeInfo';
import {
  SESSION_AXIS_LABELS,
  SESSION_SLOTS,
  slotKeyOfMinute,
  TRADING_SESSIONS,
  type TradingMarketKey,
  type TradingSession,
} from './tradingSessionCalendar';

/** How the trading day of one security is laid out on a chart's time axis. */
export interface TradeTimeProfile {
  rawTradeInfo: string | null;
  /** Minutes after midnight of the trading day: those of the evening before are negative. */
  sessions: readonly TradingSession[];
  /** Every trading minute as "hhmm". */
  slots: readonly string[];
  labels: readonly TimeAxisLabel[];
  timezone: number | null;
  /** Nothing could be learnt of the security itself: these are the hours of its market. */
  fallback?: true;
  marketKey?: TradingMarketKey;
}

const QUERY_TIMEOUT_MS = 5000;

const profiles = new Map<string, Promise<TradeTimeProfile>>();

export function fallbackTradeTimeProfile(market: string): TradeTimeProfile {
  const marketKey =
    (Object.keys(SESSION_SLOTS) as (keyof typeof SESSION_SLOTS)[]).find((key) => key === market) ?? 'CN';
  return {
    rawTradeInfo: null,
    sessions: TRADING_SESSIONS[marketKey],
    slots: SESSION_SLOTS[marketKey],
    labels: SESSION_AXIS_LABELS[marketKey].map((label) => ({
      ...label,
      hhmm: slotKeyOfMinute(label.minuteOfDay),
    })),
    timezone: null,
    fallback: true,
    marketKey,
  };
}

async function firstRowOf(statement: string): Promise<(column: string) => string> {
  const { FormatType } = requireDataRuntime().WebDataClient;
  const options = { hqEnable: false, formatType: FormatType.LIST, timeout: QUERY_TIMEOUT_MS };
  // A list asks for each of its rows.
  const table = await runInTurn(() => queryTable(statement, options, 'trade-time profile query timeout'));
  const [row] = rowsOf(table);
  return (column) => (row ? cellValueText(readColumn(row, column)) : '');
}

async function fetchTradeTimeProfile(code: string): Promise<TradeTimeProfile | null> {
  if (!isDataRuntimeAvailable()) return null;
  await ensureDataSession();
  const service = `option(svc_name=${quoteLiteral(quoteStandardService)})`;
  const baseInfo = await firstRowOf(
    `select tradetimecode from quotestd.codebaseinfo collect(${quoteLiteral(code)}) ${service}`,
  );
  const id = baseInfo('tradetimecode');
  if (!id) return null;
  const record = await firstRowOf(
    `select tradeinfo, market, timezone, offset, startdate, enddate, suffix from quotestd.tradetimeinfo where tradeid=${quoteLiteral(id)} ${service}`,
  );
  const rawTradeInfo = record('tradeinfo');
  const sessions = readTradeInfo(rawTradeInfo);
  if (!sessions.length) return null;
  const zone = record('timezone').replace(/,/g, '');
  return {
    rawTradeInfo,
    sessions,
    slots: sessions.flatMap(({ start, end }) =>
      Array.from({ length: end - start + 1 }, (_, index) => slotKeyOfMinute(start + index)),
    ),
    labels: labelSessions(sessions),
    timezone: zone && Number.isFinite(Number(zone)) ? Number(zone) : null,
  };
}

/**
 * The trading day of a security, asked for once; that of its market when nothing can be learnt. Never rejects.
 * A failure isn't kept, else copper had the hours of shares until the page is loaded again.
 */
export function loadTradeTimeProfile(zoltCode: string, market: string): Promise<TradeTimeProfile> {
  const code = zoltCode.trim().toUpperCase();
  if (!code) return Promise.resolve(fallbackTradeTimeProfile(market));
  const known = profiles.get(code);
  if (known) return known;
  const profile = fetchTradeTimeProfile(code)
    .catch(() => {
      profiles.delete(code);
      return null;
    })
    .then((fetched) => fetched ?? fallbackTradeTimeProfile(market));
  profiles.set(code, profile);
  return profile;
}
