import type { TradeTimeProfile } from '../calendar/tradeTimeProfile';
import { CN_LAST_SLOT, slotIndexIn, slotIndexOfTime } from '../calendar/tradingSessionCalendar';
import { buildMinuteLine, type LinePoint, SPARKLINE_HEIGHT } from './buildMinuteLine';

/** Pairs "x,y" in the sparkline's box, a blank between them. */
interface SparklineShape {
  line: string;
  /** The line closed along the bottom edge. */
  area: string;
}

/** A day's prices as a small line, each minute at its place in the trading day; null without any price. */
export function buildIndexSparkline(
  points: readonly LinePoint[],
  tradeTimeProfile?: TradeTimeProfile | null,
): SparklineShape | null {
  const slots = tradeTimeProfile?.slots ?? [];
  const line = buildMinuteLine(points, {
    slotOf: (time) => (slots.length > 0 ? slotIndexIn(time, slots) : slotIndexOfTime(time)),
    lastSlot: slots.length > 1 ? slots.length - 1 : CN_LAST_SLOT,
  });
  return line === null ? null : { line, area: closeSparkline(line) };
}

/** Leads a line back along the bottom edge. */
export function closeSparkline(line: string): string {
  const [first] = line.split(',', 1);
  const last = line.slice(line.lastIndexOf(' ') + 1).split(',', 1)[0];
  return `${line} ${last},${SPARKLINE_HEIGHT} ${first},${SPARKLINE_HEIGHT}`;
}
