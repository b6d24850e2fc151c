/** What the callback page posts to the page that opened it. */
export const CALLBACK_MESSAGE = 'orvex-connector-oauth';
export const CALLBACK_PATH = '/tools-market/oauth-callback';

const HANDED_ON = ['token', 'code', 'state', 'scope', 'connectorCode'];

/** What the user came back with, as the query that completes the authorization. Providers write it before or behind the "#". */
export function parseOAuthCallback({ search, hash }: Pick<Location, 'search' | 'hash'>): string {
  const before = new URLSearchParams(search);
  const isBefore = ['state', 'token', 'error'].some((name) => before.has(name));
  const found = isBefore ? before : new URLSearchParams(hash.split('?')[1]);
  if (found.has('error')) throw new Error('Authorization declined');
  if (!found.get('token') && !(found.get('code') && found.get('state')))
    throw new Error('Invalid authorization callback');
  const query = new URLSearchParams();
  for (const name of HANDED_ON) {
    const value = found.get(name);
    if (value !== null) query.set(name, value);
  }
  return `?${query}`;
}
