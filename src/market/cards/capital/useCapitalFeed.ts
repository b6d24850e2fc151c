import { useMemo } from 'react';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { watchTable } from '~/market/data/client/watchTable';
import { type OpenFeed, useLiveRows } from '~/market/data/quotes/useLiveRows';

type RealtimeStatus =
  /** Nothing is asked for. */
  | 'idle'
  | 'connecting'
  /** There is data, kept up to date as far as the connection allows. */
  | 'ready'
  /** There is none to be had. */
  | 'fallback';

/** Makes of a push what the section shows; `held` is what it showed before. */
export type ReadPush<Row> = (rows: QuoteRow[], held: Row[]) => Row[];

/**
 * Follows a statement about a security's money, "" for none. `prepare` fetches what reading takes, while the first push
 * is on its way; keep the same function. Figures are the same in every language, so none is asked for.
 */
export function useCapitalFeed<Row>(
  statement: string,
  prepare: () => Promise<ReadPush<Row>>,
): { status: RealtimeStatus; rows: Row[] } {
  const open = useMemo<OpenFeed<Row> | null>(() => {
    if (!statement) return null;
    return ({ onRows, onError }) => {
      let held: Row[] = [];
      let isAnswered = false;
      const prepared = prepare();
      return watchTable(
        statement,
        {},
        {
          onUpdate(rows) {
            isAnswered = true;
            void prepared.then((read) => {
              held = read(rows, held);
              onRows(held);
            });
          },
          onError,
          onNoData() {
            if (!isAnswered) onError(new Error('No answer'));
          },
        },
      );
    };
  }, [statement, prepare]);
  const { status, rows } = useLiveRows(open, { text: 'Capital feed failed', keepsRows: true });
  if (rows.length > 0 || status === 'live') return { status: 'ready', rows };
  return { status: status === 'disabled' ? 'fallback' : status, rows };
}
