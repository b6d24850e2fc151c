import { expect, it } from 'vitest';
import { CHART_PALETTE } from '~/ui/charts/chartPalette';
import { buildChartOption } from './buildChartOption';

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

it.each([
  ['few', ['茅台', '五粮液'], undefined, 64],
  ['many', Array.from({ length: 8 }, () => '贵州茅台'), 45, 101],
])('slants the names under bars where they would not fit: %s', (_name, data, rotate, bottom) => {
  const option = buildChartOption({ xAxis: { type: 'category', data }, series: [{ type: 'bar' }] });
  expect(option).toMatchObject({ grid: { bottom } });
  expect(option).toHaveProperty('xAxis.axisLabel');
  expect((option.xAxis as { axisLabel: { rotate?: number } }).axisLabel.rotate).toBe(rotate);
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

it('lets nothing of the agent do more than draw, wherever it stands', () => {
  const script = { link: 'javascript:alert(1)', target: 'self', sublink: 'https://news.example/1' };
  const html = { formatter: '<img src=x>', renderMode: 'html' };
  const text = { ...html, renderMode: 'richText' };
  const drawn = {
    title: { text: 'A', ...script },
    tooltip: html,
    series: [{ type: 'scatter', tooltip: html, data: [{ value: 1, tooltip: html, ...script }] }],
    dataset: { source: [{ bank: 'B', target: 12 }] },
  };
  const other = {
    graphic: [{}],
    toolbox: {},
    timeline: {},
    media: [{ option: { tooltip: html } }],
    options: [],
  };
  for (const source of [
    { ...drawn, ...other },
    { baseOption: { ...drawn, baseOption: drawn }, ...other },
  ]) {
    const option = buildChartOption(source);
    expect(Object.keys(option).sort()).toEqual(
      ['color', 'dataset', 'grid', 'legend', 'series', 'title', 'tooltip'].sort(),
    );
    expect(option).toMatchObject({ title: { text: 'A', sublink: script.sublink }, tooltip: text });
    expect(option).not.toHaveProperty('title.link');
    expect(option).not.toHaveProperty('title.target');
    expect(option.series).toEqual([
      { type: 'scatter', tooltip: text, data: [{ value: 1, tooltip: text, sublink: script.sublink }] },
    ]);
    expect(option.dataset).toEqual(drawn.dataset);
  }
});

it('leaves a single series as it is', () => {
  expect(buildChartOption({ series: { type: 'bar' } }).series).toEqual({ type: 'bar' });
});
