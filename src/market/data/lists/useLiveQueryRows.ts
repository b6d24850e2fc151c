import { useCallback } from 'react';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import type { LiveRows } from '../quotes/useLiveRows';
import { useLiveList } from './useLiveList';

/** Follows any statement. `read` makes a row of the screen, or null to leave it out; keep the same function. */
export function useLiveQueryRows<Row>(
  statement: string,
  read: (row: QuoteRow, index: number) => Row | null,
): LiveRows<Row> {
  const build = useCallback(
    (rows: QuoteRow[]) => rows.flatMap((row, index) => read(row, index) ?? []),
    [read],
  );
  return useLiveList(statement, build, 'load failed');
}
