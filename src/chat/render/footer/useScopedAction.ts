import { useCallback, useEffect, useRef, useState } from 'react';
import { type AccountScope, canUseAccountScope, getAccountScope, watchAccount } from '~/app/net/accountScope';

interface ScopedActionTicket {
  /** Whether the outcome still concerns anybody here. */
  isCurrent: () => boolean;
  finish: () => void;
}

/**
 * One action at a time, for the account that began it; `onRetire` drops what it left once another account takes over.
 * A conversation has hundreds of footers, so the host isn't asked for the account before the first action.
 */
export function useScopedAction(onRetire: () => void) {
  const [scope, setScope] = useState<AccountScope | null>(null);
  const [busy, setBusy] = useState(false);
  // Taps come faster than renders.
  const active = useRef<ScopedActionTicket | null>(null);
  const retired = useRef(onRetire);

  useEffect(() => {
    retired.current = onRetire;
  });
  useEffect(
    () => () => {
      active.current = null;
    },
    [],
  );
  useEffect(() => {
    if (!scope) return undefined;
    return watchAccount((change) => {
      if (change !== 'user') return;
      active.current = null;
      setBusy(false);
      setScope(null);
      retired.current();
    });
  }, [scope]);

  /** Null while another action runs, and when nobody is signed in. */
  const begin = useCallback((): ScopedActionTicket | null => {
    const current = getAccountScope();
    if (active.current || !canUseAccountScope(current)) return null;
    const ticket = {
      isCurrent: () => active.current === ticket && canUseAccountScope(current),
      finish: () => {
        if (active.current !== ticket) return;
        active.current = null;
        setBusy(false);
      },
    };
    active.current = ticket;
    setBusy(true);
    setScope(current);
    return ticket;
  }, []);

  return { busy, begin };
}
