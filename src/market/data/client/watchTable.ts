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

/** Keeps a statement live under a watchdog and resolves with its end. */
export async function watchTable(
  statement: string,
  options: DataRequestOptions,
  { onUpdate, onError, onNoData }: RowHandlers,
): Promise<() => void> {
  const watchdog = createSubscriptionWatchdog({
    async connect() {
      // Costs nothing while connected; a renewal after a refused key gets a new one here.
      await ensureDataSession();
      return subscribeTable(statement, options, {
        onTable(result) {
          const rows = rowsOf(result);
          if (rows.length > 0) watchdog.notifyData();
          onUpdate(rows);
        },
        onError,
      });
    },
    onNoData,
  });
  await watchdog.start();
  return watchdog.destroy;
}
