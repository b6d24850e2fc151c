import { useCallback, useEffect, useState } from 'react';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';
import { useReturn } from '~/ui/useReturn';
import { getTaskRecordUnreadCounts } from './getTaskRecordUnreadCounts';

/** The host marks its own menu icon. */
function tellHost(unread: boolean): void {
  try {
    window.webkit?.messageHandlers?.orvexRemake?.postMessage?.({ action: 'notifyUnread', unread });
  } catch {
    // A host without such a mark.
  }
}

/** Whether a scheduled task has found out something that the user hasn't read; keeps the host informed, too. */
export function useUnreadNotice(): boolean {
  const [unread, setUnread] = useState(false);
  const { guard, revision } = useAccountScopeGuard(() => {
    setUnread(false);
    tellHost(false);
  });

  const check = useCallback(async () => {
    const isLatest = guard('unread');
    const counts = await getTaskRecordUnreadCounts().catch(() => null);
    if (!counts || !isLatest()) return;
    const hasUnread = counts.some(({ count }) => count > 0);
    setUnread(hasUnread);
    tellHost(hasUnread);
  }, [guard]);
  useEffect(() => void check(), [check, revision]);
  useReturn(check);

  return unread;
}
