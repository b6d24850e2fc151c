import { listHotStocks } from '~/market/data/api/hotStocks';
import { loadSectorMembers, type MemberQuote, type SectorMember } from '../sectorMembers';

export const METAL_RANK_TABS = [
  { key: 'hot', titleKey: 'stockHomeMarketGoldRankHot' },
  { key: 'up', titleKey: 'stockHomeMarketGoldRankUp' },
  { key: 'down', titleKey: 'stockHomeMarketGoldRankDown' },
] as const;

export type MetalRank = (typeof METAL_RANK_TABS)[number]['key'];

interface GoldTheme {
  members: SectorMember[];
  /** Codes, the most traded first; those that nobody talks about aren't in it. */
  popular: string[];
}

/** Who digs for gold and who sells it, and which of them many trade. */
export async function loadGoldTheme(): Promise<GoldTheme> {
  const [members, hot] = await Promise.all([
    loadSectorMembers({ sector: '1000051348000000', count: 100 }),
    listHotStocks({ region: 'CN' }).catch(() => []),
  ]);
  const codes = new Set(members.map(({ code }) => code));
  return { members, popular: hot.map(({ zoltCode }) => zoltCode).filter((code) => codes.has(code)) };
}

const LONGEST = 20;

/** The first twenty; whoever has no figure for the order comes last, as the list has them. */
export function rankGoldTheme(
  quotes: readonly MemberQuote[],
  popular: readonly string[],
  rank: MetalRank,
): MemberQuote[] {
  const placeOf = ({ code, changeRate }: MemberQuote) => {
    if (rank === 'hot') return popular.includes(code) ? popular.indexOf(code) : Infinity;
    if (changeRate === null) return Infinity;
    return rank === 'up' ? -changeRate : changeRate;
  };
  // Infinity less itself is no number: equal.
  return [...quotes].sort((one, other) => placeOf(one) - placeOf(other) || 0).slice(0, LONGEST);
}
