import { type RefObject, useEffect } from 'react';

/** The overlays that hold the page, the uppermost last. */
const locks: object[] = [];

/** Menus that an overlay opens stand behind it in the document; the page stands before it. */
const opensFrom = (overlay: Node, target: Node) =>
  overlay.compareDocumentPosition(target) === Node.DOCUMENT_POSITION_FOLLOWING;

/**
 * While active, the page behind an overlay stands still; only what lies in the given element, or was opened from it,
 * follows the finger. Of two overlays the upper one decides, and the page scrolls again when both have gone.
 */
export function useTouchMoveLock(active: boolean, allowed?: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    if (!active) return undefined;
    const lock = {};
    locks.push(lock);
    document.body.style.overflow = 'hidden';
    const hold = (event: TouchEvent) => {
      const isUppermost = locks[locks.length - 1] === lock;
      const overlay = allowed?.current;
      const target = event.target as Node;
      const isAllowed = !!overlay && (overlay.contains(target) || opensFrom(overlay, target));
      if (isUppermost && !isAllowed) event.preventDefault();
    };
    document.addEventListener('touchmove', hold, { passive: false });
    return () => {
      document.removeEventListener('touchmove', hold);
      locks.splice(locks.indexOf(lock), 1);
      if (!locks.length) document.body.style.overflow = '';
    };
  }, [active, allowed]);
}
