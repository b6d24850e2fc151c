import { keepEqual } from '~/app/base/records/keepEqual';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { queryTable, rowsOf } from '~/market/data/client/queryTable';
import { ensureDataSession } from '~/market/data/client/OrvexSession';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { numberIn } from '~/market/data/trend/trendPoints';
import { cellText, cellValueText, readColumn } from '~/market/data/quotes/quoteCells';

/** Decides how prices are rounded and in which units volumes count. */
export type ChipMarket = 'mainland' | 'hongkong' | 'other';

/** One trading day. */
export interface ChipKline {
  /** "yyyymmdd". */
  date: string;
  open: number;
  high: number;
  low: number;
  close: number;
  /** In shares. */
  volume: number;
  amount: number;
  /** What a share cost on average that day. */
  avgPrice: number;
  /** Percent of the shares in free circulation. */
  turnoverRate: number;
}

interface FloatCapitalInfo {
  /** Shares in free circulation. */
  floatCapital?: number;
  /** How many shares one traded unit stands for. */
  adrRate: number;
}

const DAYS = 600;

export const chipKlineStatement = (code: string): string =>
  `MDSELECT ROW -1 TO -${DAYS} name, _date, time, preclose, high, low, match, open, volume, turnover, changehandrate, currencycapital, zoltcode ZCODE ${quoteLiteral(code)} FROM day KLINE_ARGS (day, 1, forward, 1) OPTION(ACCURATE_PRICE64, INCLUDE_HISTORY) LATENCY(50 MS)`;

const positive = (number: number | undefined) => (number && number > 0 ? number : undefined);

/** Never rejects: without it the feed's own turnover rates serve. */
export async function loadFloatCapital(code: string): Promise<FloatCapitalInfo> {
  const statement = `QVSELECT ROW 1 TO 1 ZOLTCODE,CURRENCYCAPITAL,RO ZCODES (${quoteLiteral(code)}) LATENCY(500 MS)`;
  try {
    await ensureDataSession();
    const [row = {}] = rowsOf(await queryTable(statement, {}, 'stock capital query timeout'));
    return {
      floatCapital: positive(numberIn(row, 'CURRENCYCAPITAL')),
      adrRate: positive(numberIn(row, 'RO')) ?? 1,
    };
  } catch {
    return { adrRate: 1 };
  }
}

/** Some days count lots of a hundred shares: their average price then lies far above the day's high. */
function volumeInShares({ volume, amount, low, high }: ChipKline): number {
  const perLot = amount / volume / 100;
  return amount / volume > high && perLot >= low && perLot <= high ? 100 * volume : volume;
}

function averagePrice({ open, high, low, close, volume, amount }: ChipKline, market: ChipMarket): number {
  if (high === low) return low;
  const middle = (close + open + low + high) / 4;
  if (market === 'other' || volume <= 0 || amount <= 0) return middle;
  const traded = market === 'mainland' ? 100 * Math.round(volume / 100) : Math.trunc(volume);
  const average = amount / traded;
  return traded > 0 && average <= high ? Math.fround(average) : middle;
}

/** Null where the figures don't allow it. */
function turnoverRate(volume: number, market: ChipMarket, info: FloatCapitalInfo): number | null {
  const { floatCapital = 0, adrRate } = info;
  if (market === 'other') return null;
  const isMainland = market === 'mainland';
  const traded = isMainland ? Math.round(volume / 100) : Math.trunc(volume);
  const free = Math.trunc(floatCapital / (isMainland ? 100 : adrRate));
  if (traded <= 0 || free <= 0) return null;
  return 100 * Math.fround(Math.fround(traded) / Math.fround(free));
}

function readKline(row: QuoteRow, market: ChipMarket, info: FloatCapitalInfo): ChipKline | null {
  const date = cellText(readColumn(row, '_date') ?? readColumn(row, 'HISDATE'))
    .replace(/\D/g, '')
    .slice(0, 8);
  const match = numberIn(row, 'MATCH');
  if (date.length < 8 || match === undefined) return null;
  const steps = market === 'hongkong' ? 1e3 : 1e4;
  const rounded = (price: number) => Math.round(price * steps) / steps;
  const price = (column: string) => rounded(numberIn(row, column) ?? match);
  const day: ChipKline = {
    date,
    open: price('OPEN'),
    high: price('HIGH'),
    low: price('LOW'),
    close: rounded(match),
    volume: numberIn(row, 'VOLUME') ?? 0,
    amount: Math.round(numberIn(row, 'TURNOVER') ?? 0),
    avgPrice: 0,
    turnoverRate: numberIn(row, 'CHANGEHANDRATE') ?? 0,
  };
  if (market === 'mainland' && day.volume > 0) day.volume = volumeInShares(day);
  day.avgPrice = averagePrice(day, market);
  day.turnoverRate = turnoverRate(day.volume, market, info) ?? day.turnoverRate;
  return day;
}

const byDate = (one: ChipKline, other: ChipKline) => (one.date < other.date ? -1 : 1);

/** Nothing else of a day changes without a trade, or without all of its prices. */
const TELLING = ['_date', 'MATCH', 'VOLUME'];

const saysTheSame = (row: QuoteRow, before: QuoteRow | undefined): boolean =>
  before !== undefined &&
  TELLING.every(
    (column) => cellValueText(readColumn(row, column)) === cellValueText(readColumn(before, column)),
  );

/**
 * Reads days, oldest first. Each push repeats all of them, and reading is costly: those that say the same as in the last
 * one stay the same objects.
 */
export function chipKlineParser(market: ChipMarket, info: FloatCapitalInfo) {
  let before: { rows: readonly QuoteRow[]; days: (ChipKline | null)[] } = { rows: [], days: [] };
  let { floatCapital } = info;
  return (rows: readonly QuoteRow[]): ChipKline[] => {
    // Each day carries the shares in circulation as well.
    floatCapital ??= rows.map((row) => positive(numberIn(row, 'CURRENCYCAPITAL'))).find(Boolean);
    const days = rows.map((row, place) =>
      saysTheSame(row, before.rows[place])
        ? before.days[place]
        : readKline(row, market, { ...info, floatCapital }),
    );
    before = { rows, days };
    return days.filter((day) => day !== null).sort(byDate);
  };
}

/** Takes over the days of a push. The list stays the same one where they say nothing new. */
export function mergeKlines(held: ChipKline[], pushed: readonly ChipKline[]): ChipKline[] {
  const days = new Map([...held, ...pushed].map((day) => [day.date, day]));
  return keepEqual(held, Array.from(days.values()).sort(byDate));
}
