import { useMemo } from 'react';
import type { IndexQuoteRow } from '~/market/data/lists/listRows';
import { useLiveIndexList } from '~/market/data/lists/useLiveIndexList';

const NO_CODES: string[] = [];

/** Live rows by their codes; a hidden pane follows none. */
export function useLiveIndexMap(
  codes: readonly string[],
  active: boolean,
): ReadonlyMap<string, IndexQuoteRow> {
  const { rows } = useLiveIndexList(active ? codes : NO_CODES);
  return useMemo(() => new Map(rows.map((row) => [row.zoltCode, row])), [rows]);
}
