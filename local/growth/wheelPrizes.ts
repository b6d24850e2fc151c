/*
 * Holds the wheel's prizes and picks one by how many draws a user has made before, not at random.
 * The order of the list matters: the pick starts at place 2 and moves on by 3, so eight draws give
 * places 2, 5, 0, 3, 6, 1, 4, 7, each prize once.
 */
import type { Pair } from './GrowthMember';

export interface Prize {
  id: string;
  kind: 'credits' | 'coupon' | 'makeup';
  /** Points, tenths of the price that remain, or cards. */
  amount: number;
  name?: Pair;
}

export const POOL = 'GROWTH_WHEEL';

export const prizes: readonly Prize[] = [
  { id: 'credits-20', kind: 'credits', amount: 20, name: ['20 积分', '20 points'] },
  { id: 'coupon-90', kind: 'coupon', amount: 90, name: ['9 折加油包券', '10% off a booster pack'] },
  { id: 'credits-50', kind: 'credits', amount: 50 },
  { id: 'makeup-1', kind: 'makeup', amount: 1, name: ['补登卡 ×1', '1 makeup card'] },
  { id: 'credits-100', kind: 'credits', amount: 100, name: ['100 积分', '100 points'] },
  { id: 'coupon-85', kind: 'coupon', amount: 85, name: ['8.5 折加油包券', '15% off a booster pack'] },
  { id: 'credits-10', kind: 'credits', amount: 10, name: ['10 积分', '10 points'] },
  { id: 'makeup-2', kind: 'makeup', amount: 2, name: ['补登卡 ×2', '2 makeup cards'] },
];

/** What the first draw of a user wins, the second one … */
export const prizeOfDraw = (count: number): Prize => prizes[(2 + 3 * count) % prizes.length];
