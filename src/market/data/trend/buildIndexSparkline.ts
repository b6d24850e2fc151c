import type { TradeTimeProfile } from '../calendar/tradeTimeProfile';
import { CN_LAST_SLOT, slotIndexIn, slotIndexOfTime } from '../calendar/tradingSessionCalendar';
import { plotSparkline } from './plotSparkline';
import type { MinutePoint } from './trendPoints';

export const SPARKLINE_WIDTH = 88;
export const SPARKLINE_HEIGHT = 30;
const BOX = {
  width: SPARKLINE_WIDTH,
  height: SPARKLINE_HEIGHT,
  spanOfEqual: (price: number) => 0.01 * price || 1,
};

/** Pairs "x,y" in the sparkline's box, a blank between them. */
interface SparklineShape {
  line: string;
  /** The line closed along the bottom edge. */
  area: string;
}

/** A day's prices as a small line, each minute at its place in the trading day; null without any price. */
export function buildIndexSparkline(
  points: readonly Pick<MinutePoint, 'time' | 'price'>[],
  tradeTimeProfile?: TradeTimeProfile | null,
): SparklineShape | null {
  const slots = tradeTimeProfile?.slots ?? [];
  const lastSlot = slots.length > 1 ? slots.length - 1 : CN_LAST_SLOT;
  const firstPrice = points.find(({ price }) => Number.isFinite(price))?.price;
  if (firstPrice === undefined) return null;

  const places = points.map(({ price, time }, index) => {
    const slot = slots.length > 0 ? slotIndexIn(time, slots) : slotIndexOfTime(time);
    return {
      // A time outside the trading day counts by its place among the points.
      part: slot >= 0 ? slot / lastSlot : index / Math.max(points.length - 1, 1),
      price: Number.isFinite(price) ? price : firstPrice,
    };
  });
  const line = plotSparkline(places, BOX).join(' ');
  return { line, area: closeSparkline(line) };
}

/** Leads a line back along the bottom edge. */
export function closeSparkline(line: string): string {
  const [first] = line.split(',', 1);
  const last = line.slice(line.lastIndexOf(' ') + 1).split(',', 1)[0];
  return `${line} ${last},${SPARKLINE_HEIGHT} ${first},${SPARKLINE_HEIGHT}`;
}
