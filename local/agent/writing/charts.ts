import { pastDays } from '../../market/history';
import type { Security } from '../../market/securities';
import { tradingDay } from '../../market/sessions';
import { nameOf, type Language } from './facts';

type Series = { name: string; type: 'line' | 'bar'; data: number[] };

/** A chart within a text: the option stands on one line between two marks of their own. */
export const chartBlock = (option: unknown) => `\n\n>>>echarts\n${JSON.stringify(option)}\n<<<\n`;

export const dayLabels = (count: number) =>
  Array.from({ length: count }, (_, index) =>
    new Date(tradingDay(count - index)).toISOString().slice(5, 10).replace('-', '/'),
  );

/** `series` share one axis of names; more than one gets a legend. */
export const seriesOption = (title: string, labels: string[], series: Series[]) => ({
  title: { text: title },
  tooltip: { trigger: 'axis' },
  legend: { data: series.length > 1 ? series.map(({ name }) => name) : [] },
  xAxis: { type: 'category', data: labels },
  // Bars are read by their length.
  yAxis: { type: 'value', scale: series.every(({ type }) => type === 'line') },
  series,
});

/** Several securities from the same starting point. */
export function rebased(title: string, securities: Security[], language: Language, days = 60) {
  const series = securities.map((security): Series => {
    const closes = pastDays(security)
      .slice(-days)
      .map(({ close }) => close);
    const data = closes.map((close) => Math.round((close / closes[0]) * 10_000) / 100);
    return { name: nameOf(security, language), type: 'line', data };
  });
  return seriesOption(title, dayLabels(days), series);
}

export const pieOption = (title: string, parts: { name: string; value: number }[]) => ({
  title: { text: title },
  legend: { data: parts.map(({ name }) => name) },
  series: [{ type: 'pie', data: parts }],
});
