import type { ChipKline } from './chipKlines';

// Estimates at which prices the shares in circulation were bought: each day takes over a part of what all days before it
// hold, as large as its turnover, and spreads it over the prices of that day.

/** How long chips have been held, the shortest first. */
export const CHIP_AGES = ['super', 'short', 'median', 'long'] as const;
type ChipAge = (typeof CHIP_AGES)[number];

/** Chips that were bought at about one price, in all and by age. */
export type ChipBucket = Record<ChipAge | 'width', number>;

export interface ChipChartResult {
  /** The lowest price first. */
  buckets: readonly ChipBucket[];
  /** Buckets per unit of price. */
  scaleFloat: number;
  minPrice: number;
  /** The bucket of the last close. */
  sepIndex: number;
  chipMaxIndex: number;
  chipMaxPrice: number;
}

/** Ratios in per cent. */
export interface ChipStats extends Record<`${ChipAge}Ratio`, number> {
  profitRate: number;
  avgCost: number;
  /** Between these prices nine tenths of all chips were bought, between the next ones seven tenths. */
  cost90Low?: number;
  cost90High?: number;
  concentration90?: number;
  cost70Low?: number;
  cost70High?: number;
  concentration70?: number;
}

const CHIP_OPTIONS = { decayTurnoverCoeff: 1, shortDay: 2, middleDay: 10, longDay: 100 };
/** Older days still give up chips, but hold none that count. */
const SPREAD_DAYS = 600;
/** The chart shows the prices of so many days. */
const WINDOW_DAYS = 20;
/** Keeps days with a single price from holding endlessly many chips for it. */
const LEAST_SPAN = 0.01;
/** Of the first day, from which all chips come. */
const FIRST_WIDTH = 100;
/** What a day keeps of its chips when later ones trade more than there is. */
const LEAST_WIDTH = 0.0001;

const handOver = ({ turnoverRate }: ChipKline) =>
  CHIP_OPTIONS.decayTurnoverCoeff * Math.fround(turnoverRate / 100);

/**
 * How many chips each day still holds for a unit of price. Every day takes the same part from all before it: what they
 * hold together is enough to know on the way there, and what is left of each is reckoned on the way back.
 */
export function decayChips(klines: readonly ChipKline[]): Float64Array {
  const widths = new Float64Array(klines.length);
  let held = 0;
  let spans = 0;
  klines.forEach((kline, day) => {
    const { high, low } = kline;
    const handed = handOver(kline);
    const released = handed > 1 ? held - LEAST_WIDTH * spans : held * handed;
    // A day that opened higher and never moved has passed all prices from the last close on.
    const before = klines[day - 1]?.close ?? low;
    const from = high === low && before < low ? before : low;
    const span = high - low + LEAST_SPAN;
    widths[day] = day === 0 ? FIRST_WIDTH : released / (high - from + LEAST_SPAN);
    held += widths[day] * span - released;
    spans += span;
  });
  let left = 1;
  let isEmptied = false;
  for (let day = klines.length - 1; day >= 0; day--) {
    widths[day] = left * (isEmptied ? LEAST_WIDTH : widths[day]);
    const handed = handOver(klines[day]);
    if (handed > 1) isEmptied = true;
    else if (!isEmptied) left *= 1 - handed;
  }
  return widths;
}

interface PriceGrid {
  minPrice: number;
  maxPrice: number;
  /** Buckets per unit of price. */
  scale: number;
  count: number;
}

const roundIndex = (place: number) => Math.trunc(place + 0.5);
const indexOn = ({ minPrice, scale }: PriceGrid, price: number) => roundIndex((price - minPrice) * scale);

/** Null without a price that could be one. */
function priceRange(klines: readonly ChipKline[]): { minPrice: number; maxPrice: number } | null {
  const minPrice = klines.reduce((lowest, { low }) => Math.min(lowest, low), Infinity);
  const maxPrice = klines.reduce((highest, { high }) => Math.max(highest, high), 0);
  return maxPrice === 0 || minPrice < 0.01 ? null : { minPrice, maxPrice };
}

/** Lays the days over the grid, most chips at the day's average price; `longDay` is where old chips begin. */
function spreadChips(
  klines: readonly ChipKline[],
  widths: Float64Array,
  grid: PriceGrid,
  longDay = CHIP_OPTIONS.longDay,
) {
  const width = new Float64Array(grid.count);
  const byAge = CHIP_AGES.map(() => new Float64Array(grid.count));
  const bounds = [CHIP_OPTIONS.shortDay, CHIP_OPTIONS.middleDay, longDay, Infinity];
  let peak = 0;
  let most = 0;
  for (let day = Math.max(0, klines.length - SPREAD_DAYS); day < klines.length; day++) {
    const { high, low, avgPrice } = klines[day];
    const chips = widths[day];
    if (chips <= 0 || low > grid.maxPrice) continue;
    const age = klines.length - 1 - day;
    const held = byAge[bounds.findIndex((bound) => age < bound)];
    const middle = indexOn(grid, avgPrice);
    const last = Math.min(grid.count - 1, indexOn(grid, Math.min(high, grid.maxPrice)));
    for (let bucket = indexOn(grid, Math.max(low, grid.minPrice)); bucket <= last; bucket++) {
      const price = bucket / grid.scale + grid.minPrice;
      let share = 1;
      if (bucket > middle) share = (high - price) / (high - avgPrice + LEAST_SPAN);
      if (bucket < middle) share = (price - low) / (avgPrice - low + LEAST_SPAN);
      width[bucket] += chips * share;
      held[bucket] += chips * share;
      if (width[bucket] > most) {
        most = width[bucket];
        peak = bucket;
      }
    }
  }
  return { width, byAge, peak };
}

