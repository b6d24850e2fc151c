import {
  adjustSectorElements,
  invalidateSectorElements,
  parseSectorReply,
  sortSectorElements,
} from './customSectors';

interface WatchlistChange {
  sectorId: string;
  add?: readonly string[];
  remove?: readonly string[];
  /** From which screen. */
  source?: string;
}

/** What the service says against a change, else the words for its failure. */
function checkWatchlistReply(reply: unknown, failure: string): void {
  const { success, message } = parseSectorReply(reply);
  if (!success) throw new Error(message || failure);
}

/** Adds and removes securities. Fails with the words that the reader sees. */
export async function changeWatchlist(
  { sectorId, add = [], remove = [], source = 'assets-watchlist' }: WatchlistChange,
  failure: string,
): Promise<void> {
  const reply = await adjustSectorElements({
    sectorId,
    addList: [...add],
    removeList: [...remove],
    addTop: false,
    source,
  });
  checkWatchlistReply(reply, failure);
  invalidateSectorElements(sectorId);
}

/** Gives the list a new order, which has to name each of its codes. */
export async function orderWatchlist(
  sectorId: string,
  codes: readonly string[],
  failure: string,
): Promise<void> {
  checkWatchlistReply(await sortSectorElements({ sectorId, sort: [...codes] }), failure);
  invalidateSectorElements(sectorId);
}
