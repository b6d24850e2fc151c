/*
 * Turns the chart option that an agent writes into the one that is drawn. The source first goes
 * through safeChartOption; then fixed styles are spread over its parts, so that the fixed setting
 * wins where both name one. The kinds of series decide the rest: a pie hides the axes and gets its
 * own grid and legend, and bars let barNames set the labels and the room below.
 */
import { type ChartOption, partOf, safeChartOption } from '~/ui/charts/ChartOption';
import { CHART_PALETTE } from '~/ui/charts/chartPalette';
import { barNames } from './barNames';
import {
  CATEGORY_AXIS_STYLE,
  LEGEND_STYLE,
  PIE_LEGEND_STYLE,
  TITLE_STYLE,
  TOOLTIP_STYLE,
  VALUE_AXIS_STYLE,
} from './chartStyle';

const MAX_LABEL_LENGTH = 6;

/**
 * Six characters stay as they are; seven become the first six and three dots.
 */
const shortName = ({ name }: { name: string }) =>
  name.length > MAX_LABEL_LENGTH ? `${name.slice(0, MAX_LABEL_LENGTH)}...` : name;

function styledSeries(series: ChartOption): ChartOption {
  // Where a look is set, the source is spread first, so its data and name stay while the settings
  // named here replace its own.
  switch (series.type) {
    case 'bar':
      return { ...series, barMaxWidth: 20 };
    case 'line':
      return {
        ...series,
        showSymbol: false,
        symbol: 'circle',
        symbolSize: 10,
        emphasis: { lineStyle: { width: 3 } },
      };
    case 'pie':
      return {
        ...series,
        radius: ['15%', '40%'],
        center: ['50%', '50%'],
        label: {
          ...partOf(series.label),
          show: true,
          position: 'outside',
          textStyle: { fontSize: 11, color: '#000' },
          formatter: shortName,
        },
        labelLine: { ...partOf(series.labelLine), show: true, length: 18, length2: 12, smooth: false },
        emphasis: { ...partOf(series.emphasis), scale: true, scaleSize: 3 },
      };
    default:
      return series;
  }
}

/** One axis or a list of them. */
const styledAxes = (axes: unknown, style: ChartOption) =>
  Array.isArray(axes) ? axes.map((axis) => ({ ...partOf(axis), ...style })) : { ...partOf(axes), ...style };

/** The agent decides on data and kinds of chart; this is how all of them look. */
export function buildChartOption(source: ChartOption): ChartOption {
  // These parts are kept out of rest because they come back restyled or under a condition; a radar
  // left in it would return even without a series for it.
  const { title, tooltip, legend, xAxis, yAxis, radar, ...rest } = safeChartOption(source);
  // A series outside a list counts for none here: it reaches the result through rest, and has
  // finds no kind.
  const series = Array.isArray(rest.series) ? rest.series.map(partOf) : [];
  const has = (kind: string) => series.some(({ type }) => type === kind);
  const isPie = has('pie');
  // False without bars, which leaves 64 pixels below and the usual axis labels.
  const names = has('bar') && barNames(xAxis, legend);
  return {
    ...rest,
    color: CHART_PALETTE,
    grid: isPie
      ? { top: 80, left: 60, right: 60, bottom: 80, containLabel: true }
      : { top: 60, left: 48, right: 48, bottom: names ? names.bottom : 64 },
    title: { ...partOf(title), ...TITLE_STYLE },
    tooltip: {
      ...partOf(tooltip),
      ...TOOLTIP_STYLE,
      ...(isPie && { trigger: 'item', confine: true, appendToBody: false }),
    },
    legend: { ...partOf(legend), ...LEGEND_STYLE, ...(isPie && PIE_LEGEND_STYLE) },
    ...(has('radar') && { radar: { ...partOf(radar), center: ['50%', '55%'], radius: '55%' } }),
    ...(Array.isArray(rest.series) && { series: series.map(styledSeries) }),
    ...(!!xAxis && {
      xAxis: styledAxes(xAxis, {
        ...CATEGORY_AXIS_STYLE,
        ...(names && { axisLabel: names.axisLabel }),
        boundaryGap: has('bar'),
        show: !isPie,
      }),
    }),
    ...(!!yAxis && { yAxis: styledAxes(yAxis, { ...VALUE_AXIS_STYLE, show: !isPie }) }),
  };
}