type Scales = readonly (readonly [least: number, perUnit: number])[];

/** From so large a range of prices on, so many buckets for a unit of price. */
const CHART_SCALES: Scales = [
  [3000, 0.1],
  [300, 10 / 30],
  [200, 0.5],
  [100, 1],
  [70, 1.5],
  [50, 2],
  [30, 2.5],
  [20, 5],
  [10, 100 / 15],
  [5, 10],
  [3, 20],
  [1, 50],
];
const STATS_SCALES: Scales = [
  [300, 1],
  [200, 10],
  [100, 20],
  [70, 30],
  [50, 40],
  [30, 50],
];

/** The steps between 3 and 50 begin just above their bound. */
const scaleFor = (range: number, scales: Scales): number =>
  scales.find(([least]) => (least >= 3 && least <= 50 ? range > least : range >= least))?.[1] ?? 100;

/** Where chips lie within the prices of the last days; null without any prices. */
export function computeChipChart(klines: readonly ChipKline[], widths: Float64Array): ChipChartResult | null {
  const range = priceRange(klines.slice(-WINDOW_DAYS));
  if (!range) return null;
  const { minPrice, maxPrice } = range;
  const scale = scaleFor(maxPrice - minPrice, CHART_SCALES);
  const count = Math.max(1, Math.trunc((maxPrice - minPrice + LEAST_SPAN) * scale));
  const grid = { ...range, scale, count };
  const { width, byAge, peak } = spreadChips(klines, widths, grid);
  const [newest, short, median, long] = byAge;
  return {
    buckets: Array.from(width, (all, bucket) => ({
      width: all,
      super: newest[bucket],
      short: short[bucket],
      median: median[bucket],
      long: long[bucket],
    })),
    scaleFloat: scale,
    minPrice,
    sepIndex: indexOn(grid, klines[klines.length - 1].close),
    chipMaxIndex: peak,
    chipMaxPrice: peak / scale + minPrice,
  };
}

const sum = (values: Float64Array) => values.reduce((total, value) => total + value, 0);

/** How far two prices lie apart, in per cent of both. */
const concentrationOf = (low = 0, high = 0) => (low + high ? ((high - low) * 100) / (low + high) : undefined);

/** What all chips cost and how old they are; null when there are none. */
export function computeChipStats(klines: readonly ChipKline[], widths: Float64Array): ChipStats | null {
  const range = priceRange(klines);
  if (!range) return null;
  const { minPrice, maxPrice } = range;
  const scale = scaleFor(maxPrice - minPrice, STATS_SCALES);
  const base = roundIndex(minPrice * scale);
  const grid = { ...range, scale, count: Math.max(1, roundIndex(maxPrice * scale) - base + 1) };
  // A history that has hardly begun has no old chips yet.
  const longDay = klines.length - 1 > CHIP_OPTIONS.longDay ? CHIP_OPTIONS.longDay : Infinity;
  const { width, byAge } = spreadChips(klines, widths, grid, longDay);
  const total = sum(width);
  if (!(total > 0)) return null;

  const percent = (chips: Float64Array) => (sum(chips) / total) * 100;
  const [superRatio, shortRatio, medianRatio, longRatio] = byAge.map(percent);
  const close = indexOn(grid, klines[klines.length - 1].close);
  /** Up to which price so many chips were bought. */
  const costOf = (share: number) => {
    let reached = 0;
    const bucket = width.findIndex((chips) => (reached += chips) >= share * total);
    return (base + bucket) / scale || undefined;
  };
  const [cost90Low, cost70Low, cost70High, cost90High] = [0.05, 0.15, 0.85, 0.95].map(costOf);
  return {
    profitRate: percent(width.subarray(0, close)),
    avgCost: sum(width.map((chips, bucket) => chips * (bucket / scale + minPrice))) / total,
    cost90Low,
    cost90High,
    concentration90: concentrationOf(cost90Low, cost90High),
    cost70Low,
    cost70High,
    concentration70: concentrationOf(cost70Low, cost70High),
    superRatio,
    shortRatio,
    medianRatio,
    longRatio,
  };
}
