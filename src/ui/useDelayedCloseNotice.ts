import { useCallback, useLayoutEffect, useRef } from 'react';

/** Longer than any sheet takes to go. */
const NOTICE_LIMIT_MS = 800;

/**
 * Tells the host that a sheet has closed once it is out of sight, and once per request: at the end of its animation,
 * or by a timer where that never ends, as in a hidden web view.
 */
export function useDelayedCloseNotice(requestId: unknown, hide: () => void, notify: () => void) {
  const pending = useRef<ReturnType<typeof setTimeout>>(undefined);
  const latest = useRef({ requestId, hide, notify });
  useLayoutEffect(() => {
    latest.current = { requestId, hide, notify };
  });

  const cancel = useCallback(() => {
    clearTimeout(pending.current);
    pending.current = undefined;
  }, []);
  useLayoutEffect(() => cancel, [requestId, cancel]);

  const afterClose = useCallback(() => {
    if (!pending.current) return;
    cancel();
    latest.current.notify();
  }, [cancel]);
  const close = useCallback(() => {
    if (!latest.current.requestId || pending.current) return;
    pending.current = setTimeout(afterClose, NOTICE_LIMIT_MS);
    latest.current.hide();
  }, [afterClose]);
  return { close, afterClose, cancel };
}
