import { useEffect } from 'react';
import { useLocation } from 'react-router';
import { useReturn } from '~/ui/useReturn';
import { useWorkBlocked } from '../scope/workScope';
import { canRefreshUnread } from './unreadCounts';
import { useUnreadState } from './useUnreadState';
import { requestUnreadRefresh } from './workUnreadStore';

const POLL_MS = 30_000;

const refresh = () => {
  if (canRefreshUnread()) requestUnreadRefresh();
};

/** Keeps the number of unread messages fresh: whenever the user comes back, and now and then on the list of projects. */
export function useUnreadPolling(): void {
  const { pathname } = useLocation();
  const isBlocked = useWorkBlocked();
  useUnreadState();
  useEffect(() => {
    if (isBlocked) return undefined;
    refresh();
    window.addEventListener('online', refresh);
    const timer = pathname === '/work' ? setInterval(refresh, POLL_MS) : undefined;
    return () => {
      clearInterval(timer);
      window.removeEventListener('online', refresh);
    };
  }, [pathname, isBlocked]);
  useReturn(() => {
    if (!isBlocked) refresh();
  });
}
