/*
 * Turns touches into a sideways drag and, when it goes far enough, into a change of content. A
 * touch is noted at its start, judged horizontal or not while it moves, and at its end either
 * springs back or goes on to `slide`. The caller spreads `handlers` on the outer element and gives
 * `content` and `style` to the moving one. While a slide runs new touches are ignored, and clicks
 * that follow a swipe are swallowed.
 */
import { type MouseEvent, type TouchEvent, useEffect, useRef, useState } from 'react';

/** Below this a finger only trembles. */
const MOVE_PX = 10;
const SWIPE_PX = 45;
/** How much longer the one direction must be than the other to win. */
const DOMINANCE = 1.3;
const SLIDE_MS = 180;
/** The browser still sends a click after a swipe. */
const CLICK_PAUSE_MS = 600;
/** Before anything is laid out. */
const USUAL_WIDTH = 320;

/**
 * The finger and where it came down; distances are measured from there.
 */
interface Gesture {
  id: number;
  x: number;
  y: number;
  isHorizontal: boolean;
}

/**
 * For content that follows the finger sideways and makes room for what comes before or after it. `change` hears 1 for a
 * swipe to the left, -1 for one to the right.
 */
export function useHorizontalSwipe(change: (direction: 1 | -1) => void) {
  const content = useRef<HTMLDivElement>(null);
  const [{ offset, isAnimated }, setPlace] = useState({ offset: 0, isAnimated: false });
  const gesture = useRef<Gesture>(undefined);
  const isSliding = useRef(false);
  // The time from which clicks count again; 0 means at once.
  const clicksFrom = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const width = () => content.current?.offsetWidth || USUAL_WIDTH;
  const after = (milliseconds: number, act: () => void) => {
    // One timer serves both halves of a slide, and unmounting clears it, so `change` isn't called
    // afterwards if the first half is still running.
    clearTimeout(timer.current);
    timer.current = setTimeout(act, milliseconds);
  };
  const pauseClicks = () => {
    clicksFrom.current = Date.now() + CLICK_PAUSE_MS;
  };
  const springBack = () => {
    gesture.current = undefined;
    // A touch that began during a slide has no gesture but still ends here, and it must not pull
    // the content out of its animation.
    if (!isSliding.current) setPlace({ offset: 0, isAnimated: true });
  };

  const slide = (direction: 1 | -1) => {
    // With reduced motion the content changes at once, without a slide.
    if (matchMedia('(prefers-reduced-motion: reduce)').matches) {
      setPlace({ offset: 0, isAnimated: false });
      change(direction);
      return;
    }
    isSliding.current = true;
    // For direction 1 and a width of 320 the content glides to -320, `change` swaps it out of
    // sight, it is put at 320 without a transition and then glides to 0.
    setPlace({ offset: -direction * width(), isAnimated: true });
    after(SLIDE_MS, () => {
      change(direction);
      setPlace({ offset: direction * width(), isAnimated: false });
      // It has to be drawn there before it can come in.
      requestAnimationFrame(() =>
        requestAnimationFrame(() => {
          setPlace({ offset: 0, isAnimated: true });
          after(SLIDE_MS, () => {
            // Only now may another touch begin, since both halves are over.
            isSliding.current = false;
          });
        }),
      );
    });
  };

  const handlers = {
    onTouchStart: ({ touches }: TouchEvent) => {
      if (isSliding.current) return;
      const { identifier, clientX, clientY } = touches[0];
      // A new touch ends the pause, so a real tap soon after a swipe isn't lost.
      clicksFrom.current = 0;
      gesture.current =
        touches.length === 1 ? { id: identifier, x: clientX, y: clientY, isHorizontal: false } : undefined;
    },
    onTouchMove: ({ touches }: TouchEvent) => {
      const begun = gesture.current;
      if (!begun) return;
      // A second finger ends the drag.
      if (touches.length !== 1 || touches[0].identifier !== begun.id) return springBack();
      const x = touches[0].clientX - begun.x;
      const [wide, high] = [Math.abs(x), Math.abs(touches[0].clientY - begun.y)];
      // Clearly vertical movement is given up for good, leaving it to scrolling. With 8 across and
      // 12 down, 12 is more than 10.4, so the gesture is dropped.
      if (!begun.isHorizontal && high > MOVE_PX && high > DOMINANCE * wide) {
        gesture.current = undefined;
        return;
      }
      // Once horizontal it stays so. 12 across and 8 down is enough, as 12 exceeds 10.4; 12 and 10
      // is not yet decided, and the next move is judged afresh.
      begun.isHorizontal ||= wide > MOVE_PX && wide > DOMINANCE * high;
      if (!begun.isHorizontal) return;
      pauseClicks();
      setPlace({ offset: Math.max(-width(), Math.min(width(), x)), isAnimated: false });
    },
    onTouchEnd: ({ touches, changedTouches }: TouchEvent) => {
      const begun = gesture.current;
      const touch = Array.from(changedTouches).find(({ identifier }) => identifier === begun?.id);
      if (!begun || !touch || touches.length) return springBack();
      const x = touch.clientX - begun.x;
      const high = Math.abs(touch.clientY - begun.y);
      // The whole way from the start counts, not the speed. 60 across and 50 down springs back,
      // because 60 is less than 65.
      if (Math.abs(x) < SWIPE_PX || Math.abs(x) <= DOMINANCE * high) return springBack();
      gesture.current = undefined;
      pauseClicks();
      slide(x < 0 ? 1 : -1);
    },
    onTouchCancel: springBack,
    onClickCapture: (event: MouseEvent) => {
      // Caught on the way down, before buttons within the content hear of it.
      if (isSliding.current || Date.now() < clicksFrom.current) {
        event.preventDefault();
        event.stopPropagation();
      }
      // One click uses up the pause, so the next one counts even within the 600 ms.
      clicksFrom.current = 0;
    },
  };
  // At rest there is no transform at all; even one of 0px would make this element the frame for
  // fixed elements inside it.
  const style = {
    transform: offset ? `translateX(${offset}px)` : undefined,
    transition: isAnimated ? `transform ${SLIDE_MS}ms ease-out` : undefined,
  };
  return { content, style, handlers };
}
