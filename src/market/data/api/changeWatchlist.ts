import { withTimeLimit } from '~/app/net/withTimeLimit';
import {
  adjustSectorElements,
  getSectorElements,
  invalidateSectorElements,
  parseSectorReply,
  sortSectorElements,
} from './customSectors';
import { watchlistCodes } from './normalizeWatchlistItems';
import { todayYmd } from './portfolioRequests';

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

/**
 * Gives the list a new order. The service wants each of its codes, and what a screen has of them may be old: those that
 * came elsewhere since stand at the end.
 */
export async function orderWatchlist(
  sectorId: string,
  codes: readonly string[],
  failure: string,
): Promise<void> {
  const list = withTimeLimit((signal) => getSectorElements({ sectorId, date: todayYmd() }, signal));
  const present = await list.then(watchlistCodes, (): string[] => []);
  const known = codes.filter((code) => present.includes(code));
  if (!known.length) throw new Error(failure);
  const sort = [...known, ...present.filter((code) => !codes.includes(code))];
  checkWatchlistReply(await sortSectorElements({ sectorId, sort }), failure);
  invalidateSectorElements(sectorId);
}
