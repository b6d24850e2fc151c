import { useEffect, useLayoutEffect, useState } from 'react';
import { useLocation, useNavigate, useNavigationType } from 'react-router';
import { newId } from '~/app/base/records/dataHelpers';
import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import { conversationChanges } from '~/chat/engine/filing/conversationChanges';
import { appStore } from '~/chat/engine/store/store';
import { isChatPrepared, prepareChat } from '~/chat/session/preparedChat';

/**
 * What was talked about at places of the history, and by whom; where nothing had been asked, what the address names, or
 * "" for the start page.
 */
const leftAt = new Map<string, { contextId: string; owner: string }>();

function noteConversation(place: string, named: string, owner: string): void {
  prepareChat('');
  const { contextId, qaList } = appStore.getState().a2a;
  // Somebody else may have signed in since, who is why the page closes.
  if (isPresentIdentity(owner)) leftAt.set(place, { contextId: qaList.length ? contextId : named, owner });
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
  const named = new URLSearchParams(search).get('contextId') ?? '';
  const leftHere = () => (isOwnPage && isBack ? conversationLeftAt(key) : undefined);
  // A page that has just been made is a start page by itself.
  const [awaited, setAwaited] = useState(() => leftHere() || undefined);
  const [shownKey, setShownKey] = useState(key);
  if (key !== shownKey) {
    // The page stays where a notice leads from one conversation to another, and on the way back.
    setShownKey(key);
    setAwaited(leftHere());
  }

  useEffect(() => {
    if (awaited === undefined) return;
    const query = new URLSearchParams(search);
    if (awaited) query.set('contextId', awaited);
    else query.set('newChat', newId());
    void navigate({ pathname, search: String(query) }, { replace: true });
  }, [awaited, navigate, pathname, search]);

  // Before other effects end: one of them empties the store.
  useLayoutEffect(() => {
    const owner = getAccountScope().identity;
    return isOwnPage ? () => noteConversation(key, named, owner) : undefined;
  }, [isOwnPage, key, named]);
  return awaited !== undefined;
}
