import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TOOLTIP } from '~/ui/charts/chartStyle';
import type { ThemeColours } from '~/ui/charts/useThemeColours';
import type { AxisScale } from './axisScale';

// What the canvas charts of a security's page have in common.

export const FIRST = '#4672f6';
export const SECOND = '#fa7a20';
/** Money that came, and money that went. */
export const [INWARD, OUTWARD] = ['#dc2626', '#16a34a'];

type Figure = number | null | undefined;

/** Canvas charts leave a gap for null alone. */
export const orGap = (value: Figure, divisor = 1): number | null =>
  value === null || value === undefined ? null : value / divisor;

export const figureText = (value: Figure, unit = '', digits = 2): string =>
  value === null || value === undefined ? NO_VALUE : value.toFixed(digits) + unit;

/** Labels below the first, the middle and the last date. */
export const threeDates = (
  dates: readonly string[],
  colours: ThemeColours,
  format: (date: string) => string = (date) => date,
) => ({
  type: 'category',
  data: dates,
  axisTick: { show: false },
  axisLine: { lineStyle: { color: colours.line } },
  axisLabel: {
    color: colours.text3,
    fontSize: 10,
    alignMinLabel: 'left',
    alignMaxLabel: 'right',
    showMinLabel: true,
    showMaxLabel: true,
    formatter: format,
    interval: (index: number) => [0, Math.floor((dates.length - 1) / 2), dates.length - 1].includes(index),
  },
});

/** 01-05 of 2026-01-05. */
export const withoutYear = (date: string): string => date.slice(5);

/** An axis number with the decimals that its steps need, else neighbours would look the same. */
export function stepText({ interval = 1 }: Partial<AxisScale>): (value: number) => string {
  const [, decimals = ''] = String(Number(interval.toPrecision(6))).split('.');
  return (value) =>
    value.toLocaleString('en-US', {
      minimumFractionDigits: decimals.length,
      maximumFractionDigits: decimals.length,
    });
}

interface ValueAxis {
  /** Without one the chart makes its own. */
  scale: Partial<AxisScale>;
  label: (value: number) => string;
  hasLines?: boolean;
}

export const valueAxis = ({ scale, label, hasLines = false }: ValueAxis, colours: ThemeColours) => ({
  type: 'value',
  min: scale.min,
  max: scale.max,
  interval: scale.interval,
  axisLabel: { color: colours.text3, fontSize: 10, formatter: label },
  splitLine: { show: hasLines, lineStyle: { color: colours.line, type: 'dashed' } },
});

export const legendBelow = (colours: ThemeColours) => ({
  bottom: 0,
  icon: 'circle',
  itemWidth: 7,
  itemHeight: 7,
  textStyle: { color: colours.text3, fontSize: 10 },
});

/** A line without points; days that lack a value leave a gap. */
export const plainLine = (name: string, color: string, data: readonly (number | null)[]) => ({
  type: 'line',
  name,
  data,
  showSymbol: false,
  itemStyle: { color },
  lineStyle: { color, width: 2 },
});

/** Money of one day: red upwards, green downwards, round at its far end. */
export const flowBar = (value: number | null) => ({
  value,
  itemStyle:
    (value ?? 0) >= 0
      ? { color: INWARD, borderRadius: [2, 2, 0, 0] }
      : { color: OUTWARD, borderRadius: [0, 0, 2, 2] },
});

/** Everything that belongs to the day under the finger, a line each. */
export const dayTooltip = <Row>(rows: readonly Row[], lines: (row: Row) => (string | false)[]) => ({
  ...TOOLTIP,
  trigger: 'axis',
  triggerOn: 'mousemove|click',
  formatter: ([point]: { dataIndex: number }[]) => {
    const row = rows[point?.dataIndex];
    return row ? lines(row).filter(Boolean).join('\n') : '';
  },
});
