import type { TradeTimeProfile } from '../calendar/tradeTimeProfile';
import { CN_LAST_SLOT, slotIndexIn, slotIndexOfTime } from '../calendar/tradingSessionCalendar';
import type { MinutePoint } from './trendPoints';

export const SPARKLINE_WIDTH = 88;
export const SPARKLINE_HEIGHT = 30;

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
  const prices = points.map(({ price }) => price).filter(Number.isFinite);
  if (prices.length === 0) return null;
  const high = Math.max(...prices);
  const low = Math.min(...prices);
  const range = high - low || 0.01 * high || 1;

  const places = points.map(({ price, time }, index) => {
    const slot = slots.length > 0 ? slotIndexIn(time, slots) : slotIndexOfTime(time);
    // A time outside the trading day counts by its place among the points.
    const part = slot >= 0 ? slot / lastSlot : index / Math.max(points.length - 1, 1);
    const height = ((Number.isFinite(price) ? price : prices[0]) - low) / range;
    return {
      x: (SPARKLINE_WIDTH * part).toFixed(1),
      y: (SPARKLINE_HEIGHT - height * SPARKLINE_HEIGHT).toFixed(1),
    };
  });
  const line = places.map(({ x, y }) => `${x},${y}`).join(' ');
  return { line, area: closeSparkline(line) };
}

/** Leads a line back along the bottom edge. */
export function closeSparkline(line: string): string {
  const [first] = line.split(',', 1);
  const last = line.slice(line.lastIndexOf(' ') + 1).split(',', 1)[0];
  return `${line} ${last},${SPARKLINE_HEIGHT} ${first},${SPARKLINE_HEIGHT}`;
}
