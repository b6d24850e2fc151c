import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import type { TradeTimeProfile } from '../calendar/tradeTimeProfile';
import { hasSlot, isInTradingSession } from '../calendar/tradingSessionCalendar';
import { cellText, readColumn } from '../quotes/quoteCells';

export interface MinutePoint {
  /** "hhmm" on the market's clock. */
  time: string;
  /** The trading day, "yyyymmdd". */
  day: string;
  price: number;
  preClose?: number;
  volume?: number;
}

export interface KlineBar {
  time: string;
  day: string;
  open: number;
  high: number;
  low: number;
  close: number;
  volume?: number;
  turnover?: number;
}

/** Whose minutes they are; with the security's own hours where those are known. */
export interface TrendMarket {
  market: string;
  zoltCode: string;
  profile: TradeTimeProfile | null;
}

export function numberIn(row: QuoteRow, ...columns: string[]): number | undefined {
  for (const column of columns) {
    const text = cellText(readColumn(row, column)).replace(/,/g, '').replace('%', '').trim();
    if (text !== '' && Number.isFinite(Number(text))) return Number(text);
  }
  return undefined;
}

/** "hhmm"; a timestamp in milliseconds tells it in UTC. */
function trendTimeOf(row: QuoteRow): string {
  const text = cellText(readColumn(row, 'TIME'));
  if (/^\d{13}$/.test(text)) {
    const date = new Date(Number(text));
    return Number.isNaN(date.getTime()) ? '' : date.toISOString().slice(11, 16).replace(':', '');
  }
  const digits = text.replace(/\D/g, '');
  return digits.length >= 4 ? digits.slice(-4) : text;
}

function trendDayOf(row: QuoteRow, ...columns: string[]): string {
  const days = columns.map((column) => cellText(readColumn(row, column)).replace(/\D/g, '').slice(0, 8));
  return days.find(Boolean) ?? '';
}

function readMinute(row: QuoteRow): MinutePoint | null {
  const price = numberIn(row, 'TIMESHARINGPRICE', 'MATCH');
  if (price === undefined) return null;
  return {
    time: trendTimeOf(row),
    day: trendDayOf(row, 'HISDATE', '_date'),
    price,
    preClose: numberIn(row, 'PRECLOSE'),
    volume: numberIn(row, 'VOLUME', 'DELTAVOLUME', 'CURRENTTRANSACTIONCOUNT'),
  };
}

/** Each push repeats the whole day, and rows that are as before are the same objects: they are read once. */
const minutes = new WeakMap<QuoteRow, MinutePoint | null>();

function minuteOf(row: QuoteRow): MinutePoint | null {
  let minute = minutes.get(row);
  if (minute === undefined) {
    minute = readMinute(row);
    minutes.set(row, minute);
  }
  return minute;
}

/** The minutes of a trading day, without those of breaks. */
export function toMinutePoints(
  rows: readonly QuoteRow[],
  { market, zoltCode, profile }: TrendMarket,
): MinutePoint[] {
  const points = rows.map(minuteOf).filter((minute) => minute !== null);
  const traded = points.filter(({ time }) =>
    profile ? hasSlot(time, profile.slots) : isInTradingSession(time, market, zoltCode),
  );
  // Milan's minutes come on another clock than its hours.
  return traded.length === 0 && /\.MI$/i.test(zoltCode) ? points : traded;
}

export function toKlineBars(rows: readonly QuoteRow[]): KlineBar[] {
  return rows.flatMap((row) => {
    const close = numberIn(row, 'MATCH');
    const open = numberIn(row, 'OPEN', 'MATCH', 'TIMESHARINGPRICE');
    const high = numberIn(row, 'HIGH', 'MATCH', 'TIMESHARINGPRICE');
    const low = numberIn(row, 'LOW', 'MATCH', 'TIMESHARINGPRICE');
    if (close === undefined || open === undefined || high === undefined || low === undefined) return [];
    return [
      {
        time: trendTimeOf(row),
        day: trendDayOf(row, '_date', 'HISDATE'),
        open,
        high,
        low,
        close,
        volume: numberIn(row, 'VOLUME'),
        turnover: numberIn(row, 'TURNOVER'),
      },
    ];
  });
}

/** The gateway knows no years: months are folded into them. */
export function foldYears(months: readonly KlineBar[]): KlineBar[] {
  const years = new Map<string, KlineBar>();
  for (const month of months) {
    if (!/^\d{8}$/.test(month.day)) continue;
    const name = month.day.slice(0, 4);
    const year = years.get(name);
    years.set(
      name,
      year
        ? {
            ...year,
            high: Math.max(year.high, month.high),
            low: Math.min(year.low, month.low),
            close: month.close,
            volume: (year.volume ?? 0) + (month.volume ?? 0),
            turnover: (year.turnover ?? 0) + (month.turnover ?? 0),
          }
        : { ...month, day: `${name}0101`, volume: month.volume ?? 0, turnover: month.turnover ?? 0 },
    );
  }
  return Array.from(years.values());
}

export function keepLastDays(points: readonly MinutePoint[], count: number): readonly MinutePoint[] {
  if (points.length === 0) return points;
  const days = Array.from(new Set(points.map(({ day }) => day)))
    .filter(Boolean)
    .sort();
  const kept = new Set(days.slice(-count));
  return points.filter(({ day }) => kept.has(day));
}

const isSamePoint = (one: MinutePoint, other: MinutePoint): boolean =>
  one.price === other.price && one.volume === other.volume && one.preClose === other.preClose;

/**
 * Takes over what a push tells of the day. Each push repeats the whole day, so points that say the same stay the same
 * objects, and the list itself stays where nothing has changed. The first minutes of a new day end the old one.
 */
export function mergeMinutes(
  points: readonly MinutePoint[],
  incoming: readonly MinutePoint[],
): readonly MinutePoint[] {
  const latestDay = incoming.reduce((latest, { day }) => (day > latest ? day : latest), '');
  const isNewDay = latestDay !== '' && points.length > 0 && points.every(({ day }) => day && day < latestDay);
  const merged = isNewDay ? [] : [...points];
  let hasChanged = isNewDay;
  /** Both lists run side by side but for what is new. */
  let next = 0;
  for (const point of incoming) {
    if (!point.time || (isNewDay && point.day !== latestDay)) continue;
    const isThere = (known?: MinutePoint) => known?.time === point.time && known.day === point.day;
    const place = isThere(merged[next]) ? next : merged.findIndex(isThere);
    if (place >= 0) next = place + 1;
    if (place < 0) merged.push(point);
    else if (isSamePoint(merged[place], point)) continue;
    else merged[place] = point;
    hasChanged = true;
  }
  return hasChanged ? merged : points;
}
