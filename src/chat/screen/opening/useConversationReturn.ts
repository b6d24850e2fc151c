import { useEffect, useLayoutEffect, useState } from 'react';
import { useLocation, useNavigate, useNavigationType } from 'react-router';
import { newId } from '~/app/base/records/dataHelpers';
import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import { conversationChanges } from '~/chat/engine/filing/conversationChanges';
import { appStore } from '~/chat/engine/store/store';
import { isChatPrepared, prepareChat } from '~/chat/session/preparedChat';

/** What was talked about at places of the history, and by whom; "" where nothing had been asked. */
const leftAt = new Map<string, { contextId: string; owner: string }>();

function noteConversation(place: string, owner: string): void {
  prepareChat('');
  const { contextId, qaList } = appStore.getState().a2a;
  // Somebody else may have signed in since, who is why the page closes.
  const isTheirs = isPresentIdentity(owner);
  if (isTheirs) leftAt.set(place, { contextId: qaList.length ? contextId : '', owner });
  else leftAt.delete(place);
}

/** Undefined for a place that nobody has left, or where something else waits. */
function conversationLeftAt(place: string): string | undefined {
  const left = leftAt.get(place);
  if (isChatPrepared() || !left || !isPresentIdentity(left.owner)) return undefined;
  return !conversationChanges.has(left.contextId, 'deleted') ? left.contextId : '';
}

/**
 * Whoever goes back to a chat finds the conversation that he left there: its id goes into the address, which opens it.
 * True until it stands there.
 */
export function useConversationReturn(isOwnPage: boolean): boolean {
  const { key, pathname, search } = useLocation();
  const isBack = useNavigationType() === 'POP';
  const navigate = useNavigate();
  const readAwaited = () => (isOwnPage && isBack ? conversationLeftAt(key) : undefined);
  const [awaited, setAwaited] = useState(() => readAwaited() || undefined);
  const query = new URLSearchParams(search);
  const isNamed = query.has('contextId') || query.has('newChat');
  const [shown, setShown] = useState(key);
  if (shown !== key) {
    setShown(key);
    // Back from a conversation that a notice has opened over this one, or over the start page.
    setAwaited(isNamed ? undefined : readAwaited());
  }

  useEffect(() => {
    if (awaited === undefined) return;
    const named = new URLSearchParams(search);
    if (awaited) named.set('contextId', awaited);
    else named.set('newChat', newId());
    void navigate({ pathname, search: String(named) }, { replace: true });
  }, [awaited, navigate, pathname, search]);

  // Before other effects end: one of them empties the store.
  useLayoutEffect(() => {
    const owner = getAccountScope().identity;
    return isOwnPage ? () => noteConversation(key, owner) : undefined;
  }, [isOwnPage, key]);
  return awaited !== undefined && !isNamed;
}
