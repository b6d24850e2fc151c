import { loadTwoDayMinutes } from '~/market/data/trend/loadTwoDayMinutes';
import { buildTwoDayLine, type TwoDayLine } from './buildTwoDayLine';

interface Entry {
  /** Undefined until it is known; null when there is none. */
  line?: TwoDayLine | null;
  request?: AbortController;
  followers: Set<() => void>;
  /** Until when it tells enough of today. */
  until?: number;
}

/** A row that only flies past asks for nothing. */
const REST_MS = 120;
const FRESH_MS = 5 * 60_000;

/** Keeps the two-day lines of a list while its rows come and go: each is asked for when its row is first seen. */
export function trendLines() {
  const entries = new Map<string, Entry>();

  async function load(code: string, entry: Entry) {
    if (entry.request || Date.now() < (entry.until ?? 0)) return;
    entry.request = new AbortController();
    try {
      const { points, slots } = await loadTwoDayMinutes(code, entry.request.signal);
      entry.line = buildTwoDayLine(points, slots);
      entry.until = Date.now() + FRESH_MS;
      for (const tell of entry.followers) tell();
    } catch {
      // Asked again when the row is seen the next time.
    } finally {
      entry.request = undefined;
    }
  }

  return {
    /** Asks again for the old ones in sight, which stay until their successors are there. */
    refresh() {
      for (const [code, entry] of entries) if (entry.followers.size) void load(code, entry);
    },
    lineOf: (code: string) => entries.get(code)?.line,
    /** Calls back once the line is known. Returns its undo. */
    follow(code: string, tell: () => void): () => void {
      const entry = entries.get(code) ?? { followers: new Set() };
      entries.set(code, entry);
      entry.followers.add(tell);
      const timer = setTimeout(() => void load(code, entry), REST_MS);
      return () => {
        clearTimeout(timer);
        entry.followers.delete(tell);
        // Takes it back only as long as it waits for its turn.
        if (!entry.followers.size) entry.request?.abort();
      };
    },
  };
}

export type TrendLines = ReturnType<typeof trendLines>;
