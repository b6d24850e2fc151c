import { useCallback, useEffect, useMemo, useState } from 'react';
import { useSelector } from 'react-redux';
import { useLocation } from 'react-router';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';
import type { ConversationState } from '~/chat/engine/store/ConversationStore';

interface ShownSession {
  contextId: string;
  /** The relationship with the advisor whose digital human answers; "" for the assistant. */
  digitalHuman: string;
}

/** What the chat beside the drawer shows. In a drawer of the host's the address tells, until the user chooses. */
export function useShownSession(standalone: boolean) {
  const { search } = useLocation();
  const present = useSelector(({ a2a }: ConversationState) => a2a.contextId);
  const [chosen, setChosen] = useState<{ from: string; session: ShownSession }>();
  useEffect(() => {
    const forget = () => setChosen(undefined);
    window.addEventListener(SESSION_REFRESHED_EVENT, forget);
    return () => window.removeEventListener(SESSION_REFRESHED_EVENT, forget);
  }, []);

  const shown = useMemo<ShownSession>(() => {
    if (chosen?.from === search) return chosen.session;
    const query = new URLSearchParams(search);
    const contextId = standalone ? (query.get('contextId') ?? '') : present;
    return { contextId, digitalHuman: query.get('digitalHuman') ?? '' };
  }, [chosen, search, standalone, present]);
  const setShown = useCallback((session: ShownSession) => setChosen({ from: search, session }), [search]);
  return [shown, setShown] as const;
}
