import { useRef } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { getAccountScope } from '~/app/net/accountScope';
import { useAccountScopeGuard } from '~/app/net/useAccountScope';

const CHAT = /^\/zoltGPT(\/|$)/i;

/** The address of the chat may name a conversation, and a page over it what that spoke of: neither is the next user's. */
export function CleanAddress() {
  const { pathname, search, state } = useLocation();
  const navigate = useNavigate();
  const user = useRef<string>(undefined);
  user.current ??= getAccountScope().identity;
  useAccountScopeGuard(() => {
    const former = user.current;
    user.current = getAccountScope().identity;
    // Hosts may tell who the user is only a while after the start.
    if (former === user.current || former === 'anonymous') return;
    if (CHAT.test(pathname)) {
      if (search) void navigate(pathname, { replace: true });
    } else if (state?.nerChatBackgroundKey) void navigate('/zoltGPT/true', { replace: true });
  });
  return null;
}
