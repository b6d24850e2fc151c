/*
 * Draws one index as a card from two sources: the texts and the trend come with the caller's item,
 * while the points of the day are fetched here by code and reduced to a sparkline. The card can
 * therefore show its figures before there is a line to draw.
 */
import { memo, useMemo } from 'react';
import type { IndexQuoteRow } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { buildIndexSparkline } from '~/market/data/trend/buildIndexSparkline';
import { Sparkline } from '~/market/data/trend/Sparkline';
import { useStockTrend } from '~/market/data/trend/useStockTrend';
import { QuoteCard } from '../panes/QuoteCard';

export type CoreIndexItem = Pick<
  IndexQuoteRow,
  'zoltCode' | 'name' | 'price' | 'priceText' | 'changeText' | 'changeRateText' | 'trend'
>;

interface CoreIndexCardProps {
  item: CoreIndexItem;
  onOpen: (zoltCode: string) => void;
}

/** An index with its day as a small line. */
export const CoreIndexCard = memo(function CoreIndexCard({ item, onOpen }: CoreIndexCardProps) {
  const { zoltCode, name, price, priceText, changeText, changeRateText, trend } = item;
  const { type, points, tradeTimeProfile } = useStockTrend(zoltCode, 'minute');
  // Data of type 'kline' gives no shape, and the card then has no line in it. A new price alone
  // doesn't rebuild the shape, as long as the hook hands back the same points and profile.
  const shape = useMemo(
    () => (type === 'kline' ? null : buildIndexSparkline(points, tradeTimeProfile)),
    [type, points, tradeTimeProfile],
  );
  return (
    <QuoteCard
      name={name || zoltCode}
      price={priceText || NO_VALUE}
      changes={[changeText || NO_VALUE, changeRateText || NO_VALUE]}
      trend={trend}
      movingPrice={price}
      onOpen={() => onOpen(zoltCode)}
    >
      {shape && <Sparkline line={shape.line} trend={trend} />}
    </QuoteCard>
  );
});
