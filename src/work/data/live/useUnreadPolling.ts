import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { useWorkBlocked } from '../scope/workScope';
import { canRefreshUnread } from './unreadCounts';
import { useUnreadState } from './useUnreadState';
import { requestUnreadRefresh } from './workUnreadStore';

const POLL_MS = 30_000;

/** Keeps the number of unread messages fresh: whenever the user comes back, and now and then on the list of projects. */
export function useUnreadPolling(): void {
  const { pathname } = useLocation();
  const isBlocked = useWorkBlocked();
  useUnreadState();
  useEffect(() => {
    if (isBlocked) return undefined;
    const refresh = () => {
      if (canRefreshUnread()) requestUnreadRefresh();
    };
    refresh();
    document.addEventListener('visibilitychange', refresh);
    for (const event of ['focus', 'online', 'orvex:page-visible']) window.addEventListener(event, refresh);
    const timer = pathname === '/work' ? setInterval(refresh, POLL_MS) : undefined;
    return () => {
      clearInterval(timer);
      document.removeEventListener('visibilitychange', refresh);
      for (const event of ['focus', 'online', 'orvex:page-visible'])
        window.removeEventListener(event, refresh);
    };
  }, [pathname, isBlocked]);
}
