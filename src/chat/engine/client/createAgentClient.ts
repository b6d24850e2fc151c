import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { getAccountScope, isPresentIdentity } from '~/app/net/accountScope';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { assertKnownAccount } from '~/app/net/runAccountScopedRequest';
import { refreshSessionOnce } from '~/app/net/sessionRecovery';
import { A2AClient, type A2AClientOptions } from './A2AClient';
import { a2aEndpoint } from '../protocol/builtInAgent';

/** The session is shown to the page's own services only: the address of an agent may come from outside. */
const isOwnService = (url: string): boolean =>
  [window.location.origin, PRODUCT_ORIGIN].includes(new URL(url, window.location.href).origin);

function sessionHeaders(url: string): Record<string, string> {
  if (!isOwnService(url)) return {};
  assertKnownAccount();
  const sessionId = resolveSessionId();
  return { 'zolt.sessionid': sessionId, zoltsessionid: sessionId, agentsessionid: sessionId };
}

/** True when the request may go out again, which it never does as somebody else. */
async function renewSession(url: string, error: unknown): Promise<boolean> {
  if (!isOwnService(url)) return false;
  const { identity } = getAccountScope();
  return (await refreshSessionOnce({ source: url, error })) && isPresentIdentity(identity);
}

interface AgentClientOptions {
  url?: string;
  businessCode?: A2AClientOptions['businessCode'];
}

/** The one way to build a client. */
export const createAgentClient = ({ url = a2aEndpoint, businessCode }: AgentClientOptions = {}): A2AClient =>
  new A2AClient({
    url,
    businessCode,
    getHeaders: () => sessionHeaders(url),
    recoverSession: (failure) => renewSession(url, failure),
  });
