/*
 * Supplies the indices that can be chosen, grouped by category, and looks up the chosen ones. The
 * catalog starts from stored lists or built-in defaults, so there is something to show before any
 * reply. An effect then asks for one list per queried category, and each usable reply replaces
 * that category in storage and in state. A change of query language asks for all of them again,
 * while the old lists stay visible.
 */
import { useEffect, useMemo, useState } from 'react';
import { listOf, recordOf, textOf } from '~/app/base/records/read';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import { useLatest } from '~/app/net/useLatest';
import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { localizeQuery } from '~/market/data/client/queryLanguageOption';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { useQueryLanguageKey } from '~/market/data/client/useQueryLanguageKey';
import { queryRows } from '~/market/data/lists/queryRows';
import { cellValueText, readColumn } from '~/market/data/quotes/quoteCells';
import {
  buildIndexCatalog,
  type CoreIndexOption,
  defaultIndexCatalog,
  type IndexCatalog,
} from './defaultIndexCatalog';

/** The market-data service keeps these lists. */
const indexOptionQueries = [
  { key: 'a', sector: 'a399010103000000' },
  { key: 'hk', sector: '1000040976000000' },
  { key: 'us', sector: '1000044466000000' },
] as const;

const MOST_OPTIONS = 31;

const storageKey = (category: string) => `orvex-assets-market-index-options-${category}-v1`;

/** Null for a row that lacks its code or its name. */
export function indexOptionFromRow(row: QuoteRow): CoreIndexOption | null {
  // Upper case matters because selected codes are later matched against these by exact text.
  const zoltCode = cellValueText(readColumn(row, 'ZOLTCODE')).toUpperCase();
  const zoltName = cellValueText(readColumn(row, 'NAME'));
  return zoltCode && zoltName ? { zoltCode, zoltName } : null;
}

function storedOptions(category: string): CoreIndexOption[] {
  // Entries lacking either text are dropped one by one, so a damaged entry doesn't cost the rest
  // of the list.
  return listOf(readStoredJson(storageKey(category), [])).flatMap((entry) => {
    const { zoltCode, zoltName } = recordOf(entry);
    return textOf(zoltCode) && textOf(zoltName)
      ? { zoltCode: textOf(zoltCode), zoltName: textOf(zoltName) }
      : [];
  });
}

const loadCatalog = (): IndexCatalog =>
  buildIndexCatalog((key) => {
    // Categories that are never queried skip storage and take their defaults. A queried one does
    // so too when nothing usable is stored.
    const stored = indexOptionQueries.some((query) => query.key === key) ? storedOptions(key) : [];
    return stored.length > 0 ? stored : defaultIndexCatalog[key].items;
  });

/** What can be chosen, by category. Lists that don't arrive stay as they were. */
export function useIndexCatalogOptions(): { categories: IndexCatalog } {
  const [categories, setCategories] = useState(loadCatalog);
  const language = useQueryLanguageKey();
  const latest = useLatest();
  useEffect(() => {
    for (const { key, sector } of indexOptionQueries) {
      // Taken before the query leaves and separately for each key, so a reply for one category
      // doesn't make another's outdated.
      const isLatest = latest(key);
      const statement = `QVSELECT ROW 1 TO ${MOST_OPTIONS} ZOLTCODE, NAME ZSECTORS(${quoteLiteral(sector)}) LATENCY(500 MS)`;
      queryRows(localizeQuery(statement)).then(
        (rows) => {
          // An incomplete row gives null, which becomes an empty array and vanishes in the
          // flattening.
          const items = rows.flatMap((row) => indexOptionFromRow(row) ?? []);
          // An outdated reply must not overwrite a newer one, and an empty one must not wipe a
          // list that works.
          if (!isLatest() || items.length === 0) return;
          writeStoredJson(storageKey(key), items);
          // Replies arrive in no fixed order, so each builds on the state before it and replaces
          // only its own category.
          setCategories((before) => ({ ...before, [key]: { key, items } }));
        },
        () => undefined,
      );
    }
  }, [language, latest]);
  return { categories };
}

/** The options behind these codes, in their order; a code that no category lists has none. */
export function useSelectedIndexItems(categories: IndexCatalog, codes: readonly string[]): CoreIndexOption[] {
  return useMemo(() => {
    const all = Object.values(categories).flatMap(({ items }) => items);
    // If two categories list the same code, the later one's option wins, since a Map keeps the
    // last value set.
    const byCode = new Map(all.map((option) => [option.zoltCode, option]));
    return codes.flatMap((code) => byCode.get(code) ?? []);
  }, [categories, codes]);
}
