import { recordOf } from '~/app/base/records/read';
import { isPresentIdentity } from '~/app/net/accountScope';
import type { ConnectorAuthState } from './runConnectorAuthorization';

const KEY = 'orvex.connector.pending';

/** The phone may drop the page while its user is away to agree. */
export function savePendingAuthorization(state: ConnectorAuthState, owner: string): void {
  try {
    sessionStorage.setItem(KEY, JSON.stringify({ ...state, owner }));
  } catch {
    // Without it he begins again.
  }
}

export function clearPendingAuthorization(): void {
  try {
    sessionStorage.removeItem(KEY);
  } catch {
    // There is none.
  }
}

const isPhase = (phase: unknown) => ['registration', 'authorize', 'connected'].includes(String(phase));

/** What the present user has begun and can still end. */
export function readPendingAuthorization(): ConnectorAuthState | undefined {
  try {
    const { owner, ...state } = recordOf(JSON.parse(sessionStorage.getItem(KEY) ?? 'null'));
    const isWhole = typeof state.connectorCode === 'string' && isPhase(state.phase);
    const isOwn = isPresentIdentity(owner);
    return isWhole && isOwn && Number(state.deadline) > Date.now()
      ? (state as unknown as ConnectorAuthState)
      : undefined;
  } catch {
    return undefined;
  }
}
