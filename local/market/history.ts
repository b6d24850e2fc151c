import { chance, swing } from './chance';
import type { Security } from './securities';
import { tradingMinutes } from './sessions';

/** Ten years of trading days. */
const DAYS = 2500;

/** One day, or any span of days taken together. */
export interface Bar {
  previousClose: number;
  open: number;
  high: number;
  low: number;
  close: number;
  volume: number;
  turnover: number;
}

/** One trading day minute by minute, each list as long as the day has trading minutes. */
export interface DayPath {
  prices: number[];
  /** So far on that day, the minute included. */
  volumes: number[];
}

/** How far prices of a kind go on an ordinary day. */
function restlessness({ kind }: Security): number {
  if (kind === 'forex' || kind === 'money' || kind === 'fundindex') return 0.002;
  if (kind.startsWith('index') || kind === 'industry' || kind === 'theme') return 0.008;
  return 0.016;
}

export function decimalsOf({ kind, previousClose }: Security): number {
  const written = String(previousClose).split('.')[1]?.length ?? 0;
  if (kind === 'forex' || kind === 'fund' || kind === 'money') return 4;
  if (kind.startsWith('etf')) return 3;
  return kind.includes('future') || kind === 'spot' ? written : Math.max(2, written);
}

export function rounded(security: Security, price: number): number {
  return Number(price.toFixed(decimalsOf(security)));
}

/** Volume of an ordinary day: a few thousandths of the shares, or what such a market trades. */
function usualVolume({ code, kind, shares }: Security): number {
  const size = 0.5 + chance(`${code} size`);
  if (shares > 0) return shares * 0.006 * size;
  return (kind.includes('future') || kind === 'spot' || kind === 'forex' ? 4e5 : 3e10) * size;
}

/** An index trades its members, whose average price has nothing to do with its points. */
export function turnoverOf({ kind, shares }: Security, volume: number, price: number): number {
  return Math.round(volume * (shares === 0 && !kind.includes('future') && kind !== 'forex' ? 14 : price));
}

const bars = new Map<string, Bar[]>();

/** The days before the present one, oldest first. */
export function pastDays(security: Security): readonly Bar[] {
  const known = bars.get(security.code);
  if (known) return known;
  const days: Bar[] = [];
  let close = security.previousClose;
  for (let back = 1; back <= DAYS; back++) {
    const name = `${security.code} ${back}`;
    const previousClose = rounded(security, close / (1 + restlessness(security) * swing(name)));
    days.push(dayBetween(security, name, previousClose, close));
    close = previousClose;
  }
  days.reverse();
  bars.set(security.code, days);
  return days;
}

function dayBetween(security: Security, name: string, previousClose: number, close: number): Bar {
  const reach = restlessness(security) / 2;
  const open = rounded(security, previousClose * (1 + (reach / 2) * swing(`${name} open`)));
  const volume = Math.round(usualVolume(security) * (0.6 + 0.8 * chance(`${name} volume`)));
  return {
    previousClose,
    open,
    high: rounded(security, Math.max(open, close) * (1 + reach * chance(`${name} high`))),
    low: rounded(security, Math.min(open, close) * (1 - reach * chance(`${name} low`))),
    close,
    volume,
    turnover: turnoverOf(security, volume, (open + close) / 2),
  };
}

/** The present day as it will have gone by its end. */
export function presentDay(security: Security): Bar {
  const close = rounded(
    security,
    security.previousClose * (1 + restlessness(security) * swing(`${security.code} 0`)),
  );
  return dayBetween(security, `${security.code} 0`, security.previousClose, close);
}

/** The way a day's price took from its open to its close, never beyond its high and low. */
export function pathOf(security: Security, back: number): DayPath {
  const day = back === 0 ? presentDay(security) : pastDays(security)[DAYS - back];
  const count = tradingMinutes(security).length;
  const walk = [0];
  const weights = [1];
  for (let minute = 1; minute < count; minute++) {
    walk.push(walk[minute - 1] + swing(`${security.code} ${back} ${minute}`));
    weights.push(weights[minute - 1] + 0.4 + chance(`${security.code} ${minute}`));
  }
  const end = count - 1;
  const scale = (day.close * restlessness(security)) / 2 / Math.sqrt(count);
  const prices = walk.map((step, minute) => {
    const straight = day.open + ((day.close - day.open) * minute) / end;
    const price = straight + scale * (step - (walk[end] * minute) / end);
    return rounded(security, Math.min(day.high, Math.max(day.low, price)));
  });
  return { prices, volumes: weights.map((weight) => Math.round((day.volume * weight) / weights[end])) };
}
