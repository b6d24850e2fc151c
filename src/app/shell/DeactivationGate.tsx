import { type ReactNode, useCallback, useEffect, useState } from 'react';
import { writeChatLog } from '~/app/host/tracking/writeChatLog';
import { watchAccount } from '~/app/net/accountScope';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';
import { useOwnerKey } from '~/app/net/useOwnerKey';
import {
  currentDeactivationScope,
  type DeactivationScope,
  fetchDeactivationStatusShared,
  isDeactivationScopeCurrent,
  readDeactivationStatus,
} from '~/app/net/userDeactivation';
import { lazyComponent } from '~/ui/lazyComponent';
import { Spinner } from '~/ui/Spinner';
import './RouteLoading.css';

const DeactivationBlockedPage = lazyComponent(() =>
  import('./DeactivationBlockedPage').then((m) => m.DeactivationBlockedPage),
);

const PROFILE_EVENT = 'orvex-user-profile-updated';

/** Who is signed in: the same object as long as it is the same user. */
function useUserScope(): [scope: DeactivationScope, check: () => void] {
  const [scope, setScope] = useState(currentDeactivationScope);
  const check = useCallback(
    () => setScope((known) => (isDeactivationScopeCurrent(known) ? known : currentDeactivationScope())),
    [],
  );
  useEffect(() => {
    const unwatch = watchAccount(check);
    window.addEventListener(PROFILE_EVENT, check);
    return () => {
      unwatch();
      window.removeEventListener(PROFILE_EVENT, check);
    };
  }, [check]);
  return [scope, check];
}

const keyOf = ({ identity, generation }: DeactivationScope) => `${generation}:${identity}`;

/** Who was let in: coming back to the chat shows it at once. */
let allowedUser = '';

function firstStatus(scope: DeactivationScope): 'blocked' | 'allowed' | 'checking' {
  if (readDeactivationStatus({ scope })?.isDeactivated) return 'blocked';
  return allowedUser === keyOf(scope) ? 'allowed' : 'checking';
}

function logFailure(error: unknown): undefined {
  const { name, message } = Object(error) as Partial<Error>;
  writeChatLog({
    url: '/api/v1/user/deactivation/status',
    status: `error:${name || message || 'unknown'}`,
  });
  console.error('get user deactivation status failed', error);
}

/** Whether the user may not use the assistant. Without an answer the last known one decides. */
async function askWhetherDeactivated(scope: DeactivationScope): Promise<boolean> {
  const answer = await fetchDeactivationStatusShared(scope).catch(logFailure);
  // The stored record holds the answer, or that the account was cancelled on this device since.
  return (readDeactivationStatus({ scope }) ?? answer)?.isDeactivated === true;
}

interface UserGateProps {
  scope: DeactivationScope;
  onUserChange: () => void;
  preload: () => Promise<void>;
  children: ReactNode;
}

/** For one user; another one gets a gate of their own. */
function UserGate({ scope, onUserChange, preload, children }: UserGateProps) {
  const [status, setStatus] = useState(() => firstStatus(scope));
  // Most users get in: their screen loads while the service answers.
  const [loaded] = useState(preload);

  useEffect(() => {
    let isGone = false;
    const ask = async () => {
      const isDeactivated = await askWhetherDeactivated(scope);
      // Shown earlier, it would leave a placeholder, which React doesn't take away for 300 ms.
      if (!isDeactivated) await loaded;
      if (isGone) return;
      if (!isDeactivationScopeCurrent(scope)) {
        onUserChange();
        return;
      }
      if (!isDeactivated) allowedUser = keyOf(scope);
      setStatus(isDeactivated ? 'blocked' : 'allowed');
    };
    const listener = () => void ask();
    listener();
    // An expired session got no answer; there is one for the next.
    window.addEventListener(SESSION_REFRESHED_EVENT, listener);
    return () => {
      isGone = true;
      window.removeEventListener(SESSION_REFRESHED_EVENT, listener);
    };
  }, [scope, onUserChange, loaded]);

  if (status === 'allowed') return children;
  if (status === 'blocked') return <DeactivationBlockedPage />;
  return (
    <div className="user-deactivation-loading">
      <Spinner />
    </div>
  );
}

/** Keeps users who have cancelled their account out of the chat, also on a device that still holds their session. */
export function DeactivationGate({ preload, children }: Pick<UserGateProps, 'preload' | 'children'>) {
  const [scope, checkUser] = useUserScope();
  return (
    <UserGate
      key={`${scope.generation}:${useOwnerKey()}`}
      scope={scope}
      onUserChange={checkUser}
      preload={preload}
    >
      {children}
    </UserGate>
  );
}
