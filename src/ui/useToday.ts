import { useSyncExternalStore } from 'react';

const today = () => new Date().toDateString();

/** For a clock of any place: tells at its midnight, and whenever the page is shown again. */
export const watchMidnight =
  (nextMidnight: () => number) =>
  (tell: () => void): (() => void) => {
    let timer: ReturnType<typeof setTimeout>;
    const look = () => {
      tell();
      clearTimeout(timer);
      timer = setTimeout(look, nextMidnight() - Date.now());
    };
    look();
    // A phone that sleeps at midnight has no timers.
    window.addEventListener('orvex:page-visible', look);
    return () => {
      clearTimeout(timer);
      window.removeEventListener('orvex:page-visible', look);
    };
  };

const follow = watchMidnight(() => new Date().setHours(24, 0, 0, 0));

/** The day by the phone's clock. Whoever says "today" or "yesterday" calls it, and is drawn anew when another begins. */
export const useToday = (): string => useSyncExternalStore(follow, today);
