import { memo, useEffect } from 'react';
import { isEqualData } from '~/app/base/records/isEqualData';
import { mergeLiveQuotes, type LiveQuoteItem } from '~/market/data/quotes/mergeLiveQuotes';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { usePriceFlash } from '~/market/data/quotes/usePriceFlash';
import { mountScreen } from './mountScreen';

interface Item {
  code: string;
}

const items: Item[] = ['600519.SH', '000001.SZ', '0700.HK'].map((code) => ({ code }));
const draws: Record<string, number> = {};
Object.assign(window, { draws });

const Quote = memo(function Quote({ item }: { item: LiveQuoteItem<Item> }) {
  const { direction } = usePriceFlash(Number(item.quotePrice || NaN));
  useEffect(() => {
    draws[item.code] = (draws[item.code] ?? 0) + 1;
  });
  return (
    <li id={item.code} data-flash={direction}>
      <b>{item.name ?? item.code}</b> <span>{item.quotePrice || '--'}</span> {item.quotePercent || '--'}
    </li>
  );
}, isEqualData);

/** A watchlist at its plainest. */
function QuoteScreen() {
  const { rows, status, error } = useLiveQuotes(items.map(({ code }) => code));
  return (
    <ul data-status={status} title={error}>
      {mergeLiveQuotes(items, rows).map((item) => (
        <Quote key={item.code} item={item} />
      ))}
    </ul>
  );
}

mountScreen(<QuoteScreen />, 'top:0;right:0;left:0');
