const SESSION = 'zolt.sessionid';

/** The page's own address, for whoever it is sent on to: the reader's session may stand in it. */
export function addressToShare(): string {
  const url = new URL(window.location.href);
  if (url.searchParams.has(SESSION)) url.searchParams.delete(SESSION);
  return url.href;
}
