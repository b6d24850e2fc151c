import type { HeatmapSector } from '~/market/data/lists/useSectorHeatmap';
import type { Trend } from '~/market/data/quotes/quoteCells';

/** In per cent of the panel. */
interface Rect {
  x: number;
  y: number;
  width: number;
  height: number;
}

interface WeightedSector {
  sector: HeatmapSector;
  weight: number;
}

type SectorRect = Rect & { sector: HeatmapSector };

export interface SectorTile {
  sector: HeatmapSector;
  left: number;
  top: number;
  width: number;
  height: number;
  /** How strongly it is tinted, 0 to 1. */
  strength: number;
}

const LEAST_WEIGHT = 0.000001;
/** Keeps a list without any movement from being divided by 0. */
const LEAST_MAXIMUM = 0.0001;

const sumOf = (numbers: readonly number[]) => numbers.reduce((sum, number) => sum + number, 0);

/** Where a list falls into two halves of about the same weight. */
function balancedSplitIndex(weights: readonly number[]): number {
  const sum = sumOf(weights);
  if (sum <= 0 || weights.length <= 1) return 1;
  let best = { cut: 1, distance: Infinity };
  let before = 0;
  for (let cut = 1; cut < weights.length; cut++) {
    before += weights[cut - 1];
    const distance = Math.abs(2 * before - sum);
    if (distance < best.distance) best = { cut, distance };
  }
  return best.cut;
}

/** Halves a box along its longer side, and each half again, until every weight has its own. */
function splitTreemapRects(
  weights: readonly number[],
  x: number,
  y: number,
  width: number,
  height: number,
): Rect[] {
  if (weights.length === 0) return [];
  if (weights.length === 1) return [{ x, y, width: Math.max(1, width), height: Math.max(1, height) }];
  const cut = balancedSplitIndex(weights);
  const [first, rest] = [weights.slice(0, cut), weights.slice(cut)];
  const share = (sumOf(first) || 1) / (sumOf(weights) || 1);
  if (width >= height) {
    const part = Math.max(1, width * share);
    return [
      ...splitTreemapRects(first, x, y, part, height),
      ...splitTreemapRects(rest, x + part, y, Math.max(1, width - part), height),
    ];
  }
  const part = Math.max(1, height * share);
  return [
    ...splitTreemapRects(first, x, y, width, part),
    ...splitTreemapRects(rest, x, y + part, width, Math.max(1, height - part)),
  ];
}

/**
 * Three columns of two tiles. The heaviest stands over the lightest and so on: all columns become about as wide, and
 * the names find room.
 */
function sixTileLayout(sectors: readonly WeightedSector[], width: number, height: number): SectorRect[] {
  const sorted = [...sectors].sort((a, b) => b.weight - a.weight);
  const total = sumOf(sorted.map(({ weight }) => weight));
  let x = 0;
  return [0, 1, 2].flatMap((column) => {
    const [upper, lower] = [sorted[column], sorted[5 - column]];
    const both = upper.weight + lower.weight;
    const box = { x, width: (width * both) / total };
    x += box.width;
    const upperHeight = (height * upper.weight) / both;
    return [
      { ...box, sector: upper.sector, y: 0, height: upperHeight },
      { ...box, sector: lower.sector, y: upperHeight, height: height - upperHeight },
    ];
  });
}

function arrangeSectorRects(sectors: readonly WeightedSector[], width: number, height: number): SectorRect[] {
  if (sectors.length === 0 || width <= 0 || height <= 0) return [];
  if (sectors.length === 6) return sixTileLayout(sectors, width, height);
  const sorted = [...sectors].sort((a, b) => b.weight - a.weight);
  const weights = sorted.map(({ weight }) => Math.max(weight, LEAST_WEIGHT));
  return splitTreemapRects(weights, 0, 0, width, height).map((rect, index) => ({
    ...rect,
    sector: sorted[index].sector,
  }));
}

const largestOf = (numbers: readonly number[]) => Math.max(LEAST_MAXIMUM, ...numbers.map(Math.abs));

/** Gives each sector a tile: larger for much money moved, more strongly tinted for a great change. */
export function layoutSectorTiles(sectors: readonly HeatmapSector[]): SectorTile[] {
  const greatestChange = largestOf(sectors.map(({ changeRate }) => changeRate));
  const greatestInflow = largestOf(sectors.map(({ netInflowAmount }) => netInflowAmount ?? 0));
  const weighted = sectors.map((sector) => ({
    sector,
    weight: 0.28 + 0.72 * (Math.abs(sector.netInflowAmount ?? 0) / greatestInflow) ** 0.6,
  }));
  return arrangeSectorRects(weighted, 100, 100).map(({ sector, x, y, width, height }) => ({
    sector,
    left: x,
    top: y,
    width,
    height,
    strength: Math.min(Math.abs(sector.changeRate) / greatestChange, 1),
  }));
}

export function sectorTileColor(trend: Trend, strength: number): string {
  const opacity = 0.03 + 0.22 * Math.min(1, Math.max(0, strength));
  return trend === 'down' ? `rgba(0, 169, 120, ${opacity})` : `rgba(240, 32, 59, ${opacity})`;
}
