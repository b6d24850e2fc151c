import { useEffect, useLayoutEffect, useState } from 'react';
import { useLocation, useNavigate, useNavigationType } from 'react-router';
import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import { conversationChanges } from '~/chat/engine/filing/conversationChanges';
import { appStore } from '~/chat/engine/store/store';
import { isChatPrepared, prepareChat } from '~/chat/session/preparedChat';

/** What was talked about at places of the history, and by whom. */
const leftAt = new Map<string, { contextId: string; owner: string }>();

function noteConversation(place: string, owner: string): void {
  prepareChat('');
  const { contextId, qaList } = appStore.getState().a2a;
  // Somebody else may have signed in since, who is why the page closes.
  const isTheirs = isPresentIdentity(owner);
  if (isTheirs && contextId && qaList.length) leftAt.set(place, { contextId, owner });
  else leftAt.delete(place);
}

function conversationLeftAt(place: string): string {
  const left = leftAt.get(place);
  if (isChatPrepared() || !left || !isPresentIdentity(left.owner)) return '';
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
  const leftHere = () => (isOwnPage && isBack ? conversationLeftAt(key) : '');
  const [awaited, setAwaited] = useState(leftHere);
  const [shownKey, setShownKey] = useState(key);
  if (key !== shownKey) {
    // The page stays where a notice leads from one conversation to another.
    setShownKey(key);
    setAwaited(leftHere());
  }
  const query = new URLSearchParams(search);
  const isNamed = query.has('contextId') || query.has('newChat');
  if (awaited && isNamed) setAwaited('');

  useEffect(() => {
    if (!awaited) return;
    const named = new URLSearchParams(search);
    named.set('contextId', awaited);
    void navigate({ pathname, search: String(named) }, { replace: true });
  }, [awaited, navigate, pathname, search]);

  // Before other effects end: one of them empties the store.
  useLayoutEffect(() => {
    const owner = getAccountScope().identity;
    return isOwnPage ? () => noteConversation(key, owner) : undefined;
  }, [isOwnPage, key]);
  return !!awaited && !isNamed;
}
