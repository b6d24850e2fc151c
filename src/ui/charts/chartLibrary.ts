import {
  BarChart,
  CandlestickChart,
  LineChart,
  PieChart,
  RadarChart,
  ScatterChart,
  TreemapChart,
} from 'echarts/charts';
import {
  DatasetComponent,
  GridComponent,
  LegendScrollComponent,
  MarkLineComponent,
  MarkPointComponent,
  RadarComponent,
  TitleComponent,
  TooltipComponent,
} from 'echarts/components';
import { env, registerTheme, use as include } from 'echarts/core';
import { CanvasRenderer } from 'echarts/renderers';
import { CHART_PALETTE } from './chartPalette';

include([
  BarChart,
  CandlestickChart,
  LineChart,
  PieChart,
  RadarChart,
  ScatterChart,
  TreemapChart,
  DatasetComponent,
  GridComponent,
  LegendScrollComponent,
  MarkLineComponent,
  MarkPointComponent,
  RadarComponent,
  TitleComponent,
  TooltipComponent,
  CanvasRenderer,
]);

export const CHART_KINDS = new Set(['bar', 'candlestick', 'line', 'pie', 'radar', 'scatter', 'treemap']);

// Fingers reach charts through `readByFinger`.
env.touchEventsSupported = false;

export const DEFAULT_THEME = 'zolt_theme';
registerTheme(DEFAULT_THEME, { color: CHART_PALETTE });

export { type EChartsType, init, registerTheme } from 'echarts/core';
