/*
 * Keeps the reader's choice of core indices in React state and in browser storage. The first
 * render reads the stored list, cleans it and falls back to four defaults; each update is cut to
 * the limit, shown and written back. Callers pass the whole new list, not a single code.
 */
import { useCallback, useState } from 'react';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import { normalizeCodes } from '~/market/data/quotes/quoteCells';
import { MOST_INDICES } from './toggleIndexSelection';

const STORAGE_KEY = 'orvex-assets-market-index-selection-v1';

const defaultCoreIndexCodes = ['881001.QZ', '000001.SH', '399001.SZ', '000300.SH'];

export function loadCoreIndexSelection(): string[] {
  const stored = readStoredJson(STORAGE_KEY, null);
  // Stored data may have any shape: a non-array counts as empty, and entries such as the number 7
  // are dropped before normalizing.
  const texts = Array.isArray(stored) ? stored.filter((code) => typeof code === 'string') : [];
  const codes = normalizeCodes(texts);
  // An emptied choice therefore comes back as the defaults on the next load. They are copied so
  // that no caller can alter the shared array.
  return codes.length > 0 ? codes.slice(0, MOST_INDICES) : [...defaultCoreIndexCodes];
}

/** The indices that the reader wants to see first, in the order in which he chose them. */
export function useCoreIndexSelection() {
  const [selectedCodes, setSelectedCodes] = useState(loadCoreIndexSelection);
  const updateSelection = useCallback((codes: string[]) => {
    const next = codes.slice(0, MOST_INDICES);
    setSelectedCodes(next);
    writeStoredJson(STORAGE_KEY, next);
  }, []);
  return { selectedCodes, updateSelection, maxCount: MOST_INDICES };
}
