import { slotIndexIn } from '~/market/data/calendar/tradingSessionCalendar';
import { plotSparkline } from '~/market/data/trend/plotSparkline';
import type { MinutePoint } from '~/market/data/trend/trendPoints';

export const TWO_DAY_BOX = { width: 78, height: 40, margin: 3, decimals: 2 };

/** Pairs "x,y" with blanks between: the earlier day fills the left half, the later one the right half. */
export interface TwoDayLine {
  earlier: string;
  /** "" where only one day is known. */
  later: string;
}

/** Null when there is nothing to draw. */
export function buildTwoDayLine(
  points: readonly Pick<MinutePoint, 'day' | 'time' | 'price'>[],
  slots: readonly string[],
): TwoDayLine | null {
  if (slots.length < 2) return null;
  const known = points.filter(({ day, price }) => day && Number.isFinite(price));
  const days = [...new Set(known.map(({ day }) => day))].sort().slice(-2);
  const places = known
    .map(({ day, time, price }) => ({ half: days.indexOf(day), slot: slotIndexIn(time, slots), price }))
    .filter(({ half, slot }) => half >= 0 && slot >= 0)
    .sort((a, b) => a.half - b.half || a.slot - b.slot)
    .map(({ half, slot, price }) => ({ half, part: (half + slot / (slots.length - 1)) / 2, price }));
  if (!places.length) return null;
  const pairs = plotSparkline(places, TWO_DAY_BOX);
  const ofHalf = (half: number) => pairs.filter((_, index) => places[index].half === half).join(' ');
  return { earlier: ofHalf(0), later: ofHalf(1) };
}
