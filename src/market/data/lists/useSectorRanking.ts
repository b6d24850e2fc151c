import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { quoteLiteral } from '../client/quoteLiteral';
import type { LiveRows } from '../quotes/useLiveRows';
import { buildSectorRankRow, type SectorRankRow } from './listRows';
import { useLiveList } from './useLiveList';

/** All industry sectors of the mainland market. */
const SECTORS = '1000017213000000';

const buildRows = (rows: QuoteRow[]) => rows.map(buildSectorRankRow);

/** The sectors that rose most, or with "ASC" those that fell most. */
export function useSectorRanking(order = 'DESC', count = 8): LiveRows<SectorRankRow> {
  const direction = order.toUpperCase() === 'ASC' ? 'ASC' : 'DESC';
  const rows = Math.max(1, Number(count) || 1);
  const statement =
    `QVSELECT ROW 1 TO ${rows} ZOLTCODE, NAME, NAME_EN, TURNOVER, CHANGERANGE ` +
    `ZSECTORS(${quoteLiteral(SECTORS)}) ORDER BY CHANGERANGE ${direction} LATENCY(500 MS)`;
  return useLiveList(statement, buildRows, 'sector load failed');
}
