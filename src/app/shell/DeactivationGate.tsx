import { type ReactNode, useEffect, useReducer, useState, useSyncExternalStore } from 'react';
import { writeChatLog } from '~/app/host/writeChatLog';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';
import {
  currentDeactivationScope,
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

/** After these another user may be signed in. */
const USER_EVENTS = ['storage', 'focus', 'orvex-user-profile-updated', SESSION_REFRESHED_EVENT];

function subscribeUserEvents(listener: () => void): () => void {
  for (const name of USER_EVENTS) window.addEventListener(name, listener);
  document.addEventListener('visibilitychange', listener);
  return () => {
    for (const name of USER_EVENTS) window.removeEventListener(name, listener);
    document.removeEventListener('visibilitychange', listener);
  };
}

function currentScopeKey(): string {
  const { identity, generation } = currentDeactivationScope();
  return `${generation}:${identity}`;
}

/** Who was let in: coming back to the chat shows it at once. */
let allowedUser = '';

function firstStatus(): 'blocked' | 'allowed' | 'checking' {
  if (readDeactivationStatus()?.isDeactivated) return 'blocked';
  return allowedUser === currentScopeKey() ? 'allowed' : 'checking';
}

function logFailure(error: unknown): undefined {
  const { name, message } = Object(error) as Partial<Error>;
  writeChatLog({
    url: '/api/v1/user/deactivation/status',
    status: `error:${name || message || 'unknown'}`,
  });
  console.error('get user deactivation status failed', error);
}

/** Whether the signed-in user may use the assistant. Without an answer the last known one decides. */
async function askWhetherDeactivated(): Promise<boolean> {
  const answer = await fetchDeactivationStatusShared().catch(logFailure);
  // The stored record holds the answer, or that the account was cancelled on this device since.
  return (readDeactivationStatus() ?? answer)?.isDeactivated === true;
}

/** For one user; another one gets a gate of their own. */
function UserGate({ onUserChange, children }: { onUserChange: () => void; children: ReactNode }) {
  const [status, setStatus] = useState(firstStatus);

  useEffect(() => {
    const scope = currentDeactivationScope();
    let isGone = false;
    void askWhetherDeactivated().then((isDeactivated) => {
      if (isGone) return;
      if (!isDeactivationScopeCurrent(scope)) {
        onUserChange();
        return;
      }
      if (!isDeactivated) allowedUser = currentScopeKey();
      setStatus(isDeactivated ? 'blocked' : 'allowed');
    });
    return () => {
      isGone = true;
    };
  }, [onUserChange]);

  if (status === 'allowed') return children;
  if (status === 'blocked') return <DeactivationBlockedPage />;
  return (
    <div className="user-deactivation-loading">
      <Spinner />
    </div>
  );
}

/** Keeps users who have cancelled their account out of the chat, also on a device that still holds their session. */
export function DeactivationGate({ preload, children }: { preload: () => void; children: ReactNode }) {
  const [, checkUser] = useReducer((count: number) => count + 1, 0);
  const user = useSyncExternalStore(subscribeUserEvents, currentScopeKey);
  // Most users get in: their screen loads while the service answers.
  useEffect(preload, [preload]);
  return (
    <UserGate key={user} onUserChange={checkUser}>
      {children}
    </UserGate>
  );
}
