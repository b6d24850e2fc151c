import { useCallback, useState } from 'react';

/** What is entered in a sheet: it begins anew each time the sheet opens, and stays in sight while it closes. */
export function useSheetState<Entries extends object>(
  isVisible: boolean,
  begin: () => Entries,
): [Entries, (change: Partial<Entries>) => void] {
  const [entries, setEntries] = useState(begin);
  const [wasVisible, setWasVisible] = useState(isVisible);
  if (isVisible !== wasVisible) {
    setWasVisible(isVisible);
    if (isVisible) setEntries(begin());
  }
  const change = useCallback(
    (changed: Partial<Entries>) => setEntries((before) => ({ ...before, ...changed })),
    [],
  );
  return [entries, change];
}
