import { PRODUCT_ORIGIN } from '~/app/base/settings';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { A2AClient, type A2AClientOptions } from './A2AClient';
import { a2aEndpoint } from '../protocol/builtInAgent';

/** The session is shown to the page's own services only: the address of an agent may come from outside. */
function sessionHeaders(url: string): Record<string, string> {
  const { origin } = new URL(url, window.location.href);
  if (![window.location.origin, PRODUCT_ORIGIN].includes(origin)) return {};
  const sessionId = resolveSessionId();
  return { 'zolt.sessionid': sessionId, zoltsessionid: sessionId, agentsessionid: sessionId };
}

interface AgentClientOptions {
  url?: string;
  businessCode?: A2AClientOptions['businessCode'];
}

/** The one way to build a client. */
export const createAgentClient = ({ url = a2aEndpoint, businessCode }: AgentClientOptions = {}): A2AClient =>
  new A2AClient({ url, businessCode, getHeaders: () => sessionHeaders(url) });
