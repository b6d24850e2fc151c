import { isRecord } from '~/app/base/records/read';
import { firstPresent } from './aliases';
import { extractList } from './extractList';

/** One security of a watchlist. */
export interface WatchlistElement {
  /** In capitals. */
  code: string;
  name: string;
}

const trimmed = (value: unknown) => (typeof value === 'string' ? value.trim() : '');

const entriesIn = (reply: unknown): WatchlistElement[] =>
  extractList(reply)
    .map((entry) => {
      if (!isRecord(entry)) return { code: trimmed(entry).toUpperCase(), name: trimmed(entry).toUpperCase() };
      const code = firstPresent(entry, 'code', 'zoltCode', 'zoltcode', 'ZOLTCODE', 'symbol', 'f_001');
      const name = firstPresent(entry, 'name', 'secName', 'securityName', 'NAME', 'zoltName', 'f_002');
      return { code: trimmed(code).toUpperCase(), name: trimmed(name) };
    })
    .filter(({ code }) => code);

/** Entries are codes or records; those without code or name are dropped. */
export const normalizeWatchlistItems = (reply: unknown): WatchlistElement[] =>
  entriesIn(reply).filter(({ name }) => name);

/** All that the list holds, also what is dropped for want of a name. */
export const watchlistCodes = (reply: unknown): string[] => entriesIn(reply).map(({ code }) => code);
