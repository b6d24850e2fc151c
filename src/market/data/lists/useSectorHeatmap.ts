import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { buildSectorRankRow, type SectorRankRow } from './listRows';
import { MAIN_FLOW_COLUMNS, readMainNetInflow } from './mainNetInflow';
import { isWaiting } from '../quotes/useLiveRows';
import { useSectorRows } from './useSectorRanking';

export type HeatmapSector = Pick<
  SectorRankRow,
  'id' | 'zoltCode' | 'name' | 'changeRate' | 'changeText' | 'trend'
> & {
  netInflowAmount?: number | null;
};

const buildRows = (rows: QuoteRow[]): HeatmapSector[] =>
  rows.map((row, index) => ({ ...buildSectorRankRow(row, index), netInflowAmount: readMainNetInflow(row) }));

interface SectorHeatmap {
  top: HeatmapSector[];
  bottom: HeatmapSector[];
  /** Nothing has come yet. */
  isWaiting: boolean;
}

/** The strongest and the weakest sectors, with the money that moved in them. */
export function useSectorHeatmap(count: number): SectorHeatmap {
  const top = useSectorRows('DESC', count, buildRows, MAIN_FLOW_COLUMNS);
  const bottom = useSectorRows('ASC', count, buildRows, MAIN_FLOW_COLUMNS);
  return { top: top.rows, bottom: bottom.rows, isWaiting: isWaiting(top) || isWaiting(bottom) };
}
