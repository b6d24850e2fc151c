import { type RefObject, startTransition, useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { areRoundsHeld } from '~/chat/engine/item/holdRounds';
import { listScroll } from '~/chat/engine/item/listScroll';
import { neededRounds } from '~/chat/engine/item/neededRounds';
import type { QAItem } from '~/chat/engine/conversation/QAItem';
import { appStore } from '~/chat/engine/store/store';
import { useIsRevealing } from '../reveal/useIsRevealing';

/** As many rounds fill the screen at once, and as many follow in one go: more would hold up a finger or a key. */
const ROUNDS = 2;
/** Screens between the reader and the first round that is there; with less, the next ones can't wait for a rest. */
const SCREENS_AHEAD = 3;
/** With so many, there is time until the reader gets there, and the phone may rest between the rounds. */
const SCREENS_READY = 40;
const SHORT_PAUSE_MS = 10;
const LONG_PAUSE_MS = 100;
/** Whoever has just typed or tapped will go on. */
const BUSY_MS = 1000;
const USES = ['keydown', 'input', 'pointerdown'];

/**
 * A long conversation shows its end at once. The rounds before it are put in front of it bit by bit, while the reader
 * rests and no answer is being written or replayed, and stay. One that is read from its start grows the other way.
 */
export function useRoundsInTurn(
  data: QAItem[],
  containerRef: RefObject<HTMLElement | null>,
  opensAtStart = false,
): QAItem[] {
  const [missing, setMissing] = useState(() => Math.max(0, data.length - ROUNDS));
  const isRevealing = useIsRevealing();
  const usedAt = useRef(-BUSY_MS);
  const isFull = missing === 0;
  const left = Math.min(missing, data.length - 1);
  const isMissingNeeded = useEffectEvent(() => {
    const { taskIds } = neededRounds.get();
    const others = opensAtStart ? data.slice(data.length - left) : data.slice(0, left);
    return others.some(({ taskId }) => taskIds.has(taskId));
  });

  useEffect(() => {
    if (isFull) return undefined;
    const note = () => (usedAt.current = performance.now());
    for (const use of USES) document.addEventListener(use, note, { capture: true, passive: true });
    return () => {
      for (const use of USES) document.removeEventListener(use, note, { capture: true });
    };
  }, [isFull]);

  useEffect(() => {
    const container = containerRef.current;
    if (isFull || !container) return undefined;
    const scroll = listScroll(container);
    const pixelsAhead = () => (opensAtStart ? container.scrollHeight - scroll.top : scroll.top);
    const screensAhead = () => pixelsAhead() / container.clientHeight;
    let timer: ReturnType<typeof setTimeout>;
    const add = () => {
      const isBusy =
        isRevealing ||
        appStore.getState().a2a.chatLoading ||
        scroll.isInMotion ||
        performance.now() - usedAt.current < BUSY_MS;
      // A reader who is on his way back comes first, should the code never arrive.
      const isHeld = areRoundsHeld() && !scroll.isInMotion;
      // In a list that has had to empty rows, the next ones would be drawn for nobody.
      const isEnough =
        screensAhead() > SCREENS_READY && !!container.querySelector('.chat-list-round[data-empty]');
      const mustRest =
        !isMissingNeeded() && (isEnough || isHeld || (isBusy && screensAhead() > SCREENS_AHEAD));
      // Rounds keep their place by their height, which a covered list doesn't have.
      if (!container.clientHeight || mustRest) timer = setTimeout(add, LONG_PAUSE_MS);
      else startTransition(() => setMissing(Math.max(0, missing - ROUNDS)));
    };
    const mayPause = !isMissingNeeded() && screensAhead() > SCREENS_READY;
    timer = setTimeout(add, mayPause ? LONG_PAUSE_MS : SHORT_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [missing, isFull, isRevealing, containerRef, opensAtStart]);

  return useMemo(
    () => (opensAtStart ? data.slice(0, data.length - left) : data.slice(left)),
    [data, left, opensAtStart],
  );
}
