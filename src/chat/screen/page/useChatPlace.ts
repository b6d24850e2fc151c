import { useCallback, useEffect, useMemo, useRef } from 'react';
import { useLocation, useNavigate, useParams } from 'react-router';

declare global {
  interface Window {
    /** Set by hosts that show the assistant on its own, without their tabs. */
    __orvexAssistantStandalone?: boolean;
  }
}

/** What the address asks the chat page for. */
export interface ChatPlace {
  query: URLSearchParams;
  /** The home of the assistant; else a plain chat. */
  isNewHome: boolean;
  isStandalone: boolean;
  /** An advisor reads the conversation of a client. */
  isClientRecord: boolean;
  isWorkAgent: boolean;
  /** The conversation to open; "" for none. */
  conversationId: string;
  /** The advisor's digital human to talk to. */
  personIds: { relationshipId: string; digitalHumanId: string } | null;
  /** The name of the message box, under which the device keeps what is typed. */
  boxName: string;
  /** Replaces the address by one with a changed query. */
  changeQuery: (change: (query: URLSearchParams) => void) => void;
}

const isShown = (pathname: string) => window.location.hash.slice(1).split('?')[0] === pathname;

/** While a security lies over the chat the address is that of the security: changes wait until the chat is back. */
function useQueryChange(): ChatPlace['changeQuery'] {
  const location = useLocation();
  const navigate = useNavigate();
  const waiting = useRef<((query: URLSearchParams) => void)[]>([]);

  const flush = useCallback(() => {
    if (waiting.current.length === 0 || !isShown(location.pathname)) return;
    // The address itself counts: another change may be on its way through the router.
    const query = new URLSearchParams(window.location.hash.split('?')[1]);
    waiting.current.splice(0).forEach((change) => change(query));
    void navigate({ pathname: location.pathname, search: String(query) }, { replace: true });
  }, [location, navigate]);

  useEffect(flush, [flush]);
  return useCallback(
    (change) => {
      waiting.current.push(change);
      flush();
    },
    [flush],
  );
}

export function useChatPlace(workAgentContextId: string): ChatPlace {
  const { search } = useLocation();
  const { isOrvex27 } = useParams();
  const changeQuery = useQueryChange();
  return useMemo(() => {
    const query = new URLSearchParams(search);
    const relationshipId = query.get('digitalHuman') ?? '';
    const digitalHumanId = query.get('digitalHumanId') ?? '';
    return {
      query,
      isNewHome: isOrvex27 === 'true',
      isStandalone: window.__orvexAssistantStandalone ?? query.get('orvexMenuShortcut') === '1',
      isClientRecord: query.get('from') === 'linkClient',
      isWorkAgent: !!workAgentContextId,
      conversationId: workAgentContextId || query.get('contextId') || '',
      personIds: relationshipId && digitalHumanId ? { relationshipId, digitalHumanId } : null,
      boxName: workAgentContextId || (relationshipId && `digitalHuman ${relationshipId}`) || 'orvex',
      changeQuery,
    };
  }, [search, isOrvex27, workAgentContextId, changeQuery]);
}
