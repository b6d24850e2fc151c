import { expect, it } from 'vitest';
import { buildChartOption } from './buildChartOption';
import { CHART_PALETTE } from './chartStyle';

const axes = { xAxis: { type: 'category', axisLabel: { rotate: 90 } }, yAxis: [{ name: '%' }, {}] };

it.each([
  ['bar', { boundaryGap: true, show: true }],
  ['line', { boundaryGap: false, show: true }],
  ['pie', { boundaryGap: false, show: false }],
])('styles the axes of a %s chart', (type, expected) => {
  const { xAxis, yAxis } = buildChartOption({ ...axes, series: [{ type }] });
  expect(xAxis).toMatchObject({ type: 'category', axisLabel: { margin: 12 }, ...expected });
  expect(xAxis).not.toHaveProperty('axisLabel.rotate');
  expect(yAxis).toMatchObject([{ name: '%', show: expected.show }, { show: expected.show }]);
});

it('gives a pie its room and short names', () => {
  const option = buildChartOption({ series: [{ type: 'pie', label: { color: 'red' } }], grid: { top: 1 } });
  expect(option).toMatchObject({
    color: CHART_PALETTE,
    grid: { top: 80, left: 60, right: 60, bottom: 80, containLabel: true },
    tooltip: { trigger: 'item' },
    series: [{ radius: ['15%', '40%'], label: { color: 'red', position: 'outside' } }],
  });
  const [{ label }] = option.series as { label: { formatter: (item: { name: string }) => string } }[];
  expect(['六个字的名字', '九个字的名字会变短'].map((name) => label.formatter({ name }))).toEqual([
    '六个字的名字',
    '九个字的名字...',
  ]);
});

it('keeps a radar only with a series for it', () => {
  const radar = { indicator: [{ name: 'a' }] };
  expect(buildChartOption({ radar, series: [{ type: 'line' }] })).not.toHaveProperty('radar');
  expect(buildChartOption({ radar, series: [{ type: 'radar' }] }).radar).toEqual({
    ...radar,
    center: ['50%', '55%'],
    radius: '55%',
  });
});

it('lets nothing of the agent do more than draw', () => {
  const option = buildChartOption({
    title: { text: 'A', link: 'javascript:alert(1)', sublink: 'https://news.example/1' },
    tooltip: { formatter: '<img src=x>', renderMode: 'html' },
    graphic: [{ type: 'image' }],
    series: { type: 'bar' },
  });
  expect(option.title).toMatchObject({ text: 'A', sublink: 'https://news.example/1' });
  expect(option).not.toHaveProperty('title.link');
  expect(option.tooltip).toMatchObject({ renderMode: 'richText' });
  expect(option).not.toHaveProperty('graphic');
  expect(option.series).toEqual({ type: 'bar' });
});
