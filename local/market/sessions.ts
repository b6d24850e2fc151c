import type { Security } from './securities';

/**
 * Minutes after midnight on the market's own clock, both ends traded. A session of the evening before counts from
 * the trading day's midnight too, so its minutes are negative.
 */
export type Session = readonly [start: number, end: number];

/** `id` is the code under which the hours stand in the tables of trading times. */
export interface TradingHours {
  id: string;
  sessions: readonly Session[];
}

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
const CHINA = 8 * 60 * MINUTE;

const mainland = hours('CN', [570, 690], [780, 900]);
const hongKong = hours('HK', [570, 720], [780, 960]);
const newYork = hours('US', [570, 960]);
const abroad = hours('USF', [-420, 960]);
const domesticFutures = hours('CNF', [-180, -60], [540, 615], [630, 690], [810, 900]);
const roundTheClock = hours('FX', [300, 1439]);

export const allHours = [mainland, hongKong, newYork, abroad, domesticFutures, roundTheClock];

function hours(id: string, ...sessions: Session[]): TradingHours {
  return { id, sessions };
}

export function tradingHoursOf({ kind }: Security): TradingHours {
  switch (kind) {
    case 'hk':
    case 'indexhk':
    case 'etfhk':
    case 'themehk':
    case 'option':
      return hongKong;
    case 'us':
    case 'indexus':
    case 'indexworld':
    case 'etfus':
    case 'industryus':
    case 'themeus':
      return newYork;
    case 'futureworld':
      return abroad;
    case 'future':
    case 'spot':
      return domesticFutures;
    case 'forex':
      return roundTheClock;
    default:
      return mainland;
  }
}

const minutes = new Map(allHours.map(({ id, sessions }) => [id, sessions.flatMap(minutesOf)]));

function minutesOf([start, end]: Session): number[] {
  return Array.from({ length: end - start + 1 }, (_, index) => start + index);
}

/** Every minute of a trading day, in order. */
export const tradingMinutes = (security: Security): readonly number[] =>
  minutes.get(tradingHoursOf(security).id)!;

/** Midnight of a trading day, read as if the wall clock were UTC: 0 is the last day, 1 the one before. */
export function tradingDay(back: number): number {
  // Day 0 was a Thursday; counted from the Monday before it, each week holds five trading days.
  const days = Math.floor((Date.now() + CHINA) / DAY) + 3;
  const trading = 5 * Math.floor(days / 7) + Math.min(4, days % 7) - back;
  return DAY * (7 * Math.floor(trading / 5) + (trading % 5) - 3);
}

export const dateText = (day: number): string => new Date(day).toISOString().slice(0, 10).split('-').join('');
