import { resolveSessionId } from './resolveSessionId';
import { isOwnAddress } from './safeFileUrls';

/**
 * The session headers of a request to an address that an answer, a source or a file names: none unless it is our own.
 * Other people's text must not be able to have the session sent to their host.
 */
export function sessionHeadersFor(url: string): Record<string, string> {
  if (!isOwnAddress(url)) return {};
  const sessionId = resolveSessionId();
  return { 'zolt.sessionid': sessionId, zoltsessionid: sessionId };
}
