import { resolveSessionId } from './resolveSessionId';

export type RequestHeaders = Record<string, string>;

let readAgentId = (): string => '';

/** The store knows the agent, and the request layer doesn't know the store. */
export function setAgentIdSource(getter: () => string): void {
  readAgentId = getter;
}

export const currentAgentId = (): string => readAgentId();

interface HeaderParts {
  headers?: RequestHeaders;
  /** What a request function adds; stands over the caller's. */
  extra?: RequestHeaders;
  userToken?: string;
}

/** Built anew for each attempt, so that a repeated request carries the renewed session. */
export function buildRequestHeaders({ headers, extra, userToken = '' }: HeaderParts = {}): RequestHeaders {
  const sessionId = resolveSessionId();
  return {
    'Content-Type': 'application/json',
    ...headers,
    ...extra,
    'zolt.sessionid': sessionId,
    zoltsessionid: sessionId,
    agentsessionid: sessionId,
    userToken,
  };
}
