import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { quoteLiteral } from '../client/quoteLiteral';
import type { LiveRows } from '../quotes/useLiveRows';
import { buildSectorRankRow, type SectorRankRow } from './listRows';
import { useLiveList } from './useLiveList';

/** All industry sectors of the mainland market. */
const SECTORS = '1000017213000000';

const COLUMNS = 'ZOLTCODE, NAME, NAME_EN, TURNOVER, CHANGERANGE';

const buildRows = (rows: QuoteRow[]) => rows.map(buildSectorRankRow);

/** Follows the industry sectors by their change; `further` columns come along. */
export function useSectorRows<Row>(
  order: 'ASC' | 'DESC',
  count: number,
  build: (rows: QuoteRow[]) => Row[],
  further: readonly string[] = [],
): LiveRows<Row> {
  const statement =
    `QVSELECT ROW 1 TO ${count} ${[COLUMNS, ...further].join(', ')} ` +
    `ZSECTORS(${quoteLiteral(SECTORS)}) ORDER BY CHANGERANGE ${order} LATENCY(500 MS)`;
  return useLiveList(statement, build, 'sector load failed');
}

/** The sectors that rose most, or with "ASC" those that fell most. */
export const useSectorRanking = (order = 'DESC', count = 8): LiveRows<SectorRankRow> =>
  useSectorRows(order.toUpperCase() === 'ASC' ? 'ASC' : 'DESC', Math.max(1, Number(count) || 1), buildRows);
