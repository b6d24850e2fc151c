import { type MouseEvent, type PointerEvent, useEffect, useRef } from 'react';

interface LongPressOptions {
  /** Gets the element that was pressed, for a menu to stand beside. */
  onLongPress: (element: HTMLElement) => void;
  delayMs?: number;
  /** A finger that goes further scrolls. */
  movePx?: number;
}

/** The click that ends the touch would reach the row, or the menu that lies under the finger by now. */
function swallowClick(): void {
  const end = () => {
    document.removeEventListener('click', swallow, true);
    document.removeEventListener('pointerdown', end, true);
  };
  const swallow = (event: Event) => {
    // A click by the keyboard belongs to no touch.
    if (event instanceof UIEvent && event.detail === 0) return;
    event.preventDefault();
    event.stopPropagation();
    end();
  };
  document.addEventListener('click', swallow, true);
  document.addEventListener('pointerdown', end, true);
}

/**
 * Spread onto a row that is tapped and pressed long. A right click and the menu key count as a long press. The row's
 * own `onClick` hears of taps only.
 */
export function useLongPress({ onLongPress, delayMs = 500, movePx = 10 }: LongPressOptions) {
  const touch = useRef({ x: 0, y: 0, isDown: false, isSpent: false });
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const end = () => {
    clearTimeout(timer.current);
    touch.current.isDown = false;
  };
  /** Whatever still comes of this touch means nothing. */
  const spend = () => {
    clearTimeout(timer.current);
    touch.current.isSpent = true;
    swallowClick();
  };

  return {
    style: { WebkitTouchCallout: 'none', WebkitUserSelect: 'none', userSelect: 'none' },
    onPointerDown: ({ clientX, clientY, isPrimary, button, currentTarget }: PointerEvent<HTMLElement>) => {
      if (!isPrimary) return spend();
      clearTimeout(timer.current);
      touch.current = { x: clientX, y: clientY, isDown: true, isSpent: false };
      if (button !== 0) return undefined;
      timer.current = setTimeout(() => {
        spend();
        onLongPress(currentTarget);
      }, delayMs);
      return undefined;
    },
    onPointerMove: ({ clientX, clientY }: PointerEvent) => {
      const { x, y, isDown, isSpent } = touch.current;
      if (isDown && !isSpent && Math.hypot(clientX - x, clientY - y) > movePx) spend();
    },
    onPointerUp: end,
    onPointerCancel: end,
    onPointerLeave: end,
    onContextMenu: (event: MouseEvent<HTMLElement>) => {
      event.preventDefault();
      // Android sends it for the same touch, before or after the time is up.
      if (touch.current.isDown && touch.current.isSpent) return;
      spend();
      onLongPress(event.currentTarget);
    },
  } as const;
}
