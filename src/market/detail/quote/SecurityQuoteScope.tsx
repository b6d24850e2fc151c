import { createContext, type ReactNode, useLayoutEffect, useMemo, useState } from 'react';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { buildSecurityQuote } from './buildSecurityQuote';
import { rememberCatalog, rememberedCatalog } from './catalogMemory';
import type { SecurityQuote } from './SecurityQuote';

interface QuoteStore {
  getSnapshot: () => SecurityQuote;
  subscribe: (listener: () => void) => () => void;
  publish: (quote: SecurityQuote) => void;
}

function createQuoteStore(first: SecurityQuote): QuoteStore {
  let current = first;
  const listeners = new Set<() => void>();
  return {
    getSnapshot: () => current,
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    publish(quote) {
      if (quote === current) return;
      current = quote;
      for (const tell of listeners) tell();
    },
  };
}

export const SecurityQuoteContext = createContext<QuoteStore | null>(null);

/** Follows one security for everything on its page. Those who read a part of the quote hear only of that part. */
export function SecurityQuoteScope({ zoltCode, children }: { zoltCode: string; children: ReactNode }) {
  const codes = useMemo(() => (zoltCode ? [zoltCode] : []), [zoltCode]);
  const { rows } = useLiveQuotes(codes);
  const quote = useMemo(() => {
    const built = buildSecurityQuote(rows, zoltCode);
    const catalog = built.catalog || rememberedCatalog(normalizeCode(zoltCode));
    return catalog === built.catalog ? built : { ...built, catalog };
  }, [rows, zoltCode]);
  const [store] = useState(() => createQuoteStore(quote));
  useLayoutEffect(() => {
    store.publish(quote);
    if (zoltCode && quote.catalog) rememberCatalog(normalizeCode(zoltCode), quote.catalog);
  }, [store, quote, zoltCode]);
  return <SecurityQuoteContext value={store}>{children}</SecurityQuoteContext>;
}
