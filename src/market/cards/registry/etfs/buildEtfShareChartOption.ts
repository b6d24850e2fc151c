import { translate } from '~/i18n/translate';
import { dualAxisScale } from '~/market/cards/charts/axisScale';
import { INWARD, legendBelow, orGap, OUTWARD, threeDates, valueAxis } from '~/market/cards/charts/chartParts';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { PLOT, TOOLTIP } from '~/ui/charts/chartStyle';
import type { ChartOption } from '~/ui/charts/ChartOption';
import type { ThemeColours } from '~/ui/charts/useThemeColours';
import type { EtfShareChange } from './etfLoads';

const FLOW_IN = '#e6455d';

/** By how much figures of such a size are divided, and what they are called then. */
export function shareUnit(rows: readonly EtfShareChange[]): [divisor: number, unit: string] {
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
  const byDate = new Map(rows.map(({ date }, index) => [date, index]));
  const label = (value: number) => (Number.isInteger(value) ? value : value.toFixed(1)) + unit;
  const names = ['NetPurchase', 'NetRedemption', 'Scale'].map((name) => translate(`assetsEtfShare${name}`));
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
    tooltip: {
      ...TOOLTIP,
      trigger: 'axis',
      formatter: ([point]: { axisValue: string }[]) => {
        const index = byDate.get(point?.axisValue) ?? -1;
        const [value, all] = [net[index] ?? 0, shares[index]];
        return [
          point?.axisValue ?? NO_VALUE,
          value > 0 && `${names[0]}：${value.toFixed(2)}${unit}`,
          value < 0 && `${names[1]}：${(-value).toFixed(2)}${unit}`,
          typeof all === 'number' && `${names[2]}：${all.toFixed(2)}${unit}`,
        ]
          .filter(Boolean)
          .join('\n');
      },
    },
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
  const reach = Math.max(1, Math.ceil(Math.max(...values.map((value) => Math.abs(value ?? 0)))));
  return {
    animation: false,
    grid: { ...PLOT, left: 4, right: 4, top: 8, bottom: 4 },
    tooltip: {
      ...TOOLTIP,
      trigger: 'axis',
      axisPointer: { type: 'line', lineStyle: { color: '#777', width: 1, type: 'solid' } },
      formatter: ([point]: { axisValue: string; value: number | null }[]) => {
        if (typeof point?.value !== 'number') return '';
        const words = point.value < 0 ? 'assetsEtfShareNetRedemption' : 'assetsEtfShareNetPurchase';
        return `${point.axisValue}\n${translate(words)}:${Math.abs(point.value).toFixed(2)}${unit}`;
      },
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
