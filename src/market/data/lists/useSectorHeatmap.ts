import type { SectorRankRow } from './listRows';
import { useSectorRanking } from './useSectorRanking';

/** The strongest and the weakest sectors. */
export function useSectorHeatmap(count: number): { top: SectorRankRow[]; bottom: SectorRankRow[] } {
  return { top: useSectorRanking('DESC', count).rows, bottom: useSectorRanking('ASC', count).rows };
}
