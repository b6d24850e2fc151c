/*
 * Turns two lists of index points into the geometry of the selection chart, without any drawing.
 * fundSelectionOf lines up the two rates and their difference; buildFundChart then puts all three
 * on one shared scale and returns ready line texts, along with the functions that place a single
 * day or value.
 */
import type { IndexChartPoint } from '~/market/data/api/fundService';

const LEFT = 30;
const PLOT_WIDTH = 282;
const TOP = 12;
const PLOT_HEIGHT = 180;
export const FUND_CHART = { width: 320, height: 200, left: LEFT, right: LEFT + PLOT_WIDTH };

export const FUND_SERIES = [
  { key: 'equity', label: '权益基金季度优选', color: '#00BFFF' },
  { key: 'mixed', label: '偏股混合型基金指数', color: '#4e8bff' },
  { key: 'excess', label: '超额收益', color: '#ffb74d' },
] as const;

type SeriesKey = (typeof FUND_SERIES)[number]['key'];
type Values = readonly (number | undefined)[];

/**
 * In the series undefined marks a day without a value, which keeps the later days at their index.
 */
export interface FundSelection extends Record<SeriesKey, Values> {
  dates: readonly string[];
}

/** What the selection earned beyond the usual fund, day by day. */
export function fundSelectionOf(chosen: IndexChartPoint[], usual: IndexChartPoint[]): FundSelection {
  // Days are matched by position, not by date, so both lists must cover the same days in the same
  // order.
  const [equity, mixed] = [chosen, usual].map((points) => points.map(({ rate }) => rate));
  const excess = equity.map((rate, index) => {
    const other = mixed[index];
    return rate === undefined || other === undefined ? undefined : Math.round((rate - other) * 100) / 100;
  });
  return { dates: chosen.map(({ date }) => date), equity, mixed, excess };
}

export interface FundChartModel {
  count: number;
  xOf(index: number): number;
  yOf(value: number): number;
  grid: { y: number; label: string }[];
  lines: Record<SeriesKey, string>;
  dates: string[];
}

/** Null without any value. */
export function buildFundChart({ dates, ...series }: FundSelection): FundChartModel | null {
  const values = Object.values(series)
    .flat()
    .filter((value): value is number => value !== undefined && Number.isFinite(value));
  if (values.length === 0) return null;
  let [low, high] = [Math.min(...values), Math.max(...values)];
  // Equal values would make the range 0 and yOf divide by it. All at 5 gives 4 to 6, and with the
  // air 3.84 to 6.16.
  if (low === high) [low, high] = [low - 1, high + 1];
  const air = 0.08 * (high - low);
  [low, high] = [low - air, high + air];

  const count = Math.max(dates.length, series.equity.length, series.mixed.length, 1);
  // A lone day stands in the middle, at 171; otherwise the first is at 30 and the last at 312.
  const xOf = (index: number) =>
    count === 1 ? LEFT + PLOT_WIDTH / 2 : LEFT + (index / (count - 1)) * PLOT_WIDTH;
  // SVG counts y downwards, so the share is turned round: the upper end lies at 12, the lower at
  // 192.
  const yOf = (value: number) => TOP + (1 - (value - low) / (high - low)) * PLOT_HEIGHT;
  // A gap is skipped but keeps its index, so the line runs straight from the day before it to the
  // day after.
  const lineOf = (line: Values) =>
    line
      .flatMap((value, index) =>
        value === undefined ? [] : `${xOf(index).toFixed(1)},${yOf(value).toFixed(1)}`,
      )
      .join(' ');
  const labels = Math.min(3, dates.length);
  return {
    count,
    xOf,
    yOf,
    grid: [0, 1, 2, 3, 4].map((step) => {
      const value = low + (step * (high - low)) / 4;
      return { y: yOf(value), label: `${Math.round(value)}%` };
    }),
    lines: { equity: lineOf(series.equity), mixed: lineOf(series.mixed), excess: lineOf(series.excess) },
    dates: Array.from({ length: labels }, (_, place) => {
      // First, middle and last day: of ten dates, 0, 4.5 rounded to 5, and 9. A single date is
      // taken apart to avoid 0 / 0.
      const index = labels === 1 ? 0 : Math.round((place / (labels - 1)) * (dates.length - 1));
      return dates[index].slice(0, 10);
    }),
  };
}
