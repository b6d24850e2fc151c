/*
 * Defines the ranking tabs and sorts the funds for one of them. rankEtfs pairs each fund with its
 * live row, turns the figure of the tab into a key for a rising sort, and cuts the result to ten.
 */
import type { IndexQuoteRow } from '~/market/data/lists/listRows';
import type { Listed } from '../listed';

export const ETF_RANK_TABS = [
  { key: 'hot', titleKey: 'stockHomeMarketEtfRankHot' },
  { key: 'up', titleKey: 'stockHomeMarketEtfRankUp' },
  { key: 'speed', titleKey: 'stockHomeMarketEtfRankSpeed' },
  { key: 'down', titleKey: 'stockHomeMarketEtfRankDown' },
  { key: 'turnover', titleKey: 'stockHomeMarketEtfRankTurnover' },
  { key: 'premium', titleKey: 'stockHomeMarketEtfRankPremium' },
  { key: 'scale', titleKey: 'stockHomeMarketEtfRankScale' },
] as const;

export type EtfRank = (typeof ETF_RANK_TABS)[number]['key'];

const LONGEST = 10;

/**
 * The Record type demands an entry for each tab; null keeps the order of the given list.
 */
const figures: Record<EtfRank, ((row: IndexQuoteRow) => number | null) | null> = {
  hot: null,
  up: (row) => row.changeRate,
  speed: (row) => row.changeRate,
  down: (row) => row.changeRate,
  turnover: (row) => row.turnover,
  premium: (row) => row.premiumDiscountRate,
  scale: (row) => row.fundNetAsset,
};

export interface RankedEtf {
  item: Listed;
  row?: IndexQuoteRow;
}

/** The first ten in the order of a tab; funds without the figure come last, whichever way it goes. */
export function rankEtfs(
  items: readonly Listed[],
  rows: ReadonlyMap<string, IndexQuoteRow>,
  rank: EtfRank,
): RankedEtf[] {
  // map makes a new array, so the sort below leaves items untouched.
  const ranked = items.map((item) => ({ item, row: rows.get(item.code) }));
  const figureOf = figures[rank];
  if (!figureOf) return ranked.slice(0, LONGEST);
  const sign = rank === 'down' ? 1 : -1;
  const placeOf = ({ row }: RankedEtf) => {
    const figure = row ? figureOf(row) : null;
    // With sign -1, figures 3 and 1 become -3 and -1 and sort in that order; Infinity comes after
    // both.
    return figure === null ? Infinity : sign * figure;
  };
  // Two missing figures give Infinity - Infinity, which is NaN. "|| 0" makes them equal, and the
  // stable sort keeps their order.
  return ranked.sort((a, b) => placeOf(a) - placeOf(b) || 0).slice(0, LONGEST);
}
