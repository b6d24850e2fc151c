/*
 * Turns the daily top-twenty figures into a chart option: long and short volumes as paired bars on
 * the left axis, their ratio as a line on the right one. All three series and the date axis map
 * the same `days` in the same order, so a value belongs to its date by position alone.
 */
import { translate } from '~/i18n/translate';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { PLOT, TOOLTIP } from '~/ui/charts/chartStyle';
import type { ChartOption } from '~/ui/charts/ChartOption';
import type { ThemeColours } from '~/ui/charts/useThemeColours';
import type { TopTwentyDay } from './commodityLoads';

/** What they hold of rising and of falling prices, and how the two compare. */
export function buildTopTwentyOption(days: readonly TopTwentyDay[], colours: ThemeColours): ChartOption {
  // The order of the words must match the order of the names on the left. The results label the
  // series.
  const [long, short, ratio] = ['LongVolume', 'ShortVolume', 'LongShortRatio'].map((name) =>
    translate(`assetsCommodity${name}`),
  );
  // Serves the right axis and the tooltip: 1.5 reads 1.500, and a day without a ratio gets the
  // placeholder.
  const ratioText = (value: number | null) => value?.toFixed(3) ?? NO_VALUE;
  const labels = { color: colours.text3, fontSize: 10 };
  const bar = (name: string, color: string, data: number[]) => ({
    type: 'bar',
    name,
    color,
    barMaxWidth: 9,
    data,
  });
  // Bars start at zero so that their heights compare fairly, while `scale` frees the ratio axis
  // from zero and keeps small moves visible. With eight days, `interval: 2` labels the first,
  // fourth and seventh.
  return {
    animation: false,
    grid: { ...PLOT, left: 4, right: 4, top: 12, bottom: 32 },
    legend: { bottom: 0, icon: 'circle', itemWidth: 8, itemHeight: 8, textStyle: { color: colours.text3 } },
    tooltip: { ...TOOLTIP, trigger: 'axis' },
    xAxis: {
      type: 'category',
      data: days.map(({ date }) => date.slice(5)),
      axisTick: { show: false },
      axisLine: { lineStyle: { color: colours.line } },
      axisLabel: { ...labels, fontSize: 11, interval: 2 },
    },
    yAxis: [
      {
        type: 'value',
        min: 0,
        splitNumber: 4,
        axisLabel: labels,
        splitLine: { lineStyle: { color: colours.line } },
      },
      {
        type: 'value',
        scale: true,
        splitNumber: 4,
        axisLabel: { ...labels, formatter: ratioText },
        splitLine: { show: false },
      },
    ],
    series: [
      bar(
        long,
        '#f43f5e',
        days.map((day) => day.long),
      ),
      bar(
        short,
        '#00ad83',
        days.map((day) => day.short),
      ),
      {
        type: 'line',
        name: ratio,
        yAxisIndex: 1,
        symbolSize: 6,
        color: '#ff8717',
        lineStyle: { width: 1.5 },
        tooltip: { valueFormatter: ratioText },
        data: days.map((day) => day.ratio),
      },
    ],
  };
}
