// @vitest-environment jsdom
import { expect, it } from 'vitest';
import type { ChartOption } from '~/ui/charts/ChartOption';
import { buildAllocationOption } from './AllocationRingChart';
import { buildContributorsOption } from './ContributorsBarChart';
import { symmetricAxisScale } from './symmetricAxisScale';
import { buildTopPositionsOption } from './TopPositionsTreemap';

const colours = {
  surface: 'white',
  line: 'line',
  text: 't',
  text2: 't2',
  text3: 't3',
  up: 'up',
  down: 'down',
};

interface Drawn {
  title: { text: string }[];
  legend: { formatter: (name: string) => string };
  series: { data: { name: string; value: number; itemStyle: { color: string; borderRadius: number[] } }[] }[];
}
const drawn = (option?: ChartOption) => option as unknown as Drawn;

it('puts the largest share first and adds all of them up', () => {
  const { title, legend, series } = drawn(
    buildAllocationOption(
      [
        ['现金', '28.6%'],
        ['股票', '53.2%'],
        ['基金', '11.1%'],
        ['债券', '7.1%'],
      ],
      '投资仓位',
      colours,
    ),
  );
  expect(title[0].text).toBe('100.0%');
  expect(series[0].data.map(({ name }) => legend.formatter(name))).toEqual([
    '股票  53.2%',
    '现金  28.6%',
    '基金  11.1%',
    '债券  7.1%',
  ]);
});

it('draws the ten heaviest positions, none without a weight', () => {
  const holdings = Array.from({ length: 11 }, (_, index) => ({ name: `${index}`, weight: `${index + 1}%` }));
  const cash = { name: '人民币', weight: '--' };
  const { series } = drawn(buildTopPositionsOption([cash, ...holdings], '权重'));
  expect(series[0].data.map(({ value }) => value)).toEqual([11, 10, 9, 8, 7, 6, 5, 4, 3, 2]);
  expect(buildTopPositionsOption([cash], '权重')).toBeUndefined();
});

it('draws losses first, and nothing lost as a gain', () => {
  const { series } = drawn(
    buildContributorsOption(
      [
        ['甲', '+5', 5],
        ['乙', '0', 0],
        ['丙', '-7', -7],
      ],
      colours,
    ),
  );
  expect(series[0].data).toEqual([
    { value: -7, itemStyle: { color: 'down', borderRadius: [4, 0, 0, 4] } },
    { value: 0, itemStyle: { color: 'up', borderRadius: [0, 4, 4, 0] } },
    { value: 5, itemStyle: { color: 'up', borderRadius: [0, 4, 4, 0] } },
  ]);
});

it.each([
  [[0.32, -0.1], { limit: 0.5, decimals: 2 }],
  [[-0.9], { limit: 2, decimals: 0 }],
  [[0.5], { limit: 1, decimals: 1 }],
  [[0.05], { limit: 0.1, decimals: 2 }],
  [[], { limit: 1, decimals: 1 }],
])('gives exposures of %j a round axis', (exposures, scale) => {
  expect(symmetricAxisScale(exposures)).toEqual(scale);
});
