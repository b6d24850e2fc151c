interface AssetsWatchlistProps {
  active?: boolean;
}

/** The reader's own list of securities. */
export function AssetsWatchlist(_props: AssetsWatchlistProps) {
  return null;
}
