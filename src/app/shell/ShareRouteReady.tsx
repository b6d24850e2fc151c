import { type ReactNode, useEffect } from 'react';
import { useLocation } from 'react-router';
import { askManagedDocument } from '~/app/host/zlobject';

const WAKING_EVENTS = ['orvexManagedDocumentReady', 'pageshow', 'focus'];

/** True once the host has taken the news that the shared conversation can be shown. */
function tellHostIfVisible(): boolean {
  return (
    !document.hidden &&
    askManagedDocument('getOrvexPageProtocol') === 'harmony-json-v1' &&
    askManagedDocument('hasEntryBridge') === true &&
    askManagedDocument('orvexShareRouteReady', window.location.href) === true
  );
}

function watchForHost(): () => void {
  const tryOnce = () => {
    if (tellHostIfVisible()) stop();
  };
  const stop = () => {
    for (const name of WAKING_EVENTS) window.removeEventListener(name, tryOnce);
    document.removeEventListener('visibilitychange', tryOnce);
  };
  for (const name of WAKING_EVENTS) window.addEventListener(name, tryOnce);
  document.addEventListener('visibilitychange', tryOnce);
  tryOnce();
  return stop;
}

/** The HarmonyOS host holds a shared conversation back until its page says that it is there. */
export function ShareRouteReady({ children }: { children: ReactNode }) {
  const { pathname, search } = useLocation();
  useEffect(watchForHost, [pathname, search]);
  return children;
}
