import { memo } from 'react';
import { createRoot } from 'react-dom/client';
import { getAppLanguage } from '~/i18n/appLanguage';
import { initTranslations } from '~/i18n/translate';
import { mergeLiveQuotes, type LiveQuoteItem } from '~/market/data/quotes/mergeLiveQuotes';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { usePriceFlash } from '~/market/data/quotes/usePriceFlash';

interface Item {
  code: string;
}

const items: Item[] = ['600519.SH', '000001.SZ', '0700.HK'].map((code) => ({ code }));
const draws: Record<string, number> = {};
Object.assign(window, { draws });

const Quote = memo(function Quote({ item }: { item: LiveQuoteItem<Item> }) {
  const { direction } = usePriceFlash(Number(item.quotePrice || NaN));
  draws[item.code] = (draws[item.code] ?? 0) + 1;
  return (
    <li id={item.code} data-flash={direction}>
      <b>{item.name ?? item.code}</b> <span>{item.quotePrice || '--'}</span> {item.quotePercent || '--'}
    </li>
  );
});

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

initTranslations(getAppLanguage());
const place = document.createElement('div');
place.id = 'quotes';
place.style.cssText = 'position:fixed;top:0;right:0;left:0;z-index:10;background:#fff';
document.body.append(place);
createRoot(place).render(<QuoteScreen />);
