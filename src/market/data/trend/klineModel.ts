/*
 * Computes where everything in a bar chart lies, leaving the drawing to others. `buildKlineModel`
 * cuts the visible bars from the end of the series, derives one price scale and one volume scale
 * from them, and sends bars and averages through those same two scales, so they line up. The
 * averages are computed over the full series before they are cut. An empty series gives a model
 * with ticks alone, while bars without any finite price give null.
 */
import {
  isPositive,
  LEAST_RANGE,
  movingAverage,
  VOLUME_BOTTOM,
  VOLUME_HEIGHT,
  WIDTH,
  type ChartTick,
} from './chartPlot';
import type { KlineBar } from './trendPoints';

/**
 * The band from 28 to 232 leaves room for the legend above and the dates below.
 */
export const BARS_TOP = 28;
export const BARS_HEIGHT = 204;
export const BARS_BOTTOM = BARS_TOP + BARS_HEIGHT;

/**
 * Their order picks the colours, of which there are four.
 */
const PRICE_AVERAGES = [5, 10, 20, 60] as const;
const VOLUME_AVERAGES = [5, 10, 20, 30] as const;

/**
 * Heights and positions are in units of the drawing, with y growing downwards, so `bodyTop` is the
 * smaller y of open and close.
 */
export interface MappedBar {
  bar: KlineBar;
  centerX: number;
  highY: number;
  lowY: number;
  closeY: number;
  bodyTop: number;
  bodyHeight: number;
  volumeHeight: number;
  trend: 'up' | 'down';
}

/** An average over the visible bars; null where there are too few before. */
interface AverageLine {
  /**
   * How many bars are averaged, not how many values there are.
   */
  count: number;
  ys: (number | null)[];
}

export interface KlineChartModel {
  mapped: MappedBar[];
  bodyWidth: number;
  mas: (AverageLine & { prices: (number | null)[] })[];
  volumeMas: AverageLine[];
  priceTicks: ChartTick[];
  volumeTicks: ChartTick[];
  axisLabels: string[];
}

/**
 * From the top down: a top of 20 and a range of 10 give 20, 15 and 10.
 */
const priceTicks = (top: number, range: number): ChartTick[] =>
  [0, 0.5, 1].map((part) => ({ y: BARS_TOP + BARS_HEIGHT * part, value: top - range * part }));

/**
 * Both heights lie 4 units inside the volume band.
 */
const volumeTicks = (highest: number): ChartTick[] => [
  { y: 276, value: highest },
  { y: 348, value: 0 },
];

/**
 * Centres the scale on the previous close: 10 gives ticks at 11.2, 10 and 8.8. Without a positive
 * close it is centred on 1.
 */
function emptyModel(preClose: number | undefined): KlineChartModel {
  const reference = isPositive(preClose) ? preClose : 1;
  const ticks = priceTicks(1.12 * reference, Math.max(0.24 * reference, LEAST_RANGE));
  return {
    mapped: [],
    bodyWidth: 0,
    mas: [],
    volumeMas: [],
    priceTicks: ticks,
    volumeTicks: volumeTicks(1),
    axisLabels: [],
  };
}

function axisLabelsOf(bars: readonly KlineBar[]): string[] {
  const { length } = bars;
  // For 50 bars these are 0, 16, 33 and 49, the first and last bar included.
  const places = length === 1 ? [0] : [0, Math.floor(length / 3), Math.floor((2 * length) / 3), length - 1];
  return places.map((place) => bars[place].day || bars[place].time);
}

/** The last bars of a series; null when none of them has a price. */
export function buildKlineModel(
  bars: readonly KlineBar[],
  visibleCount = bars.length,
  preClose?: number,
): KlineChartModel | null {
  if (bars.length === 0) return emptyModel(preClose);
  // At least 1, since the slot width is divided by it.
  const count = Math.max(1, Math.min(visibleCount, bars.length));
  const first = bars.length - count;
  const visible = bars.slice(first);
  // One NaN would turn both the lowest and the highest price into NaN, and with them the whole
  // scale.
  const values = visible.flatMap(({ open, high, low, close }) =>
    [open, high, low, close].filter((value) => Number.isFinite(value)),
  );
  if (values.length === 0) return null;
  const low = Math.min(...values);
  const high = Math.max(...values);
  // Prices that don't move still need a range: a flat 10 gets a span of 0.1 and lies in the middle
  // of the band. The final 1 serves prices of zero.
  const span = high - low || 0.01 * high || 1;
  // A margin of 8% on each side: prices from 10 to 20 are drawn on a scale from 9.2 to 20.8.
  const bottom = low - 0.08 * span;
  const range = high - low + 0.16 * span;
  const yOf = (price: number) => BARS_BOTTOM - ((price - bottom) / range) * BARS_HEIGHT;
  // Starts at 1, so bars without volume don't divide by zero.
  const highestVolume = visible.reduce((highest, { volume = 0 }) => Math.max(highest, volume), 1);
  const heightOf = (volume: number) => (volume / highestVolume) * VOLUME_HEIGHT;
  const slot = WIDTH / count;

  const mapped = visible.map((bar, index): MappedBar => {
    const openY = yOf(bar.open);
    const closeY = yOf(bar.close);
    return {
      bar,
      centerX: slot * (index + 0.5),
      highY: yOf(bar.high),
      lowY: yOf(bar.low),
      closeY,
      bodyTop: Math.min(openY, closeY),
      bodyHeight: Math.max(1.5, Math.abs(closeY - openY)),
      volumeHeight: heightOf(bar.volume ?? 0),
      trend: bar.close >= bar.open ? 'up' : 'down',
    };
  });
  // Over the whole series, so that an average begins at the left edge where earlier bars exist.
  const averages = (series: number[], counts: readonly number[], toY: (value: number) => number) =>
    counts.map((size) => {
      // With 50 of 100 bars visible, the 20-bar average is complete, while the 60-bar one is null
      // for the first nine.
      const prices = movingAverage(series, size).slice(first);
      return { count: size, prices, ys: prices.map((value) => (value === null ? null : toY(value))) };
    });
  return {
    mapped,
    bodyWidth: Math.max(2, Math.min(11, 0.82 * slot)),
    mas: averages(
      bars.map(({ close }) => close),
      PRICE_AVERAGES,
      yOf,
    ),
    volumeMas: averages(
      bars.map(({ volume = 0 }) => volume),
      VOLUME_AVERAGES,
      (value) => VOLUME_BOTTOM - heightOf(value),
    ),
    priceTicks: priceTicks(bottom + range, range),
    volumeTicks: volumeTicks(highestVolume),
    axisLabels: axisLabelsOf(visible),
  };
}
