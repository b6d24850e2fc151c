import { useEffect } from 'react';

/** Keyboards that lie over the page instead of making it shorter hide the foot of a sheet: styles raise it by this. */
const COVERED = '--composer-keyboard-height';

/** A sheet may open while the question box is lifted. */
let users = 0;

export function useKeyboardLift(isActive: boolean): void {
  useEffect(() => {
    const view = window.visualViewport;
    if (!isActive || !view) return undefined;
    const { style } = document.documentElement;
    const measure = () => {
      const covered = Math.round(window.innerHeight - view.height - view.offsetTop);
      // Any change of it, even from nothing to 0, has the browser go through the whole conversation.
      if (covered > 0) style.setProperty(COVERED, `${covered}px`);
      else style.removeProperty(COVERED);
    };
    users += 1;
    measure();
    view.addEventListener('resize', measure);
    view.addEventListener('scroll', measure);
    return () => {
      view.removeEventListener('resize', measure);
      view.removeEventListener('scroll', measure);
      users -= 1;
      if (!users) style.removeProperty(COVERED);
    };
  }, [isActive]);
}
