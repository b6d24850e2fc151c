import { useMemo } from 'react';
import type { PnlContributor } from '~/market/data/api/holdingAnalysis';
import type { ChartOption } from '~/ui/charts/ChartOption';
import { type ThemeColours, useThemeColours } from '~/ui/charts/useThemeColours';
import { PLOT, TOOLTIP } from '~/ui/charts/chartStyle';
import { roundTo } from './chartStyle';
import { type AnalysisPart, HoldingsChart } from './HoldingsChart';

const LEAST_HEIGHT = 160;
const ROW_HEIGHT = 24;

/** The largest loss stands at the top, the largest gain at the bottom. */
export function buildContributorsOption(
  contributors: readonly PnlContributor[],
  { up, down, text, text3, line }: ThemeColours,
): ChartOption {
  const rows = [...contributors].sort((a, b) => a[2] - b[2]);
  return {
    grid: { ...PLOT, top: 8, right: 24, bottom: 8, left: 8 },
    tooltip: {
      ...TOOLTIP,
      trigger: 'axis',
      axisPointer: { type: 'shadow' },
      formatter([{ dataIndex }]: { dataIndex: number }[]) {
        const [name, pnl, value] = rows[dataIndex];
        return `${name}\n${pnl || value}`;
      },
    },
    xAxis: {
      type: 'value',
      splitNumber: 3,
      axisLabel: { color: text3, fontSize: 10, hideOverlap: true },
      splitLine: { lineStyle: { color: line } },
    },
    yAxis: {
      type: 'category',
      inverse: true,
      data: rows.map(([name]) => name),
      axisLabel: { color: text, fontSize: 11, width: 110, overflow: 'truncate' },
      axisLine: { lineStyle: { color: line } },
      axisTick: { show: false },
    },
    series: [
      {
        type: 'bar',
        barMaxWidth: 16,
        data: rows.map(([, , value]) => ({
          value: roundTo(value, 2),
          itemStyle: {
            color: value < 0 ? down : up,
            borderRadius: value < 0 ? [4, 0, 0, 4] : [0, 4, 4, 0],
          },
        })),
      },
    ],
  };
}

export function ContributorsBarChart({ contributors }: { contributors: AnalysisPart<PnlContributor[]> }) {
  const colours = useThemeColours();
  const { data = [] } = contributors;
  const option = useMemo(
    () => (data.length ? buildContributorsOption(data, colours) : undefined),
    [data, colours],
  );
  const height = Math.max(LEAST_HEIGHT, ROW_HEIGHT * data.length);
  return <HoldingsChart of={contributors} option={option} height={height} variant="bar" />;
}
