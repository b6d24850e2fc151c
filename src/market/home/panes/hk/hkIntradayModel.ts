/*
 * Turns minute prices into SVG coordinates for the Hong Kong chart: a line, the area below it,
 * five price ticks and the time labels. The line and the ticks both derive their scale from
 * scaleOf, so they agree as long as they are given the same points. The first finite price lies on
 * the middle rule, and the plot reaches equally far above and below it.
 */
import type { TradeTimeProfile } from '~/market/data/calendar/tradeTimeProfile';
import { sessionOffsetOf, slotIndexIn } from '~/market/data/calendar/tradingSessionCalendar';
import { trendOfRate } from '~/market/data/lists/listRows';
import type { Trend } from '~/market/data/quotes/quoteCells';
import type { LinePoint } from '~/market/data/trend/buildMinuteLine';

/**
 * The plot spans x 8 to 352 and y 8 to 210, with its middle at 109. HkIntradayChart repeats some
 * of these numbers in its paths.
 */
const LEFT = 8;
const PLOT_WIDTH = 344;
const TOP = 8;
const PLOT_HEIGHT = 202;
const BOTTOM = TOP + PLOT_HEIGHT;
export const MIDDLE = TOP + PLOT_HEIGHT / 2;

export interface HkTick {
  y: number;
  price: string;
  percent: string;
  trend: Trend;
}

interface Scale {
  base: number;
  /** How far the plot reaches up and down from the base. */
  reach: number;
}

function scaleOf(points: readonly LinePoint[]): Scale | null {
  const prices = points.map(({ price }) => price).filter(Number.isFinite);
  if (prices.length === 0) return null;
  const base = prices[0];
  // The two lower bounds keep the reach above zero, which hkLine divides by. A flat day at 100
  // gets 1.2 * 0.1 = 0.12; a base of 0 falls back on the smallest bound. The factor 1.2 leaves
  // room, so the furthest price stops at about 83% of the way to the edge.
  const furthest = Math.max(...prices.map((price) => Math.abs(price - base)));
  return { base, reach: 1.2 * Math.max(furthest, 0.001 * Math.abs(base), 0.000001) };
}

/** A line through the day, in the whole height of the plot; "" without any price. */
export function hkLine(points: readonly LinePoint[], { slots }: Pick<TradeTimeProfile, 'slots'>): string {
  const scale = scaleOf(points);
  if (!scale) return '';
  return points
    .flatMap(({ time, price }) => {
      const slot = slotIndexIn(time, slots);
      // Points outside the profile's slots or without a finite price are left out, and the line
      // joins their neighbours.
      if (slot < 0 || !Number.isFinite(price)) return [];
      // The divisor is at least 1, so a profile with a single slot doesn't divide by zero.
      const x = LEFT + (slot / Math.max(slots.length - 1, 1)) * PLOT_WIDTH;
      const y = MIDDLE - ((price - scale.base) / scale.reach) * (PLOT_HEIGHT / 2);
      return `${x.toFixed(2)},${y.toFixed(2)}`;
    })
    .join(' ');
}

/** The line closed along the bottom of the plot. */
export function hkArea(line: string): string {
  const xOf = (pair: string) => pair.split(',', 1)[0];
  // Goes from the last point down to the bottom, then back below the first. For a single point
  // lastIndexOf gives -1, so the slice is the whole line. An empty line stays empty.
  return line && `${line} ${xOf(line.slice(line.lastIndexOf(' ') + 1))},${BOTTOM} ${xOf(line)},${BOTTOM}`;
}

export function hkTicks(points: readonly LinePoint[]): HkTick[] {
  const scale = scaleOf(points);
  if (!scale) return [];
  return [0, 1, 2, 3, 4].map((step) => {
    // Runs from the full reach at step 0 through 0 at step 2 to minus the reach at step 4, from
    // top to bottom.
    const away = scale.reach * (1 - step / 2);
    // A base of 0 allows no percentage, so 0 is shown.
    const percent = scale.base ? (away / scale.base) * 100 : 0;
    return {
      y: TOP + (PLOT_HEIGHT * step) / 4,
      price: (scale.base + away).toFixed(2),
      percent: `${percent > 0 ? '+' : ''}${percent.toFixed(2)}%`,
      trend: trendOfRate(percent),
    };
  });
}

/**
 * Moves the outer labels two units inwards from the plot's edges.
 */
const inset = { start: 2, middle: 0, end: -2 };

export function hkAxisLabels({ labels, sessions }: Pick<TradeTimeProfile, 'labels' | 'sessions'>) {
  // The length of all sessions without the breaks between them. An offset of 150 in a total of 330
  // gives 8 + 344 * 150 / 330, about 164.4; with no sessions the labels go to the centre, 180.
  const total = sessions.reduce((sum, { start, end }) => sum + end - start, 0);
  return labels.map(({ text, minuteOfDay, anchor }) => ({
    text,
    anchor,
    x: inset[anchor] + (total ? LEFT + (PLOT_WIDTH * sessionOffsetOf(minuteOfDay, sessions)) / total : 180),
  }));
}
