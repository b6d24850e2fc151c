/*
 * Loads the hot stocks, cuts the list short, and joins live quotes and short reasons to it by
 * code, which gives the rows of a RankingTable. The shortened list is the base for everything
 * else: the quotes, the reasons, and the list handed over when a stock is opened.
 */
import { memo, useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { trackAssetsEvent } from '~/market/data/api/assetsTracking';
import { type HotStock, listHotStocks } from '~/market/data/api/hotStocks';
import { mergeLiveQuotes } from '~/market/data/quotes/mergeLiveQuotes';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { useLiveQuotes } from '~/market/data/quotes/useLiveQuotes';
import { Card } from '~/ui/cards/Card';
import { SectionHeader } from '~/ui/cards/SectionHeader';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { RankingTable } from './RankingTable';
import { useOpenFromList } from '../panes/useOpenFromList';
import { useShortReasons } from './useShortReasons';

/**
 * The cut comes before quotes and reasons are asked for, so both hooks get ten codes at most.
 */
const MOST_STOCKS = 10;
/** Stocks have their reasons written to a pattern of their own. */
const STOCK_REASONS = 'T407';

const NO_STOCKS: HotStock[] = [];

/** The stocks that many trade. */
export const HotStocksPanel = memo(function HotStocksPanel() {
  const { t } = useTranslation();
  const openSecurity = useOpenFromList('market-overview');
  // A rejected request becomes an empty list here, so useLoad sees a success without stocks
  // instead of an error.
  const list = useLoad('hot stocks', () => listHotStocks().catch(() => NO_STOCKS));
  const items = useMemo(
    () =>
      (list.data ?? NO_STOCKS)
        .slice(0, MOST_STOCKS)
        .map(({ zoltCode, zoltName, reason }) => ({ code: zoltCode, name: zoltName, reason })),
    [list.data],
  );
  const codes = items.map(({ code }) => code);
  const quotes = useLiveQuotes(codes);
  const reasons = useShortReasons(codes, STOCK_REASONS);
  // Depends on the items and not on the quotes. A new price leaves this function as it is,
  // provided openSecurity stays the same, and the memoised rows whose values didn't change are not
  // drawn again.
  const open = useCallback(
    (code: string) => {
      trackAssetsEvent('marketOverview.hotStock.view', { target_detail_info: code });
      openSecurity(code, items, '热门股票');
    },
    [items, openSecurity],
  );
  // The percentage is stripped to a bare number before it is formatted: '+1,234.5%' becomes
  // '1234.5', and '-2.31%' becomes '-2.31', since the minus sign is kept. A short reason wins over
  // the one that came with the list, and a stock without a name shows its code.
  return (
    <Card>
      <SectionHeader title={t('assetsMarketHotStocksTitle')} />
      {items.length === 0 ? (
        <LoadState of={list} waiting={t('assetsLoading')} empty={t('assetsMarketHotStocksEmpty')} isLine />
      ) : (
        <RankingTable
          heads={[
            t('assetsMarketHotStocksColName'),
            t('assetsMarketHotStocksColPrice'),
            t('assetsMarketHotStocksColChange'),
          ]}
          rows={mergeLiveQuotes(items, quotes.rows).map(
            ({ code, name, reason, quotePrice, quotePercent, quoteTrend }) => ({
              id: code,
              code,
              name: name || code,
              figure: quotePrice || NO_VALUE,
              figureTrend: quoteTrend,
              change: formatQuoteNumber(quotePercent.replace(/[%+,]/g, '').trim(), 'signedPercent'),
              changeTrend: quoteTrend,
              reason: reasons[code] || reason,
            }),
          )}
          onOpen={open}
        />
      )}
    </Card>
  );
});
