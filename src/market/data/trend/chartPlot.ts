import { sessionOffsetOf, type TradingSession } from '../calendar/tradingSessionCalendar';

// The chart draws in a square of 360 units that the screen scales; y grows downwards.

export const WIDTH = 360;
export const PRICE_TOP = 8;
export const PRICE_HEIGHT = 234;
export const PRICE_BOTTOM = PRICE_TOP + PRICE_HEIGHT;
export const VOLUME_TOP = 272;
export const VOLUME_HEIGHT = 80;
export const VOLUME_BOTTOM = VOLUME_TOP + VOLUME_HEIGHT;

/** Keeps divisions by a range sound where nothing moves. */
export const LEAST_RANGE = 0.000001;

export type Tone = 'up' | 'down' | 'flat';

export const toneOf = (change: number): Tone => (change > 0 ? 'up' : change < 0 ? 'down' : 'flat');

export interface ChartTick {
  y: number;
  value: number;
}

export interface ChartLabel {
  x: number;
  text: string;
  anchor: 'start' | 'middle' | 'end';
}

/** Two decimals are finer than any screen and keep paths short. */
export const at = (number: number): string => String(Math.round(number * 100) / 100);

export const isPositive = (number: number | undefined): number is number =>
  number !== undefined && Number.isFinite(number) && number > 0;

/** Where a minute of the trading day lies on an axis without breaks. */
export function sessionX(
  minute: number,
  sessions: readonly TradingSession[],
  left: number,
  width: number,
): number {
  const total = sessions.reduce((sum, { start, end }) => sum + end - start, 0);
  return left + (width * Math.min(total, Math.max(0, sessionOffsetOf(minute, sessions)))) / total;
}

/** The mean of the `count` values up to each one; null where there are fewer. */
export function movingAverage(values: readonly number[], count: number): (number | null)[] {
  let sum = 0;
  return values.map((value, index) => {
    sum += value - (index >= count ? values[index - count] : 0);
    return index < count - 1 ? null : sum / count;
  });
}
