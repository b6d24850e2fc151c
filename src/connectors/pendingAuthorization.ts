import { recordOf } from '~/app/base/records/read';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import { isPresentIdentity } from '~/app/net/accountScope';
import { userKey } from '~/app/net/userKey';
import type { ConnectorAuthState } from './runConnectorAuthorization';

const KEY = 'orvex.connector.pending';
/** Until when somebody may come back from a provider; on the device, since he comes back to another page. */
const BEGUN = userKey('orvex-connector-begun');

export const noteAuthorization = (validForMs: number): void =>
  writeStoredJson(BEGUN, Date.now() + validForMs);

/** Anybody can write a link that hands in an account of his own. */
export const isAuthorizationBegun = (): boolean => Number(readStoredJson(BEGUN, 0)) > Date.now();

/** The phone may drop the page while its user is away to agree. */
export function savePendingAuthorization(state: ConnectorAuthState, owner: string): void {
  try {
    sessionStorage.setItem(KEY, JSON.stringify({ ...state, owner }));
  } catch {
    // Without it he begins again.
  }
}

export function clearPendingAuthorization(): void {
  writeStoredJson(BEGUN, 0);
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
