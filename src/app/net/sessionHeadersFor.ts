import { isOwnAddress } from './safeFileUrls';
import { sessionHeaders } from './sessionHeaders';

/**
 * The session headers of a request to an address that an answer, a source or a file names: none unless it is our own.
 * Other people's text must not be able to have the session sent to their host.
 */
export const sessionHeadersFor = (url: string): Record<string, string> =>
  isOwnAddress(url) ? sessionHeaders() : {};
