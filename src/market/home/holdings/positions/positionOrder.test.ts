// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { arrangePositions, type PositionSort, sortAfterTap } from './positionOrder';

const positions = [
  { code: '600519.SH', name: '贵州茅台', cost: '1512.50', quantity: '3,000', weight: '9%' },
  { code: '0700.HK', name: '腾讯控股', cost: '512', quantity: '1.2万', weight: '8%' },
  { code: 'CNY', name: '人民币', cost: '--', quantity: '--', weight: '10%' },
];

it.each<[string, string, PositionSort | undefined, string[]]>([
  ['as they come', '', undefined, ['600519.SH', '0700.HK', 'CNY']],
  ['by part of a code', ' sh ', undefined, ['600519.SH']],
  ['by part of a name', '腾讯', undefined, ['0700.HK']],
  ['the largest first', '', { field: 'quantity', direction: 'desc' }, ['0700.HK', '600519.SH', 'CNY']],
  ['the smallest first', '', { field: 'quantity', direction: 'asc' }, ['CNY', '600519.SH', '0700.HK']],
])('arranges positions %s', (_name, filter, sort, codes) => {
  expect(arrangePositions(positions, filter, sort).map(({ code }) => code)).toEqual(codes);
});

it('turns the order round at a second tap on the same key', () => {
  const first = sortAfterTap(undefined, 'cost');
  const second = sortAfterTap(first, 'cost');
  expect([first, second, sortAfterTap(second, 'weight')]).toEqual([
    { field: 'cost', direction: 'desc' },
    { field: 'cost', direction: 'asc' },
    { field: 'weight', direction: 'desc' },
  ]);
});
