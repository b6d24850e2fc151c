/*
 * Turns an ETF's daily share changes into two chart options: a two-axis chart with the net flow as
 * bars and the shares in issue as a line, and a slimmer one with the flow alone. Both take a
 * divisor and unit from shareUnit first and scale their series with it. The tooltips go back to
 * the raw rows and divide by the same divisor, so that bars, axis labels and tooltip agree.
 * Nothing is kept between calls; the result depends on the rows, the colours and the current
 * language.
 */
import { translate } from '~/i18n/translate';
import { dualAxisScale } from '~/market/cards/charts/axisScale';
import {
  dayTooltip,
  figureText,
  INWARD,
  legendBelow,
  orGap,
  OUTWARD,
  threeDates,
  valueAxis,
} from '~/market/cards/charts/chartParts';
import { PLOT } from '~/ui/charts/chartStyle';
import type { ChartOption } from '~/ui/charts/ChartOption';
import type { ThemeColours } from '~/ui/charts/useThemeColours';
import type { EtfShareChange } from './etfLoads';

const FLOW_IN = '#e6455d';

/** By how much figures of such a size are divided, and what they are called then. */
export function shareUnit(rows: readonly EtfShareChange[]): [divisor: number, unit: string] {
  // The leading 0 keeps the maximum finite for an empty list, and a missing count is taken as 0.
  // Only the shares in issue choose the unit, not the flow: at 100,000,000 shares a flow of
  // 30,000,000 is written as 0.3亿份, while 99,999,999 shares still count in 万份.
  const most = Math.max(0, ...rows.map(({ shares = 0 }) => shares));
  return most >= 1e8 ? [1e8, '亿份'] : [1e4, '万份'];
}

/** What was bought and given back day by day, and all shares in issue. */
export function buildEtfShareChartOption(
  rows: readonly EtfShareChange[],
  colours: ThemeColours,
): ChartOption {
  const [divisor, unit] = shareUnit(rows);
  const net = rows.map(({ netPurchasedShares }) => orGap(netPurchasedShares, divisor));
  const shares = rows.map((row) => orGap(row.shares, divisor));
  // Without zero on it, the smallest bar would vanish.
  const { left, right } = dualAxisScale([0, ...net], shares, 3);
  // Whole ticks lose their decimals and others keep one: 2 becomes "2亿份", 2.5 becomes "2.5亿份".
  const label = (value: number) => (Number.isInteger(value) ? value : value.toFixed(1)) + unit;
  const names = ['NetPurchase', 'NetRedemption', 'Scale'].map((name) => translate(`assetsEtfShare${name}`));
  // Both bar series are cut from the same net list, with null on the days that belong to the
  // other, so the legend can name them apart. The shared stack puts them in one slot instead of
  // side by side. A day with zero or no flow has a bar in neither.
  const bars = (name: string, color: string, shows: (value: number) => boolean) => ({
    type: 'bar',
    name,
    color,
    barMaxWidth: 8,
    stack: 'net',
    data: net.map((value) => (value !== null && shows(value) ? value : null)),
  });
  return {
    animation: false,
    grid: { ...PLOT, left: 4, right: 4, top: 12, bottom: 36 },
    legend: legendBelow(colours),
    tooltip: dayTooltip(rows, ({ date, netPurchasedShares = 0, shares: all }) => [
      date,
      netPurchasedShares > 0 && `${names[0]}：${figureText(netPurchasedShares / divisor, unit)}`,
      netPurchasedShares < 0 && `${names[1]}：${figureText(-netPurchasedShares / divisor, unit)}`,
      all !== undefined && `${names[2]}：${figureText(all / divisor, unit)}`,
    ]),
    xAxis: threeDates(
      rows.map(({ date }) => date),
      colours,
    ),
    yAxis: [
      valueAxis({ scale: left, label, hasLines: true }, colours),
      valueAxis({ scale: right, label }, colours),
    ],
    series: [
      bars(names[0], INWARD, (value) => value > 0),
      bars(names[1], OUTWARD, (value) => value < 0),
      {
        type: 'line',
        name: names[2],
        yAxisIndex: 1,
        data: shares,
        showSymbol: false,
        connectNulls: true,
        itemStyle: { color: '#627085' },
        lineStyle: { color: '#627085', width: 2 },
      },
    ],
  };
}

/** The same days as one bar each, red for more bought. */
export function buildEtfFlowChartOption(rows: readonly EtfShareChange[], colours: ThemeColours): ChartOption {
  const [divisor, unit] = shareUnit(rows);
  const values = rows.map(({ netPurchasedShares }) => orGap(netPurchasedShares, divisor));
  // The axis runs equally far up and down, so zero stays in the middle. The largest flow of either
  // sign is rounded up to a whole unit: 2.3 gives 3, and 0.3 gives 1. The outer 1 also catches an
  // empty list, where the inner maximum is -Infinity, and days that are all zero or missing.
  const reach = Math.max(1, Math.ceil(Math.max(...values.map((value) => Math.abs(value ?? 0)))));
  return {
    animation: false,
    grid: { ...PLOT, left: 4, right: 4, top: 8, bottom: 4 },
    tooltip: {
      ...dayTooltip(rows, ({ date, netPurchasedShares: net }) => {
        // A day without a known flow yields no lines at all, not even its date. A flow of exactly
        // 0 is worded as a purchase. The words carry the direction, so the figure is written
        // without its sign.
        if (net === undefined) return [];
        const words = net < 0 ? 'assetsEtfShareNetRedemption' : 'assetsEtfShareNetPurchase';
        return [date, `${translate(words)}:${figureText(Math.abs(net) / divisor, unit)}`];
      }),
      axisPointer: { type: 'line', lineStyle: { color: '#777', width: 1, type: 'solid' } },
    },
    xAxis: threeDates(
      rows.map(({ date }) => date),
      colours,
    ),
    yAxis: {
      type: 'value',
      min: -reach,
      max: reach,
      interval: reach,
      axisLabel: { color: colours.text3, fontSize: 10, formatter: (value: number) => value + unit },
      splitLine: { lineStyle: { color: colours.line, type: 'dashed' } },
    },
    series: [
      {
        type: 'bar',
        barMaxWidth: 6,
        data: values.map((value) => ({
          value,
          itemStyle: { color: (value ?? 0) < 0 ? '#00a67d' : FLOW_IN },
        })),
      },
      // Only its point is ever seen, on the day under the finger.
      {
        type: 'line',
        data: values,
        showSymbol: false,
        symbol: 'circle',
        symbolSize: 10,
        itemStyle: { color: FLOW_IN },
        lineStyle: { width: 0 },
        emphasis: { scale: false },
      },
    ],
  };
}
