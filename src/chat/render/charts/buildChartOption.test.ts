/*
 * Checks that buildChartOption puts one look over whatever an agent sends, and that some parts are
 * taken out before drawing. The cases compare parts of the plain object that comes back, so no
 * chart is drawn. The expected room under bars follows from the widths and heights in barNames and
 * must change with them.
 */
import { expect, it } from 'vitest';
import { CHART_PALETTE } from '~/ui/charts/chartPalette';
import { buildChartOption } from './buildChartOption';

/**
 * The slant of 90 degrees must vanish, since the style replaces axisLabel whole. One axis alone
 * and a list of axes cover both shapes.
 */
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

/**
 * Eight names leave 210 / 8 - 8 = 18.25 pixels each. A Chinese character counts as 13, so four
 * would need four lines, and the names slant instead. Each is 52 long, which makes 37 in height at
 * 45 degrees, on top of 48 with a legend or 24 without.
 */
const eight = Array.from({ length: 8 }, () => '贵州茅台');
// Three English names have 62 pixels each and break after the first word, as 58.5 for "Kweichow "
// and 39 for "Moutai" don't fit together. The second line adds 14 to the usual 64. An empty list
// in the legend counts as no legend.
it.each<[string, string[], object | undefined, { bottom: number; rotate?: number }]>([
  ['side by side', ['茅台', '五粮液'], undefined, { bottom: 64 }],
  ['in two lines', ['Kweichow Moutai', 'Wuliangye Yibin', 'Luzhou Laojiao'], undefined, { bottom: 78 }],
  ['slanted', eight, undefined, { bottom: 85, rotate: 45 }],
  ['slanted into the room of a legend', eight, { data: [] }, { bottom: 61, rotate: 45 }],
])('lets the names under bars stand %s', (_how, data, legend, { bottom, rotate }) => {
  const option = buildChartOption({ legend, xAxis: { type: 'category', data }, series: [{ type: 'bar' }] });
  expect(option).toMatchObject({ grid: { bottom } });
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
  // The target in the dataset is a column of numbers and has to stay, while the one beside a link
  // goes.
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
  // The second source wraps the same option in baseOption, with another inside; both must come out
  // with the same seven parts.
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
  // Only a list of series is styled, so this one gets no barMaxWidth.
  expect(buildChartOption({ series: { type: 'bar' } }).series).toEqual({ type: 'bar' });
});
