/*
 * Shows a card with the net inflow over 5, 10 and 20 days and a chart of the same rows, for shares
 * that trade in Hong Kong. The loader fetches the reply for one code and parses it into rows,
 * oldest first, which both the figures and the chart read.
 */
import { useTranslation } from 'react-i18next';
import { forAccount } from '~/app/net/forAccount';
import { loadConnectHoldings } from '~/market/data/api/cloudCommands';
import { tradingMarketOf } from '~/market/data/calendar/tradingSessionCalendar';
import type { SectionProps } from '../../frame/SectionProps';
import { DataCard } from '../../registry/DataCard';
import { useCard } from '../../registry/useCard';
import { FigureGrid } from '../parts/FigureGrid';
import { connectNetInflow, formatConnectAmount, parseConnectHoldings } from './connectHoldings';
import { ConnectHoldingsChart } from './ConnectHoldingsChart';

const TEXTS = { empty: 'assetsEmpty', error: 'assetsStockDetailShSzHkStockHoldingError' };

const holdings = forAccount(
  (code: string) => async (signal) =>
    parseConnectHoldings(await loadConnectHoldings(code, undefined, signal)),
  { minutes: 5 },
);

/** How much of a Hong Kong share mainland investors hold. */
export function ConnectHoldingsSection({
  zoltCode,
  marketType,
}: Pick<SectionProps, 'zoltCode' | 'marketType'>) {
  const { t } = useTranslation();
  const isInHongKong = tradingMarketOf(marketType, zoltCode) === 'HK';
  // The hook has to run on each render, so it stands before the early return; null instead of a
  // key is passed for shares of other markets.
  const state = useCard(holdings, isInHongKong ? [zoltCode] : null);
  // Without data the rows are empty, for which connectNetInflow gives undefined rather than a sum
  // of 0.
  const { data: rows = [] } = state;
  if (!isInHongKong) return null;
  return (
    <DataCard title={t('assetsStockDetailShSzHkStockHoldingTitle')} state={state} texts={TEXTS} hideWhenEmpty>
      <FigureGrid
        columns={3}
        figures={[5, 10, 20].map((days) => ({
          label: t(`assetsStockDetailShSzHkStockHoldingNet${days}`),
          value: formatConnectAmount(connectNetInflow(rows, days)),
        }))}
      />
      <ConnectHoldingsChart rows={rows} />
    </DataCard>
  );
}
