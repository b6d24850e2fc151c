import { useMemo } from 'react';
import { keepEqual } from '~/app/base/records/keepEqual';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { localizeQuery } from '../client/queryLanguageOption';
import { useLiveRows, type LiveRows, type OpenFeed } from '../quotes/useLiveRows';
import { subscribeQueryRows } from './subscribeQueryRows';

/** Follows a statement; "" asks for nothing. A row that shows the same as before stays the same object. */
export function useLiveList<Row>(
  statement: string,
  build: (rows: QuoteRow[]) => Row[],
  failure: string,
): LiveRows<Row> {
  const open = useMemo<OpenFeed<Row> | null>(() => {
    if (!statement) return null;
    return ({ onRows, onError }) => {
      let latest: Row[] = [];
      return subscribeQueryRows(localizeQuery(statement), {
        onUpdate(rows) {
          latest = keepEqual(latest, build(rows));
          onRows(latest);
        },
        onError,
      });
    };
  }, [statement, build]);
  return useLiveRows(open, { text: failure, keepsRows: false });
}
