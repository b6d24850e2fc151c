import { isPageVisible } from './pageVisibility';

/** Browser and host each tell of it in their own way, and often both do. */
const EVENTS = ['focus', 'visibilitychange', 'orvex:page-visible'];
/** Longer than the events of one return lie apart. */
const PAUSE_MS = 100;

/** Calls `onReturn` once each time the reader is back at the page. Returns the end of it. */
export function watchReturn(onReturn: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tell = () => {
    if (isPageVisible() && !document.hidden) onReturn();
  };
  const notice = () => {
    clearTimeout(timer);
    timer = setTimeout(tell, PAUSE_MS);
  };
  for (const name of EVENTS) window.addEventListener(name, notice);
  return () => {
    clearTimeout(timer);
    for (const name of EVENTS) window.removeEventListener(name, notice);
  };
}
