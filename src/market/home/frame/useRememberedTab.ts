import { useEffect, useRef, useState } from 'react';

function readTab(storageKey: string): string | null {
  try {
    return sessionStorage.getItem(storageKey);
  } catch {
    return null;
  }
}

/** Which tab is open: the first one, or the one that was open the last time in this session. */
export function useRememberedTab<Id extends string>(storageKey: string, ids: readonly Id[]) {
  const [open, setOpen] = useState(() => {
    const known = readTab(storageKey);
    return ids.find((id) => id === known) ?? ids[0];
  });
  const isFirst = useRef(true);

  useEffect(() => {
    try {
      sessionStorage.setItem(storageKey, open);
    } catch {
      // The next visit starts with the first tab.
    }
    if (isFirst.current) {
      isFirst.current = false;
      return undefined;
    }
    // What has become visible measures itself.
    const frame = requestAnimationFrame(() => window.dispatchEvent(new Event('resize')));
    return () => cancelAnimationFrame(frame);
  }, [storageKey, open]);

  return [open, setOpen] as const;
}
