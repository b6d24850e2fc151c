import { useEffect, useState } from 'react';

/** As long as the tint of a changed price. */
const FLASH_MS = 1200;

interface PriceFlash {
  /** Absent while no change is fresh. */
  direction?: 'up' | 'down';
  /** Another one for each change: an element drawn under it starts its tint anew. */
  key: number;
}

/** Tells which way a price has just moved. */
export function usePriceFlash(price: number, { enabled = true } = {}): PriceFlash {
  const current = enabled && Number.isFinite(price) ? price : null;
  const [known, setKnown] = useState(current);
  const [flash, setFlash] = useState<PriceFlash>({ key: 0 });

  if (current !== known) {
    setKnown(current);
    if (current === null || known === null) setFlash({ key: flash.key });
    else setFlash({ key: flash.key + 1, direction: current > known ? 'up' : 'down' });
  }

  const { key, direction } = flash;
  useEffect(() => {
    if (!direction) return undefined;
    // A row that changes its place later would show the old tint once more.
    const timer = setTimeout(() => setFlash({ key }), FLASH_MS);
    return () => clearTimeout(timer);
  }, [key, direction]);

  return flash;
}
