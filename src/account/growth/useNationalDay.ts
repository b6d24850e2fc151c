import { useSyncExternalStore } from 'react';

/** By Beijing's clock. */
const BEGIN = Date.parse('2026-09-30T00:00:00+08:00');
const END = Date.parse('2026-10-13T00:00:00+08:00');
/** Browsers run timers with longer delays at once. */
const MAX_DELAY_MS = 2_147_483_647;
/** A phone that sleeps has no timers. */
const RETURNS = ['visibilitychange', 'focus', 'pageshow'];

function isOffered(): boolean {
  const now = Date.now();
  return now >= BEGIN && now < END;
}

function follow(tell: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const look = () => {
    tell();
    clearTimeout(timer);
    const next = [BEGIN, END].find((time) => time > Date.now());
    if (next) timer = setTimeout(look, Math.min(next - Date.now(), MAX_DELAY_MS));
  };
  look();
  for (const name of RETURNS) window.addEventListener(name, look);
  return () => {
    clearTimeout(timer);
    for (const name of RETURNS) window.removeEventListener(name, look);
  };
}

/** Whether the holiday offer stands now. */
export const useNationalDay = (): boolean => useSyncExternalStore(follow, isOffered);
