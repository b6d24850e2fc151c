import { useCallback, useMemo, useState } from 'react';

/**
 * What the user changes in a loaded list shows at once, without loading it again. Rows that are loaded anew know of it
 * by themselves.
 */
export function useChangedRows<Row extends object>(rows: readonly Row[] | undefined) {
  const [changes, setChanges] = useState<ReadonlyMap<Row, Row | null>>(new Map());
  const shown = useMemo(() => {
    if (!rows || !changes.size) return rows;
    return rows.flatMap((row) => {
      const changed = changes.get(row);
      return changed === undefined ? row : (changed ?? []);
    });
  }, [rows, changes]);

  /** Puts another row in place of those that match, or null for none. */
  const change = useCallback(
    (isMeant: (row: Row) => boolean, replace: (row: Row) => Row | null) =>
      setChanges((before) => {
        const after = new Map<Row, Row | null>();
        for (const row of rows ?? []) {
          const present = before.get(row);
          if (present !== null && isMeant(row)) after.set(row, replace(present ?? row));
          else if (present !== undefined) after.set(row, present);
        }
        return after;
      }),
    [rows],
  );
  return [shown, change] as const;
}
