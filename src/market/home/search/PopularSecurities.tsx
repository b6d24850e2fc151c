import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { listPopularStocks, type PopularStockRank } from '~/market/data/api/mobileMarketApi';
import { mergeLiveQuotes } from '~/market/data/quotes/mergeLiveQuotes';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { useHasLargeText } from '~/ui/useTextScale';
import { changePercentText, popularPage } from './popularPage';
import './SecuritySearchPage.css';

const NONE: readonly PopularStockRank[] = [];

/** What many people look at, a few at a time. */
export function PopularSecurities({ onOpen }: { onOpen: (item: { code: string }) => void }) {
  const { t } = useTranslation();
  const load = useLoad('popular stocks', listPopularStocks);
  const { data = NONE } = load;
  const [start, setStart] = useState(0);
  const { entries, next, hasOthers } = popularPage(data, start);
  const codes = entries.map(({ zoltCode }) => zoltCode).join();
  const items = useMemo(() => codes.split(',').map((code) => ({ code, name: code })), [codes]);
  const { rows } = useLiveQuotes(codes ? codes.split(',') : []);
  const isLarge = useHasLargeText();
  return (
    <section className="orvex-security-search__section">
      <SectionHeader
        title={t('assetsSecuritySearchPopular')}
        action={
          hasOthers ? { label: t('assetsSecuritySearchRefresh'), onClick: () => setStart(next) } : undefined
        }
      />
      {codes ? (
        <div className={`orvex-security-search__popular ${isLarge ? 'is-large' : ''}`}>
          {mergeLiveQuotes(items, rows).map((item) => {
            const { code, name = code, quoteTrend } = item;
            const change = changePercentText(item.quotePercent, item.quotePercentPrecision);
            return (
              <button
                key={code}
                type="button"
                aria-label={[name, code, change].filter(Boolean).join(' ')}
                onClick={() => onOpen(item)}
              >
                <span className="orvex-security-search__names">
                  {name !== code && <b>{name}</b>}
                  <span>{code}</span>
                </span>
                <span className={`orvex-security-search__change is-${quoteTrend}`}>{change}</span>
              </button>
            );
          })}
        </div>
      ) : (
        <LoadState
          of={load}
          isLine
          waiting={t('assetsSecuritySearchLoading')}
          empty={t('assetsSecuritySearchPopularEmpty')}
        />
      )}
    </section>
  );
}
