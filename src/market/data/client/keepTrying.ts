import { watchReturn } from '~/app/host/page/watchReturn';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';
import { RefusedStatement } from './queryTable';

const FIRST_PAUSE_MS = 2_000;
const LONGEST_PAUSE_MS = 30_000;

/**
 * Starts a feed, and again after a failure: ever more slowly, and at once when the line, the page or the session comes
 * back. What the gateway has refused isn't asked for again. Returns the end of it all.
 */
export function keepTrying(
  start: () => Promise<() => void>,
  onFailure: (error: unknown) => void,
): () => void {
  let isOver = false;
  let stop = () => {};
  let timer = 0;
  let pause = FIRST_PAUSE_MS;
  let isWaiting = false;

  const wait = () => {
    isWaiting = true;
    timer = window.setTimeout(attempt, pause);
    pause = Math.min(2 * pause, LONGEST_PAUSE_MS);
  };
  function attempt(): void {
    clearTimeout(timer);
    isWaiting = false;
    start().then(
      (end) => {
        if (isOver) end();
        else stop = end;
      },
      (error: unknown) => {
        if (isOver) return;
        onFailure(error);
        if (!(error instanceof RefusedStatement)) wait();
      },
    );
  }
  const comeBack = () => {
    if (isWaiting && !document.hidden) attempt();
  };

  window.addEventListener('online', comeBack);
  window.addEventListener(SESSION_REFRESHED_EVENT, comeBack);
  const endReturns = watchReturn(comeBack);
  attempt();
  return () => {
    isOver = true;
    clearTimeout(timer);
    window.removeEventListener('online', comeBack);
    window.removeEventListener(SESSION_REFRESHED_EVENT, comeBack);
    endReturns();
    stop();
  };
}
