import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { toUtcYmd } from '../api/reportValues';
import type { TradeTimeProfile } from '../calendar/tradeTimeProfile';
import { cellText, readColumn } from '../quotes/quoteCells';
import type { TrendTab } from './loadTrendHistory';
import { numberIn, type KlineBar } from './trendPoints';

const DAY_MS = 86_400_000;

const timeOfDay = (day: string): number => Date.parse(day.replace(/^(....)(..)(..)$/, '$1-$2-$3'));

/** The trading day of a quote: an evening session belongs to the next one, on Fridays to Monday. */
function tradingDayOf(row: QuoteRow, profile: TradeTimeProfile | null): string {
  const text = cellText(readColumn(row, 'TIME'));
  if (!/^\d{13}$/.test(text)) return '';
  const time = Number(text);
  const minute = Math.floor((time % DAY_MS) / 60_000);
  const isEvening = profile?.sessions.some(
    ({ start, end }) => minute - 1440 >= start && minute - 1440 <= end,
  );
  let day = time + (isEvening ? DAY_MS : 0);
  while (isEvening && [0, 6].includes(new Date(day).getUTCDay())) day += DAY_MS;
  return toUtcYmd(day);
}

/** Weeks begin on Monday; day 0 was a Thursday. */
const weekOf = (day: string): number => Math.floor((timeOfDay(day) / DAY_MS + 3) / 7);

function isWithin(day: string, bar: string, tab: TrendTab): boolean {
  switch (tab) {
    case 'week':
      return weekOf(day) === weekOf(bar);
    case 'month':
      return day.slice(0, 6) === bar.slice(0, 6);
    case 'year':
      return day.slice(0, 4) === bar.slice(0, 4);
    default:
      return day === bar;
  }
}

/** The first bar of a day, a week or a longer time that has begun since the history was loaded. */
function beginBar(row: QuoteRow, day: string, close: number, tab: TrendTab): KlineBar | null {
  const open = numberIn(row, 'OPEN');
  // Before the first trade of a day its quote has the prices of the day before.
  if (!open) return null;
  return {
    time: '',
    day: tab === 'year' ? `${day.slice(0, 4)}0101` : day,
    open,
    high: numberIn(row, 'HIGH') ?? Math.max(open, close),
    low: numberIn(row, 'LOW') ?? Math.min(open, close),
    close,
    // Quotes count one day only.
    ...(tab === 'day' && { volume: numberIn(row, 'VOLUME'), turnover: numberIn(row, 'TURNOVER') }),
  };
}

/**
 * Brings the bar that still grows up to the latest quote, or begins the next one; the same list where the quote says
 * nothing new.
 */
export function updateLastBar(
  bars: readonly KlineBar[],
  row: QuoteRow,
  tab: TrendTab,
  profile: TradeTimeProfile | null,
): readonly KlineBar[] {
  const last = bars[bars.length - 1];
  const close = numberIn(row, 'MATCH');
  if (!last || close === undefined) return bars;
  const day = tradingDayOf(row, profile);
  if (last.day && !isWithin(day, last.day, tab)) {
    const next = day > last.day ? beginBar(row, day, close, tab) : null;
    return next ? [...bars, next] : bars;
  }
  const updated: KlineBar = {
    ...last,
    close,
    high: Math.max(last.high, numberIn(row, 'HIGH') ?? close),
    low: Math.min(last.low, numberIn(row, 'LOW') ?? close),
    // These count one day only, longer bars several.
    ...(tab === 'day' && {
      open: numberIn(row, 'OPEN') ?? close,
      volume: numberIn(row, 'VOLUME') ?? last.volume,
      turnover: numberIn(row, 'TURNOVER') ?? last.turnover,
    }),
  };
  const isSame = (Object.keys(updated) as (keyof KlineBar)[]).every((key) => updated[key] === last[key]);
  return isSame ? bars : [...bars.slice(0, -1), updated];
}
