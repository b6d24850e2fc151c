// @vitest-environment jsdom
import { beforeEach, expect, it } from 'vitest';
import type { HeatmapSector } from '~/market/data/lists/useSectorHeatmap';
import { layoutSectorTiles, sectorTileColor } from './layoutSectorTiles';
import { toggleCategorySelection, toggleIndexSelection } from './toggleIndexSelection';
import { loadCoreIndexSelection } from './useCoreIndexSelection';

/**
 * The layout and tint tests vary only the change and the money flow; the text fields stay blank.
 * The id is made from the change, so sectors with different changes have different ids.
 */
const sector = (changeRate: number, netInflowAmount?: number): HeatmapSector => ({
  id: String(changeRate),
  zoltCode: '',
  name: '',
  changeRate,
  changeText: '',
  trend: 'up',
  netInflowAmount,
});

it.each([
  [1, 'one tile for all'],
  [5, 'halves of halves'],
  [6, 'three columns'],
])('covers the panel with %i sectors: %s', (count) => {
  // Flows run 1, -10, 100, -1000 and so on: each is ten times the one before in size, with
  // alternating sign. The changes fall 0, -1, -2, so the last sector has both the largest flow and
  // the largest change.
  const sectors = Array.from({ length: count }, (_, index) => sector(-index, (-1) ** index * 10 ** index));
  const tiles = layoutSectorTiles(sectors);
  const areaOf = ({ width, height }: { width: number; height: number }) => width * height;
  // Sides are percentages of the panel, so a full cover is 100 × 100 = 10,000, with neither gaps
  // nor overlaps adding to the sum.
  expect(tiles.reduce((sum, tile) => sum + areaOf(tile), 0)).toBeCloseTo(10_000);
  for (const { left, top, width, height } of tiles) {
    // The extra thousandth allows for rounding when shares are divided and added up again.
    expect(left + width).toBeLessThanOrEqual(100.001);
    expect(top + height).toBeLessThanOrEqual(100.001);
  }
  // Much money makes a large tile, whichever way it went.
  const bySize = [...tiles].sort((a, b) => areaOf(a) - areaOf(b));
  // Sorted from small to large, the tiles must give back the input order, which holds only if area
  // follows the size of the flow without its sign.
  expect(bySize.map((tile) => tile.sector)).toEqual(sectors);
  // Strength is measured against the largest change in the list. A lone sector here has a change
  // of 0, hence strength 0.
  expect(tiles.find((tile) => tile.sector === sectors[count - 1])?.strength).toBe(count > 1 ? 1 : 0);
});

it('cuts two equal sectors side by side, and tints them by their change', () => {
  // Without flows the two count as equal in size, yet their strengths differ: 2 of 2 gives 1, 1 of
  // 2 gives 0.5.
  const halves = layoutSectorTiles([sector(2), sector(1)]);
  expect(halves).toMatchObject([
    { left: 0, width: 50, height: 100, strength: 1 },
    { left: 50, width: 50, height: 100, strength: 0.5 },
  ]);
  expect(sectorTileColor('flat', 0)).toBe('rgba(240, 32, 59, 0.03)');
  expect(sectorTileColor('down', 7)).toBe('rgba(0, 169, 120, 0.25)');
});

// The toggles run while this table is built, and the test body only compares. In the third row the
// union x, b, a, c is cut to three, so c is what falls away.
it.each([
  ['takes one out of a full list', toggleIndexSelection(['a', 'b'], 'a', 2), ['b']],
  ['takes nothing into a full list', toggleIndexSelection(['a', 'b'], 'c', 2), ['a', 'b']],
  ['fills up from a category', toggleCategorySelection(['x', 'b'], ['a', 'b', 'c'], 3), ['x', 'b', 'a']],
  ['clears a category', toggleCategorySelection(['x', 'b', 'a'], ['a', 'b'], 3), ['x']],
])('%s', (_name, codes, expected) => expect(codes).toEqual(expected));

/**
 * The hook doesn't export its key, so this copy has to change together with it.
 */
const KEY = 'orvex-assets-market-index-selection-v1';
const usual = ['881001.QZ', '000001.SH', '399001.SZ', '000300.SH'];

beforeEach(() => localStorage.clear());
it.each([
  ['codes in any spelling', '["000001.sh"," 000001.SH ",7,""]', ['000001.SH']],
  ['eight codes', '["1","2","3","4","5","6","7","8"]', ['1', '2', '3', '4', '5', '6']],
  ['an empty list', '[]', usual],
  ['what is no JSON', '[', usual],
])('reads the kept choice: %s', (_name, kept, expected) => {
  // Written as raw text rather than through JSON.stringify, so that a broken value such as a
  // single bracket can be kept too.
  localStorage.setItem(KEY, kept);
  expect(loadCoreIndexSelection()).toEqual(expected);
});
