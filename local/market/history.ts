import { chance, dice, swing } from './chance';
import { followedBy, membersOf, tradedIn, type Security } from './securities';
import { dateText, tradingDay, tradingMinutes } from './sessions';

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
function restlessness({ kind, name }: Security): number {
  if (kind === 'money') return 0;
  if (kind === 'bank') return 0.0003;
  if (kind === 'forex' || kind === 'fundindex' || (kind === 'fund' && name.includes('债'))) return 0.002;
  if (/^(index|industry|theme)/.test(kind)) return 0.008;
  return 0.016;
}

const decimals = new Map<Security, number>();

export function decimalsOf(security: Security): number {
  const known = decimals.get(security);
  if (known !== undefined) return known;
  const found = usualDecimals(security);
  decimals.set(security, found);
  return found;
}

function usualDecimals({ kind, previousClose }: Security): number {
  const written = String(previousClose).split('.')[1]?.length ?? 0;
  if (kind === 'forex' || kind === 'fund' || kind === 'money' || kind === 'bank') return 4;
  if (kind.startsWith('etf')) return 3;
  return kind.includes('future') || kind === 'spot' ? written : Math.max(2, written);
}

export function rounded(security: Security, price: number): number {
  const steps = 10 ** decimalsOf(security);
  return Math.round(price * steps) / steps;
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

const sum = (values: number[]) => values.reduce((total, value) => total + value, 0);

/** An index stands for what its members are worth: turns their prices into its points. */
export function pointsOf(index: Security, prices: (member: Security, place: number) => number): number {
  const worth = (price: typeof prices) =>
    sum(membersOf(index).map((member, place) => member.shares * price(member, place)));
  return rounded(index, (index.previousClose * worth(prices)) / worth(({ previousClose }) => previousClose));
}

/** By how much a security grows each day, beside what chance does: funds begin at 1. */
function growthOf({ kind }: Security, drawnStart: number): number {
  if (kind === 'money') return 1.00006;
  return kind === 'fund' ? drawnStart ** (1 / DAYS) : 1;
}

/** A drawn way, leant so that it begins elsewhere and still ends where it did. */
function leant(security: Security, days: readonly Bar[]): readonly Bar[] {
  const growth = growthOf(security, days[0].previousClose);
  if (growth === 1) return days;
  return days.map((day, index) => {
    const back = DAYS - index - 1;
    const price = (drawn: number, daysBack: number) => rounded(security, drawn / growth ** daysBack);
    return {
      ...day,
      previousClose: price(day.previousClose, back + 1),
      open: price(day.open, back),
      high: price(day.high, back),
      low: price(day.low, back),
      close: price(day.close, back),
    };
  });
}

const bars = new Map<string, Bar[]>();

/** The days before the present one, oldest first. */
export function pastDays(security: Security): readonly Bar[] {
  const known = bars.get(security.code);
  if (known) return known;
  const draw = dice(security.code);
  const days: Bar[] = [];
  let close = security.previousClose;
  for (let back = 1; back <= DAYS; back++) {
    const previousClose = rounded(security, close / (1 + restlessness(security) * swing(draw)));
    days.push(dayBetween(security, draw, previousClose, close));
    close = previousClose;
  }
  days.reverse();
  const joined = leant(security, days).map((day, index) => joinedDay(security, day, index));
  bars.set(security.code, joined);
  return joined;
}

/** The full days of a span with their dates, as 20260105, oldest first. */
export function daysBetween(security: Security, start = '', end = '99999999'): (Bar & { date: string })[] {
  const days = pastDays(security);
  const from = days.findIndex((_, index) => dateText(tradingDay(days.length - index)) >= start);
  if (from < 0) return [];
  return days
    .slice(from)
    .map((day, index) => ({ ...day, date: dateText(tradingDay(days.length - from - index)) }))
    .filter(({ date }) => date <= end);
}

/** An index fund stands where its index does, at its own price. */
const scaledTo = (fund: Security, index: Security) => (points: number) =>
  rounded(fund, (points * fund.previousClose) / index.previousClose);

/** What the parts of an index did on that day, or the day as it was drawn. */
function joinedDay(security: Security, drawn: Bar, index: number): Bar {
  const leader = followedBy(security);
  if (leader) {
    const { previousClose, open, high, low, close } = pastDays(leader)[index];
    const [before, first, top, bottom, last] = [previousClose, open, high, low, close].map(
      scaledTo(security, leader),
    );
    return { ...drawn, previousClose: before, open: first, high: top, low: bottom, close: last };
  }
  const parts = tradedIn(security).map((part) => pastDays(part)[index]);
  if (parts.length === 0) return drawn;
  const points = (price: 'previousClose' | 'open' | 'high' | 'low' | 'close') =>
    membersOf(security).length > 0 ? pointsOf(security, (_, place) => parts[place][price]) : drawn[price];
  return {
    previousClose: points('previousClose'),
    open: points('open'),
    high: points('high'),
    low: points('low'),
    close: points('close'),
    volume: sum(parts.map(({ volume }) => volume)),
    turnover: sum(parts.map(({ turnover }) => turnover)),
  };
}

function dayBetween(security: Security, draw: () => number, previousClose: number, close: number): Bar {
  const reach = restlessness(security) / 2;
  const open = rounded(security, previousClose * (1 + (reach / 2) * swing(draw)));
  const volume = Math.round(usualVolume(security) * (0.6 + 0.8 * draw()));
  return {
    previousClose,
    open,
    high: rounded(security, Math.max(open, close) * (1 + reach * draw())),
    low: rounded(security, Math.min(open, close) * (1 - reach * draw())),
    close,
    volume,
    turnover: turnoverOf(security, volume, (open + close) / 2),
  };
}

/** The present day as it will have gone by its end. */
function presentDay(security: Security): Bar {
  const draw = dice(`${security.code} today`);
  const close = rounded(security, security.previousClose * (1 + restlessness(security) * swing(draw)));
  return dayBetween(security, draw, security.previousClose, close);
}

/** The way a day's price took from its open to its close, never beyond its high and low. */
export function pathOf(security: Security, back: number): DayPath {
  const drawn = drawnPath(security, back);
  const leader = followedBy(security);
  if (leader) return { ...drawn, prices: pathOf(leader, back).prices.map(scaledTo(security, leader)) };
  const parts = tradedIn(security).map((part) => pathOf(part, back));
  if (parts.length === 0) return drawn;
  return {
    prices:
      membersOf(security).length > 0
        ? drawn.prices.map((_, minute) => pointsOf(security, (_member, place) => parts[place].prices[minute]))
        : drawn.prices,
    volumes: drawn.volumes.map((_, minute) => sum(parts.map(({ volumes }) => volumes[minute]))),
  };
}

/** Where the day's high or low stops it, a price turns round: one that stayed there would draw a straight line. */
function turnedBack(price: number, { low, high }: Bar): number {
  const room = high - low;
  if (!(room > 0)) return low;
  const way = Math.abs(price - low) % (2 * room);
  return low + Math.min(way, 2 * room - way);
}

function drawnPath(security: Security, back: number): DayPath {
  const day = back === 0 ? presentDay(security) : pastDays(security)[DAYS - back];
  const end = tradingMinutes(security).length - 1;
  const draw = dice(`${security.code} ${back}`);
  const walk = [0];
  const weights = [1];
  for (let minute = 1; minute <= end; minute++) {
    walk.push(walk[minute - 1] + swing(draw));
    weights.push(weights[minute - 1] + 0.4 + draw());
  }
  const scale = (day.close * restlessness(security)) / 2 / Math.sqrt(end);
  const prices = walk.map((step, minute) => {
    const straight = day.open + ((day.close - day.open) * minute) / end;
    const price = straight + scale * (step - (walk[end] * minute) / end);
    return rounded(security, turnedBack(price, day));
  });
  return { prices, volumes: weights.map((weight) => Math.round((day.volume * weight) / weights[end])) };
}
