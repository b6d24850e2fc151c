export interface PageSize {
  width: number;
  height: number;
}

/** Between two pages, and around them. */
export const PAGE_GAP = 12;

/** Where each page begins, and where the last one ends. */
export function pageTops(sizes: readonly PageSize[], scale: number): number[] {
  const tops = [PAGE_GAP];
  for (const { height } of sizes) tops.push(tops[tops.length - 1] + height * scale + PAGE_GAP);
  return tops;
}

/** The page at a height, counted from 0. */
export function pageAt(tops: readonly number[], height: number): number {
  const next = tops.findIndex((top) => top > height);
  return Math.max(0, (next < 0 ? tops.length - 1 : next) - 1);
}

/** A place in the document that stays the same whatever size its pages have. */
export interface Place {
  page: number;
  /** How far down in the page, from 0 to 1. */
  part: number;
}

export function placeAt(tops: readonly number[], height: number): Place {
  const page = pageAt(tops, height);
  return { page, part: (height - tops[page]) / (tops[page + 1] - tops[page]) };
}

export const heightOf = (tops: readonly number[], { page, part }: Place): number =>
  tops[page] + part * (tops[page + 1] - tops[page]);
