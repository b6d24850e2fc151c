/*
 * Lets a component read a slice of the quote from the store in SecurityQuoteContext, and redraws
 * it only when the slice differs by the given comparison.
 */
import { useContext } from 'react';
import { useSyncExternalStoreWithSelector } from 'use-sync-external-store/with-selector';
import type { SecurityQuote } from './SecurityQuote';
import { SecurityQuoteContext } from './SecurityQuoteScope';

function isSameSlice(before: unknown, after: unknown): boolean {
  if (Object.is(before, after)) return true;
  if (typeof before !== 'object' || typeof after !== 'object' || !before || !after) return false;
  // Compares one level deep, values by identity. Selectors may therefore build a new object each
  // time, as long as its fields are unchanged; a nested object built afresh counts as a change.
  const known = new Map(Object.entries(before));
  const fresh = Object.entries(after);
  return (
    known.size === fresh.length && fresh.every(([key, value]) => known.has(key) && known.get(key) === value)
  );
}

export const wholeQuote = (quote: SecurityQuote): SecurityQuote => quote;

/** A part of the page's quote. Its reader is drawn again only when that part has changed. */
export function useSecurityQuote<Slice>(
  selector: (quote: SecurityQuote) => Slice,
  isEqual: (before: Slice, after: Slice) => boolean = isSameSlice,
): Slice {
  const store = useContext(SecurityQuoteContext);
  // Without a scope above it there is no store to subscribe to, so the hook throws.
  if (!store) throw new Error('Stock detail quote consumer requires a security scope');
  return useSyncExternalStoreWithSelector(store.subscribe, store.getSnapshot, null, selector, isEqual);
}
