import { useEffect, useEffectEvent, useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { type AccountChange, getAccountScope, watchAccount } from '~/app/net/accountScope';

const CHAT = /^\/zoltGPT(\/|$)/i;

/** The address of the chat may name a conversation, and a page over it what that spoke of: neither is the next user's. */
export function CleanAddress() {
  const { pathname, search, state } = useLocation();
  const navigate = useNavigate();
  const user = useRef<string>(undefined);
  user.current ??= getAccountScope().identity;
  const follow = useEffectEvent((change: AccountChange) => {
    const former = user.current;
    user.current = getAccountScope().identity;
    // Whoever comes where nobody was may have followed the address.
    if (change !== 'user' || former === user.current || former === 'anonymous') return;
    if (CHAT.test(pathname)) {
      if (search) void navigate(pathname, { replace: true });
    } else if (state?.nerChatBackgroundKey) void navigate('/zoltGPT/true', { replace: true });
  });
  useEffect(() => watchAccount((change) => follow(change)), []);
  return null;
}
