import { useEffect } from 'react';

/** Keyboards that lie over the page instead of making it shorter hide the foot of a sheet: styles raise it by this. */
const COVERED = '--composer-keyboard-height';

export function useKeyboardLift(isActive: boolean): void {
  useEffect(() => {
    const view = window.visualViewport;
    if (!isActive || !view) return undefined;
    const { style } = document.documentElement;
    const measure = () => {
      const covered = window.innerHeight - view.height - view.offsetTop;
      style.setProperty(COVERED, `${Math.max(0, Math.round(covered))}px`);
    };
    measure();
    view.addEventListener('resize', measure);
    view.addEventListener('scroll', measure);
    return () => {
      view.removeEventListener('resize', measure);
      view.removeEventListener('scroll', measure);
      style.removeProperty(COVERED);
    };
  }, [isActive]);
}
