/*
 * Ties a component to the shared unread entry of one chat, or of the whole area: it listens to the
 * entry, asks for a refresh on becoming active and returns the entry's data.
 */
import { useCallback, useEffect, useSyncExternalStore } from 'react';
import type { ChatReadState } from '../records/WorkRecords';
import { useWorkBlocked } from '../scope/workScope';
import { canRefreshUnread } from './unreadCounts';
import { refreshUnread, unreadEntry } from './workUnreadStore';

/** How far the user has read a chat; without a chat it keeps the summary of the whole area fresh. */
export function useUnreadState(groupChatId?: string, enabled = true): ChatReadState | null {
  const isBlocked = useWorkBlocked();
  const isActive = enabled && !isBlocked;
  const entry = unreadEntry(groupChatId);
  const subscribe = useCallback(
    (notify: () => void) => {
      // While inactive nothing is listened to, so changes of the entry don't draw the component
      // again.
      if (!isActive) return () => undefined;
      entry.listeners.add(notify);
      return () => {
        entry.listeners.delete(notify);
      };
    },
    [entry, isActive],
  );
  const data = useSyncExternalStore(subscribe, () => entry.data as ChatReadState | null);
  useEffect(() => {
    if (isActive && canRefreshUnread()) void refreshUnread(groupChatId);
  }, [isActive, groupChatId, entry]);
  // Null hides what the entry may still hold from earlier.
  return isActive ? data : null;
}
