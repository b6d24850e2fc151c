import { useMemo } from 'react';
import type { StyleFactorExposure } from '~/market/data/api/holdingAnalysis';
import type { ChartOption } from '~/ui/charts/ChartOption';
import { type ThemeColours, useThemeColours } from '~/ui/charts/useThemeColours';
import { PLOT, TOOLTIP } from '~/ui/charts/chartStyle';
import { colourAt } from './chartStyle';
import { type AnalysisPart, HoldingsChart } from './HoldingsChart';
import { symmetricAxisScale } from './symmetricAxisScale';

/** Ten names stand side by side on a phone: longer ones take two lines. */
const inLines = (name: string) => (name.length > 2 ? `${name.slice(0, 2)}\n${name.slice(2)}` : name);

function buildStyleFactorsOption(
  factors: readonly StyleFactorExposure[],
  { text3, line }: ThemeColours,
): ChartOption {
  const { limit, decimals } = symmetricAxisScale(factors.map(([, exposure]) => exposure));
  return {
    grid: { ...PLOT, top: 12, right: 12, bottom: 8, left: 8 },
    tooltip: {
      ...TOOLTIP,
      trigger: 'item',
      formatter: ({ name, value }: { name: string; value: number }) =>
        `${name}\n${value.toFixed(Math.max(2, decimals))}`,
    },
    xAxis: {
      type: 'category',
      data: factors.map(([name]) => name),
      axisLabel: { interval: 0, color: text3, fontSize: 10, formatter: inLines },
      axisLine: { onZero: false, lineStyle: { color: line } },
      axisTick: { show: false },
    },
    yAxis: {
      type: 'value',
      min: -limit,
      max: limit,
      interval: limit / 2,
      axisLabel: { color: text3, fontSize: 10, formatter: (value: number) => value.toFixed(decimals) },
      axisLine: { show: false },
      axisTick: { show: false },
      splitLine: { lineStyle: { color: line } },
    },
    series: [
      {
        type: 'bar',
        barMaxWidth: 22,
        markLine: {
          silent: true,
          symbol: 'none',
          label: { show: false },
          lineStyle: { type: 'solid', width: 1, color: line },
          data: [{ yAxis: 0 }],
        },
        data: factors.map(([, exposure], position) => ({
          value: exposure,
          itemStyle: {
            color: colourAt(position),
            borderRadius: exposure < 0 ? [0, 0, 4, 4] : [4, 4, 0, 0],
          },
        })),
      },
    ],
  };
}

export function StyleFactorsBarChart({ factors }: { factors: AnalysisPart<StyleFactorExposure[]> }) {
  const colours = useThemeColours();
  const { data } = factors;
  const option = useMemo(
    () => (data?.length ? buildStyleFactorsOption(data, colours) : undefined),
    [data, colours],
  );
  return <HoldingsChart of={factors} option={option} height={200} />;
}
