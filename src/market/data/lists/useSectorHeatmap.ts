import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { buildSectorRankRow, type SectorRankRow } from './listRows';
import { MAIN_FLOW_COLUMNS, readMainNetInflow } from './mainNetInflow';
import { useSectorRows } from './useSectorRanking';

export type HeatmapSector = Pick<
  SectorRankRow,
  'id' | 'zoltCode' | 'name' | 'changeRate' | 'changeText' | 'trend'
> & {
  netInflowAmount?: number | null;
};

const buildRows = (rows: QuoteRow[]): HeatmapSector[] =>
  rows.map((row, index) => ({ ...buildSectorRankRow(row, index), netInflowAmount: readMainNetInflow(row) }));

/** The strongest and the weakest sectors, with the money that moved in them. */
export const useSectorHeatmap = (count: number): { top: HeatmapSector[]; bottom: HeatmapSector[] } => ({
  top: useSectorRows('DESC', count, buildRows, MAIN_FLOW_COLUMNS).rows,
  bottom: useSectorRows('ASC', count, buildRows, MAIN_FLOW_COLUMNS).rows,
});
