import type { DataRequestOptions, QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { createSubscriptionWatchdog } from './createSubscriptionWatchdog';
import { ensureDataSession } from './OrvexSession';
import { rowsOf } from './queryTable';
import { subscribeTable } from './subscribeTable';

export interface RowHandlers {
  onUpdate: (rows: QuoteRow[]) => void;
  onError?: (error: Error) => void;
  onNoData?: () => void;
}

/** One subscription and all who follow it. */
interface SharedTable {
  followers: Set<RowHandlers>;
  /** Null until the first push. */
  latest: QuoteRow[] | null;
  started: Promise<void>;
  end: () => void;
}

const tables = new Map<string, SharedTable>();

function openTable(key: string, statement: string, options: DataRequestOptions): SharedTable {
  const followers = new Set<RowHandlers>();
  const tell = (say: (follower: RowHandlers) => void) => Array.from(followers).forEach(say);
  const watchdog = createSubscriptionWatchdog({
    async connect() {
      // Costs nothing while connected; a renewal after a refused key gets a new one here.
      await ensureDataSession();
      return subscribeTable(statement, options, {
        onTable(result) {
          const rows = rowsOf(result);
          watchdog.notifyAnswer();
          if (rows.length > 0) watchdog.notifyData();
          table.latest = rows;
          tell(({ onUpdate }) => onUpdate(rows));
        },
        onError(error) {
          watchdog.notifyAnswer();
          tell(({ onError }) => onError?.(error));
        },
      });
    },
    onNoData: () => tell(({ onNoData }) => onNoData?.()),
  });
  const end = () => {
    if (tables.get(key) === table) tables.delete(key);
    watchdog.destroy();
  };
  const table: SharedTable = { followers, latest: null, started: watchdog.start(), end };
  tables.set(key, table);
  return table;
}

/**
 * Keeps a statement live under a watchdog and resolves with its end. Several screens that follow the same statement
 * share one subscription: who joins gets the latest rows at once, the last to leave ends it.
 */
export async function watchTable(
  statement: string,
  options: DataRequestOptions,
  handlers: RowHandlers,
): Promise<() => void> {
  const key = JSON.stringify([statement, options]);
  const table = tables.get(key) ?? openTable(key, statement, options);
  // The same handlers may follow twice.
  const follower = { ...handlers };
  const leave = () => {
    if (table.followers.delete(follower) && table.followers.size === 0) table.end();
  };
  if (table.latest) follower.onUpdate(table.latest);
  table.followers.add(follower);
  try {
    await table.started;
  } catch (error) {
    leave();
    throw error;
  }
  return leave;
}
