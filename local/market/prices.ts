import { chance } from './chance';
import { pathOf, pointsOf, rounded, turnoverOf, type Bar, type DayPath } from './history';
import { membersOf, tradedIn, type Security } from './securities';
import { tradingDay, tradingMinutes } from './sessions';

const MINUTE = 60_000;
/** Some securities trade twice a second, others every few seconds. */
const FASTEST = 500;
const SLOWEST = 10;
/** The day is this far gone when the local world starts, so that every market trades at any hour. */
const START = 0.6;

export interface Quote extends Bar {
  /** Shares that changed hands in the last deal. */
  deal: number;
  /** Deals since the market of this local world was last reset. */
  deals: number;
  /** Wall clock of the last deal, in milliseconds read as UTC. */
  time: number;
  /** How many trading minutes have begun today. */
  minutes: number;
}

/** How far a deal lies beside the day's path, up or down. What a day has reached includes it, and never comes back. */
const RIPPLE = 0.0004;

interface Today extends DayPath {
  highs: number[];
  lows: number[];
}

const paths = new Map<string, Today>();
const latest = new Map<string, Quote>();
const fixedPrices = new Map<string, number>();
let startedAt = Date.now();
let frozenAt: number | null = null;

export function resetPrices(): void {
  fixedPrices.clear();
  latest.clear();
  startedAt = Date.now();
  frozenAt = null;
}

/** Stops all prices where they are, or lets them run on. */
export function freezePrices(frozen: boolean): void {
  if (frozen) frozenAt ??= Date.now();
  else if (frozenAt !== null) {
    startedAt += Date.now() - frozenAt;
    frozenAt = null;
  }
}

/** The price stays there until the next reset. */
export function fixPrice(code: string, price: number): void {
  fixedPrices.set(code, price);
}

function todayOf(security: Security): Today {
  const known = paths.get(security.code);
  if (known) return known;
  const path = pathOf(security, 0);
  const running = (pick: (...prices: number[]) => number) => {
    let reached = path.prices[0];
    return path.prices.map((price) => (reached = pick(reached, price)));
  };
  const beyond = (ripple: number) => (price: number) => rounded(security, price * (1 + ripple));
  const today = {
    ...path,
    highs: running(Math.max).map(beyond(RIPPLE)),
    lows: running(Math.min).map(beyond(-RIPPLE)),
  };
  paths.set(security.code, today);
  return today;
}

/** The quote as it stood `back` deals ago. An index follows its parts, whatever moved them. */
export function quoteOf(security: Security, back = 0): Quote {
  const own = ownQuote(security, back);
  const parts = tradedIn(security).map((part) => quoteOf(part, back));
  if (parts.length === 0) return own;
  const sum = (figure: 'volume' | 'turnover' | 'deal') =>
    parts.reduce((total, part) => total + part[figure], 0);
  const trades = { volume: sum('volume'), turnover: sum('turnover'), deal: sum('deal') };
  if (membersOf(security).length === 0 || fixedPrices.has(security.code)) return { ...own, ...trades };
  const { highs, lows } = todayOf(security);
  const close = pointsOf(security, (_, place) => parts[place].close);
  return {
    ...own,
    ...trades,
    close,
    high: Math.max(highs[own.minutes - 1], close),
    low: Math.min(lows[own.minutes - 1], close),
  };
}

/**
 * Everything in a quote follows from the moment of its last deal: between two deals it doesn't change at all.
 * `back` asks for the quote as it stood that many deals ago.
 */
function ownQuote(security: Security, back: number): Quote {
  const { code, previousClose } = security;
  const today = todayOf(security);
  const minutes = tradingMinutes(security);
  const pause = FASTEST * (1 + Math.floor(SLOWEST * chance(`${code} pace`)));
  const deals = Math.floor(((frozenAt ?? Date.now()) - startedAt) / pause) - back;
  const fixed = back === 0 ? fixedPrices.get(code) : undefined;
  const known = latest.get(code);
  if (known?.deals === deals && (fixed ?? known.close) === known.close) return known;

  const elapsed = deals * pause;
  const gone = Math.floor(START * minutes.length) + elapsed / MINUTE;
  const minute = Math.max(1, Math.min(minutes.length - 1, Math.floor(gone)));
  const share = Math.max(0, Math.min(0.99, gone - minute));

  const ripple = 1 + 2 * RIPPLE * (chance(`${code} deal ${deals}`) - 0.5);
  const close = fixed ?? rounded(security, today.prices[minute] * ripple);
  const before = today.volumes[minute - 1];
  const volume = Math.round(before + (today.volumes[minute] - before) * share);
  const quote: Quote = {
    previousClose,
    open: today.prices[0],
    high: Math.max(today.highs[minute], close),
    low: Math.min(today.lows[minute], close),
    close,
    volume,
    turnover: turnoverOf(security, volume, (today.prices[0] + close) / 2),
    deal: Math.round(((today.volumes[minute] - before) * pause) / MINUTE),
    deals,
    time: tradingDay(0) + (minutes[minute] + share) * MINUTE,
    minutes: minute + 1,
  };
  if (back === 0) latest.set(code, quote);
  return quote;
}
