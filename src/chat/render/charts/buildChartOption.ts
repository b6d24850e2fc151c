import { type ChartOption, partOf, safeChartOption } from '~/ui/charts/ChartOption';
import { CHART_PALETTE } from '~/ui/charts/chartPalette';
import {
  CATEGORY_AXIS_STYLE,
  LEGEND_STYLE,
  PIE_LEGEND_STYLE,
  TITLE_STYLE,
  TOOLTIP_STYLE,
  VALUE_AXIS_STYLE,
} from './chartStyle';

const MAX_LABEL_LENGTH = 6;

const shortName = ({ name }: { name: string }) =>
  name.length > MAX_LABEL_LENGTH ? `${name.slice(0, MAX_LABEL_LENGTH)}...` : name;

function styledSeries(series: ChartOption): ChartOption {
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

/** In pixels, on a phone: the room between the value axes, and a character of a name; Chinese ones take two. */
const PLOT_WIDTH = 210;
const CHARACTER_WIDTH = 6.5;
const LONGEST_NAME = 64;

/** How long the names under bars are when they only fit side by side if they are slanted; otherwise 0. */
function slantedLength(axes: unknown): number {
  const { data } = partOf(Array.isArray(axes) ? axes[0] : axes);
  if (!Array.isArray(data)) return 0;
  const lengths = data.map((name) => {
    const text = String(partOf(name).value ?? name);
    return text.replace(/[\u2e80-\uffef]/g, 'xx').length * CHARACTER_WIDTH;
  });
  const longest = Math.max(0, ...lengths);
  return data.length * (longest + 8) > PLOT_WIDTH ? Math.min(longest, LONGEST_NAME) : 0;
}

const SLANTED_NAMES = {
  axisLabel: { ...CATEGORY_AXIS_STYLE.axisLabel, rotate: 45, width: LONGEST_NAME, margin: 8 },
};

/** The agent decides on data and kinds of chart; this is how all of them look. */
export function buildChartOption(source: ChartOption): ChartOption {
  const { title, tooltip, legend, xAxis, yAxis, radar, ...rest } = safeChartOption(source);
  const series = Array.isArray(rest.series) ? rest.series.map(partOf) : [];
  const has = (kind: string) => series.some(({ type }) => type === kind);
  const isPie = has('pie');
  const slanted = has('bar') ? slantedLength(xAxis) : 0;
  return {
    ...rest,
    color: CHART_PALETTE,
    grid: isPie
      ? { top: 80, left: 60, right: 60, bottom: 80, containLabel: true }
      : { top: 60, left: 48, right: 48, bottom: 64 + Math.round(slanted * Math.SQRT1_2) },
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
        ...(slanted && SLANTED_NAMES),
        boundaryGap: has('bar'),
        show: !isPie,
      }),
    }),
    ...(!!yAxis && { yAxis: styledAxes(yAxis, { ...VALUE_AXIS_STYLE, show: !isPie }) }),
  };
}
