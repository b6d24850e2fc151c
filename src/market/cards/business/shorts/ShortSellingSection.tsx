/*
 * Shows the short sales of a Hong Kong share as a chart. The loader parses the reply at once and
 * hands on the rows, so a reply that can't be parsed fails as a load does and the component has
 * nothing left to work out. For other markets it passes null in place of a key and renders
 * nothing.
 */
import { useTranslation } from 'react-i18next';
import { forAccount } from '~/app/net/forAccount';
import { loadHkShortSelling } from '~/market/data/api/cloudCommands';
import { tradingMarketOf } from '~/market/data/calendar/tradingSessionCalendar';
import type { SectionProps } from '../../frame/SectionProps';
import { DataCard } from '../../registry/DataCard';
import { useCard } from '../../registry/useCard';
import { parseShortSellingReply } from './shortSelling';
import { ShortSellingChart } from './ShortSellingChart';

const TEXTS = { empty: 'assetsEmpty', error: 'assetsStockDetailShortSellingError' };

const shortSales = forAccount(
  (code: string) => async (signal) =>
    parseShortSellingReply(await loadHkShortSelling(code, undefined, signal)),
  { minutes: 5 },
);

/** How much of a Hong Kong share is sold short. */
export function ShortSellingSection({ zoltCode, marketType }: Pick<SectionProps, 'zoltCode' | 'marketType'>) {
  const { t } = useTranslation();
  const isInHongKong = tradingMarketOf(marketType, zoltCode) === 'HK';
  const state = useCard(shortSales, isInHongKong ? [zoltCode] : null);
  // Follows the hooks so that React meets the same ones on each render.
  if (!isInHongKong) return null;
  // Until there are rows the chart is given an empty list, for which its axes have tops of their
  // own.
  return (
    <DataCard title={t('assetsStockDetailShortSellingTitle')} state={state} texts={TEXTS} hideWhenEmpty>
      <ShortSellingChart rows={state.data ?? []} />
    </DataCard>
  );
}
