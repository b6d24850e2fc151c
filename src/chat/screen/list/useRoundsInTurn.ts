import { type RefObject, startTransition, useEffect, useMemo, useState } from 'react';
import { listScroll } from '~/chat/engine/item/listScroll';
import type { QAItem } from '~/chat/engine/conversation/QAItem';

/** As many rounds fill the screen at once, and as many follow in one go: more would hold up a finger or a key. */
const ROUNDS = 2;
const PAUSE_MS = 10;
/** Screens between the reader and the first round that is there; with less, the next ones can't wait for a rest. */
const SCREENS_AHEAD = 3;

/**
 * A long conversation shows its end at once. The rounds before it are put in front of it bit by bit, while the reader
 * rests, and stay. `all` puts in everything that is missing.
 */
export function useRoundsInTurn(
  data: QAItem[],
  containerRef: RefObject<HTMLElement | null>,
  all: boolean,
): QAItem[] {
  const [missing, setMissing] = useState(() => Math.max(0, data.length - ROUNDS));
  if (all && missing > 0) setMissing(0);

  useEffect(() => {
    if (missing === 0) return undefined;
    const add = () => {
      const container = containerRef.current;
      const isNear = !container || container.scrollTop < SCREENS_AHEAD * container.clientHeight;
      if (container && !isNear && listScroll(container).isInMotion) return;
      // Counted from what stands on the screen: calls that come before the next ones do ask for the same.
      startTransition(() => setMissing(Math.max(0, missing - ROUNDS)));
    };
    const timer = setInterval(add, PAUSE_MS);
    return () => clearInterval(timer);
  }, [missing, containerRef]);

  return useMemo(() => data.slice(Math.min(missing, data.length - 1)), [data, missing]);
}
