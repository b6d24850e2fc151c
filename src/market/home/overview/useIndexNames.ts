/*
 * Looks up index names by code and remembers them between visits. Stored names are there on the
 * first render; a query for the wanted codes then adds to them or replaces them. The result may
 * hold names of codes no longer asked for, and a code not yet known has no entry.
 */
import { useEffect, useState } from 'react';
import { recordOf, textOf } from '~/app/base/records/read';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import { useLatest } from '~/app/net/useLatest';
import { localizeQuery } from '~/market/data/client/queryLanguageOption';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { useQueryLanguageKey } from '~/market/data/client/useQueryLanguageKey';
import { queryRows } from '~/market/data/lists/queryRows';
import { normalizeCodes } from '~/market/data/quotes/quoteCells';
import { indexOptionFromRow } from './useIndexCatalogOptions';

const STORAGE_KEY = 'orvex-assets-market-index-names-v1';

const loadNames = (): Record<string, string> =>
  Object.fromEntries(
    Object.entries(recordOf(readStoredJson(STORAGE_KEY, {}))).map(([code, name]) => [code, textOf(name)]),
  );

/** Names of indices by their codes, kept so that a card has its name before its first quote. */
export function useIndexNames(codes: readonly string[]): Record<string, string> {
  const [names, setNames] = useState(loadNames);
  const language = useQueryLanguageKey();
  const latest = useLatest();
  // Joined into one string so that the effect compares contents: a new array with the same codes
  // in the same order asks nothing again.
  const key = normalizeCodes(codes).join(',');
  useEffect(() => {
    if (!key) return;
    const isLatest = latest();
    const asked = key.split(',');
    const list = asked.map((code) => quoteLiteral(code, '"')).join(',');
    // One row per code is enough, so the upper bound is the number of codes asked for.
    const statement = `QVSELECT ROW 1 TO ${asked.length} ZOLTCODE, NAME ZCODES (${list}) LATENCY(500 MS)`;
    queryRows(localizeQuery(statement)).then(
      (rows) => {
        const found = rows.flatMap((row) => indexOptionFromRow(row) ?? []);
        if (!isLatest() || found.length === 0) return;
        const fresh = Object.fromEntries(found.map(({ zoltCode, zoltName }) => [zoltCode, zoltName]));
        // Storage is read again here rather than taken from state, so names written since this
        // hook started, by another user of it for instance, are kept.
        writeStoredJson(STORAGE_KEY, { ...loadNames(), ...fresh });
        setNames((before) => ({ ...before, ...fresh }));
      },
      () => undefined,
    );
  }, [key, language, latest]);
  return names;
}
