import type { DragEvent, MouseEvent, PointerEvent, TouchEvent } from 'react';
import { useRef } from 'react';

/** Below this a finger only trembles. */
const MOVE_PX = 8;
const SWIPE_PX = 40;
/** How much longer the one direction must be than the other to win. */
const DOMINANCE = 1.2;
/** The browser still sends a click after a drag. */
const CLICK_PAUSE_MS = 500;

interface Point {
  clientX: number;
  clientY: number;
}

interface Gesture {
  x: number;
  y: number;
  kind: 'touch' | 'mouse';
  /** Of the touch or the pointer. */
  id: number;
  /** Scrolled up or down first: the finger may wander sideways afterwards. */
  cancelled: boolean;
}

interface SwipeCallbacks {
  /** After a swipe to the left. */
  onNext?: () => void;
  /** After a swipe to the right. */
  onBack?: () => void;
}

/** Handlers to spread onto an element whose content is swiped sideways, by finger or mouse. */
export function useSwipeGesture({ onNext, onBack }: SwipeCallbacks) {
  const gesture = useRef<Gesture | null>(null);
  const clicksFrom = useRef(0);

  const pauseClicks = () => {
    clicksFrom.current = Date.now() + CLICK_PAUSE_MS;
  };
  const drop = () => {
    gesture.current = null;
  };
  const start = (kind: Gesture['kind'], id: number, { clientX, clientY }: Point) => {
    gesture.current = { x: clientX, y: clientY, kind, id, cancelled: false };
    clicksFrom.current = 0;
  };
  const followed = (kind: Gesture['kind'], id: number) =>
    gesture.current?.kind === kind && gesture.current.id === id ? gesture.current : null;

  /** True while the movement counts as a horizontal swipe. */
  const move = (current: Gesture, { clientX, clientY }: Point): boolean => {
    const dx = Math.abs(clientX - current.x);
    const dy = Math.abs(clientY - current.y);
    if (Math.max(dx, dy) > MOVE_PX) {
      pauseClicks();
      if (dy > DOMINANCE * dx) current.cancelled = true;
    }
    return !current.cancelled && dx > MOVE_PX && dx >= DOMINANCE * dy;
  };

  const end = (current: Gesture, point: Point) => {
    const isHorizontal = move(current, point);
    drop();
    const distance = point.clientX - current.x;
    if (!isHorizontal || Math.abs(distance) < SWIPE_PX) return;
    pauseClicks();
    (distance < 0 ? onNext : onBack)?.();
  };

  const dropPointer = (event: PointerEvent) => {
    if (followed('mouse', event.pointerId)) drop();
  };

  return {
    onTouchStart: ({ touches }: TouchEvent) => {
      if (touches.length === 1) start('touch', touches[0].identifier, touches[0]);
      else drop();
    },
    onTouchMove: ({ touches }: TouchEvent) => {
      const current = touches.length === 1 ? followed('touch', touches[0].identifier) : null;
      if (current) move(current, touches[0]);
      else drop();
    },
    onTouchEnd: ({ touches, changedTouches }: TouchEvent) => {
      const touch = Array.from(changedTouches).find(({ identifier }) => followed('touch', identifier));
      if (touch && !touches.length) end(gesture.current!, touch);
      else drop();
    },
    onTouchCancel: drop,
    onPointerDown: (event: PointerEvent) => {
      if (event.pointerType === 'mouse' && event.button === 0) start('mouse', event.pointerId, event);
    },
    onPointerMove: (event: PointerEvent) => {
      const current = followed('mouse', event.pointerId);
      if (!current || !move(current, event)) return;
      event.currentTarget.setPointerCapture(event.pointerId);
      event.preventDefault();
    },
    onPointerUp: (event: PointerEvent) => {
      const current = followed('mouse', event.pointerId);
      if (current) end(current, event);
    },
    onPointerCancel: dropPointer,
    onLostPointerCapture: dropPointer,
    onPointerLeave: (event: PointerEvent) => {
      if (!event.currentTarget.hasPointerCapture(event.pointerId)) dropPointer(event);
    },
    onClickCapture: (event: MouseEvent) => {
      if (Date.now() >= clicksFrom.current) return;
      event.preventDefault();
      event.stopPropagation();
    },
    onDragStart: (event: DragEvent) => event.preventDefault(),
  };
}
