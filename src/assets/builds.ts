// Stamps of the folders below assets/ that pages and caches know these programs by. A changed program gets a new
// stamp here; the folders, the file cache and the page's library all follow.
export const DRUMO_BUILD = '20260813143059';
export const HQFORMAT_BUILD = '20260813143107';
export const CLIENT_BUILD = '20260813143111';

// The later workers: the same source with `IS_LATER_BUILD` set. They are shipped for whoever starts them by hand.
export const LATER_DRUMO_BUILD = '20260903163051';
export const LATER_HQFORMAT_BUILD = '20260903163056';

declare global {
  /** Set by the bundler, which leaves out the branches of the other build. */
  var IS_LATER_BUILD: boolean | undefined;
}
