import { useEffect, useEffectEvent } from 'react';

/** Longer than the events of one return lie apart. */
const PAUSE_MS = 100;

/** Calls `onReturn` when the reader is back at the page: once, however many of the events tell of it. */
export function useReturn(events: readonly string[], onReturn: () => void): void {
  const tell = useEffectEvent(onReturn);
  const names = events.join(' ');
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>;
    const notice = () => {
      clearTimeout(timer);
      if (!document.hidden) timer = setTimeout(tell, PAUSE_MS);
    };
    for (const name of names.split(' ')) window.addEventListener(name, notice);
    return () => {
      clearTimeout(timer);
      for (const name of names.split(' ')) window.removeEventListener(name, notice);
    };
  }, [names]);
}
