import { type RefObject, startTransition, useEffect, useMemo, useState } from 'react';
import { listScroll } from '~/chat/engine/item/listScroll';
import type { QAItem } from '~/chat/engine/conversation/QAItem';

/** As many rounds fill the screen at once, and as many follow in one go: more would hold up a finger or a key. */
const ROUNDS = 2;
const PAUSE_MS = 10;
/** Screens between the reader and the first round that is there; with less, the next ones can't wait for a rest. */
const SCREENS_AHEAD = 3;
/** With so many, there is time until the reader moves: on a cheap phone each round costs a tenth of a second. */
const SCREENS_READY = 40;

/**
 * A long conversation shows its end at once. The rounds before it are put in front of it bit by bit, while the reader
 * rests, as far as he may soon get, and stay. `all` puts in everything that is missing.
 */
export function useRoundsInTurn(
  data: QAItem[],
  containerRef: RefObject<HTMLElement | null>,
  all: boolean,
): QAItem[] {
  const [missing, setMissing] = useState(() => Math.max(0, data.length - ROUNDS));
  if (all && missing > 0) setMissing(0);

  useEffect(() => {
    const container = containerRef.current;
    if (missing === 0 || !container) return undefined;
    let timer: ReturnType<typeof setInterval> | undefined;
    const rest = () => {
      clearInterval(timer);
      timer = undefined;
    };
    const add = () => {
      const screens = listScroll(container).top / container.clientHeight;
      if (screens > SCREENS_READY) rest();
      else if (screens < SCREENS_AHEAD || !listScroll(container).isInMotion)
        // Counted from what stands on the screen: calls that come before the next ones do ask for the same.
        startTransition(() => setMissing(Math.max(0, missing - ROUNDS)));
    };
    const wake = () => {
      timer ??= setInterval(add, PAUSE_MS);
    };
    wake();
    container.addEventListener('scroll', wake, { passive: true });
    return () => {
      rest();
      container.removeEventListener('scroll', wake);
    };
  }, [missing, containerRef]);

  return useMemo(() => data.slice(Math.min(missing, data.length - 1)), [data, missing]);
}
