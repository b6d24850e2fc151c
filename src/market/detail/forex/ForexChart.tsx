import { OptionChart } from '~/ui/charts/OptionChart';
import { useThemeColours } from '~/ui/charts/useThemeColours';
import type { ForexPoint } from './forexUtils';

const LINE = '#3f70ef';

interface ForexChartProps {
  points: readonly ForexPoint[];
  /** A line without words around it. */
  isCompact?: boolean;
}

/** A rate over time. */
export function ForexChart({ points, isCompact = false }: ForexChartProps) {
  const { line, text3 } = useThemeColours();
  const label = { color: text3, fontSize: 10 };
  const axes = isCompact
    ? { xAxis: { show: false }, yAxis: { show: false }, grid: { top: 2, right: 0, bottom: 2, left: 0 } }
    : {
        xAxis: {
          axisLabel: { ...label, interval: Math.max(0, Math.floor(points.length / 3) - 1) },
          axisLine: { lineStyle: { color: line } },
          axisTick: { show: false },
        },
        yAxis: { axisLabel: label, splitLine: { lineStyle: { color: line, type: 'dashed' } } },
        grid: { top: 12, right: 16, bottom: 24, left: 48 },
      };
  const option = {
    animation: false,
    grid: axes.grid,
    ...(!isCompact && { tooltip: { trigger: 'axis', renderMode: 'richText', confine: true } }),
    xAxis: { type: 'category', boundaryGap: false, data: points.map(({ date }) => date), ...axes.xAxis },
    yAxis: { type: 'value', scale: true, splitNumber: 4, ...axes.yAxis },
    series: [
      {
        type: 'line',
        showSymbol: false,
        data: points.map(({ value }) => Number(value.toFixed(4))),
        lineStyle: { color: LINE, width: isCompact ? 1.2 : 1.6 },
        itemStyle: { color: LINE },
        ...(isCompact && { areaStyle: { color: LINE, opacity: 0.12 } }),
      },
    ],
  };
  return <OptionChart option={option} height={isCompact ? 44 : 220} notMerge />;
}
