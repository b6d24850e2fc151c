import { watchReturn } from '~/app/host/page/watchReturn';
import { SESSION_REFRESHED_EVENT, type SessionRefreshDetail } from '~/app/net/sessionRefreshNotifier';

interface ConnectionListener {
  onOffline: () => void;
  /** The line is back, or the user is, or there is a new session: a good moment to try again. */
  onBack: () => void;
}

const listeners = new Set<ConnectionListener>();
let endReturns = () => {};

export const isOffline = (): boolean => navigator.onLine === false;

const tellOffline = () => [...listeners].forEach((listener) => listener.onOffline());

function tellBack(): void {
  if (isOffline() || document.hidden) return;
  [...listeners].forEach((listener) => listener.onBack());
}

function noteSession(event: Event): void {
  if ((event as CustomEvent<SessionRefreshDetail>).detail.code === '1') tellBack();
}

/** One set of listeners on the window serves every question of the page. */
export function watchConnection(listener: ConnectionListener): () => void {
  if (listeners.size === 0) {
    window.addEventListener('offline', tellOffline);
    window.addEventListener('online', tellBack);
    window.addEventListener(SESSION_REFRESHED_EVENT, noteSession);
    endReturns = watchReturn(tellBack);
  }
  listeners.add(listener);
  return () => {
    listeners.delete(listener);
    if (listeners.size > 0) return;
    window.removeEventListener('offline', tellOffline);
    window.removeEventListener('online', tellBack);
    window.removeEventListener(SESSION_REFRESHED_EVENT, noteSession);
    endReturns();
  };
}
