import { useEffect, useState } from 'react';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';

/** Grows with every session that takes the place of another: what was found out under the old one is asked again. */
export function useSessionGeneration(): number {
  const [session, setSession] = useState(() => ({ id: resolveSessionId(), generation: 0 }));
  useEffect(() => {
    const update = () => {
      const id = resolveSessionId();
      setSession((last) => (last.id === id ? last : { id, generation: last.generation + 1 }));
    };
    window.addEventListener(SESSION_REFRESHED_EVENT, update);
    return () => window.removeEventListener(SESSION_REFRESHED_EVENT, update);
  }, []);
  return session.generation;
}
