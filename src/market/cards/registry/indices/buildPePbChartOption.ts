import { translate } from '~/i18n/translate';
import { PLOT, TOOLTIP } from '~/ui/charts/chartStyle';
import type { ChartOption } from '~/ui/charts/ChartOption';
import type { ThemeColours } from '~/ui/charts/useThemeColours';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { niceStep, type ValuationSummary } from './indexPePb';

export const pePbColors = { value: '#588fd2', index: '#fa7a20', danger: '#e9485b', chance: '#00a870' };

const twoDigits = (value: number | null | undefined) =>
  value === null || value === undefined ? NO_VALUE : value.toFixed(2);
/** As many decimals as the step needs: multiples of PB lie close together. */
const withDecimalsOf = (step: number) => {
  const decimals = Math.max(0, -Math.floor(Math.log10(step)));
  return (value: number) => value.toFixed(decimals);
};

/** The ratio as an area, the index on an axis of its own, and where the ratio was high and low. */
export function buildPePbChartOption(
  { days, danger, chance }: ValuationSummary,
  name: string,
  colours: ThemeColours,
): ChartOption {
  const values = [...days.map(({ value }) => value), danger ?? days[0].value, chance ?? days[0].value];
  const [low, high] = [Math.min(...values), Math.max(...values)];
  const step = niceStep(high - low);
  const closes = days.flatMap(({ close }) => close ?? []);
  const [lowest, highest] = [Math.min(...closes), Math.max(...closes)];
  const closeStep = niceStep(highest - lowest);
  const indexName = translate('assetsStockIndexHistoryPEPBIndexLabel');
  const byDate = new Map(days.map((day) => [day.date, day]));
  const last = days.length - 1;
  const shownDates = [0, Math.round(last / 2), last];
  const alignments = { alignMinLabel: 'left', alignMaxLabel: 'right' };

  const level = (label: string, value: number | undefined, color: string) =>
    value === undefined
      ? []
      : [
          {
            type: 'line',
            name: label,
            data: days.map(() => value),
            showSymbol: false,
            silent: true,
            z: 5,
            sampling: 'lttb',
            lineStyle: { color, width: 1, type: 'dashed' },
            tooltip: { show: false },
          },
        ];
  return {
    animation: false,
    grid: { ...PLOT, top: 16, left: 8, right: 8, bottom: 20 },
    tooltip: {
      ...TOOLTIP,
      padding: [5, 7],
      borderRadius: 0,
      backgroundColor: 'rgba(48, 49, 51, 0.86)',
      trigger: 'axis',
      // A thinned line would answer with its neighbour: the day itself tells its figures.
      formatter: (points: { axisValue: string }[]) => {
        const date = points[0]?.axisValue;
        const day = byDate.get(date);
        return [
          `${translate('assetsStockIndexHistoryPEPBDate')}: ${date || NO_VALUE}`,
          `${name}: ${twoDigits(day?.value)}`,
          ...(closes.length ? [`${indexName}: ${twoDigits(day?.close)}`] : []),
        ].join('\n');
      },
    },
    xAxis: {
      type: 'category',
      boundaryGap: false,
      data: days.map(({ date }) => date),
      axisTick: { show: false },
      axisLine: { lineStyle: { color: colours.line } },
      axisLabel: {
        color: colours.text3,
        interval: (index: number) => shownDates.includes(index),
        ...alignments,
      },
    },
    yAxis: [
      {
        type: 'value',
        min: Math.max(0, Math.floor(low / step) * step),
        max: Math.max(Math.floor(low / step) + 1, Math.ceil(high / step)) * step,
        interval: step,
        axisLabel: { color: colours.text3, formatter: withDecimalsOf(step) },
        splitLine: { lineStyle: { color: colours.line, type: 'dashed' } },
      },
      ...(closes.length
        ? [
            {
              type: 'value',
              min: Math.floor((lowest - closeStep / 2) / closeStep) * closeStep,
              max: Math.ceil((highest + closeStep / 2) / closeStep) * closeStep,
              interval: closeStep,
              axisLabel: { color: colours.text3, formatter: withDecimalsOf(closeStep) },
              splitLine: { show: false },
            },
          ]
        : []),
    ],
    series: [
      {
        type: 'line',
        name,
        data: days.map(({ value }) => value),
        showSymbol: false,
        smooth: true,
        sampling: 'lttb',
        itemStyle: { color: pePbColors.value },
        lineStyle: { color: pePbColors.value, width: 1.6 },
        areaStyle: {
          color: {
            type: 'linear',
            x: 0,
            y: 0,
            x2: 0,
            y2: 1,
            colorStops: [
              { offset: 0, color: 'rgba(88, 143, 210, 0.28)' },
              { offset: 1, color: 'rgba(88, 143, 210, 0.02)' },
            ],
          },
        },
      },
      ...(closes.length
        ? [
            {
              type: 'line',
              name: indexName,
              yAxisIndex: 1,
              data: days.map(({ close }) => close),
              connectNulls: true,
              showSymbol: false,
              smooth: true,
              sampling: 'lttb',
              itemStyle: { color: pePbColors.index },
              lineStyle: { color: pePbColors.index, width: 1.4 },
            },
          ]
        : []),
      ...level(translate('assetsStockIndexHistoryPEPBXDanger'), danger, pePbColors.danger),
      ...level(translate('assetsStockIndexHistoryPEPBXChance'), chance, pePbColors.chance),
    ],
  };
}
