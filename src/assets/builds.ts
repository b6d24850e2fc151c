// Stamps of the folders below assets/ that pages and caches know these programs by. A changed program gets a new
// stamp here; the folders, the file cache and the page's library all follow.
export const DRUMO_BUILD = '20260813143059';
export const HQFORMAT_BUILD = '20260813143107';
export const CLIENT_BUILD = '20260813143111';
