import { plotSparkline } from './plotSparkline';
import type { MinutePoint } from './trendPoints';

export const SPARKLINE_WIDTH = 88;
export const SPARKLINE_HEIGHT = 30;
const BOX = {
  width: SPARKLINE_WIDTH,
  height: SPARKLINE_HEIGHT,
  spanOfEqual: (price: number) => 0.01 * Math.abs(price) || 1,
};

export type LinePoint = Pick<MinutePoint, 'time' | 'price'>;

/** Where a day's minutes lie; -1 for a time that has no place. */
export interface DayAxis {
  slotOf(time: string): number;
  lastSlot: number;
}

/** A day's prices as a small line, pairs "x,y" with blanks between; null without any price. */
export function buildMinuteLine(points: readonly LinePoint[], { slotOf, lastSlot }: DayAxis): string | null {
  const firstPrice = points.find(({ price }) => Number.isFinite(price))?.price;
  if (firstPrice === undefined) return null;
  const places = points.map(({ price, time }, index) => {
    const slot = lastSlot > 0 ? slotOf(time) : -1;
    return {
      // A time outside the trading day counts by its place among the points.
      part: slot >= 0 ? slot / lastSlot : index / Math.max(points.length - 1, 1),
      price: Number.isFinite(price) ? price : firstPrice,
    };
  });
  return plotSparkline(places, BOX).join(' ');
}
