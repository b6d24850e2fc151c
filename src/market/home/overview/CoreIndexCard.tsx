import { memo, useMemo } from 'react';
import type { IndexQuoteRow } from '~/market/data/lists/listRows';
import { PriceFlash } from '~/market/data/quotes/PriceFlash';
import { TrendText } from '~/market/data/quotes/TrendText';
import { buildIndexSparkline } from '~/market/data/trend/buildIndexSparkline';
import { Sparkline } from '~/market/data/trend/Sparkline';
import { useStockTrend } from '~/market/data/trend/useStockTrend';
import './CoreIndexCard.css';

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
  const shape = useMemo(
    () => (type === 'kline' ? null : buildIndexSparkline(points, tradeTimeProfile)),
    [type, points, tradeTimeProfile],
  );
  return (
    <button type="button" className="core-index-card" onClick={() => onOpen(zoltCode)}>
      <span className="core-index-card__name">{name || zoltCode}</span>
      <TrendText trend={trend} className="core-index-card__price">
        {priceText || '--'}
      </TrendText>
      <span className="core-index-card__change">
        <TrendText trend={trend}>{changeText || '--'}</TrendText>
        <TrendText trend={trend}>{changeRateText || '--'}</TrendText>
      </span>
      <span className="core-index-card__line">{shape && <Sparkline line={shape.line} trend={trend} />}</span>
      <PriceFlash price={price ?? NaN} />
    </button>
  );
});
