import type { ReactNode } from 'react';
import { PriceFlash } from '~/market/data/quotes/PriceFlash';
import type { Trend } from '~/market/data/quotes/quoteCells';
import { TrendText } from '~/market/data/quotes/TrendText';
import './QuoteCard.css';

interface QuoteCardProps {
  name: string;
  /** Ready to show: decimals differ from market to market. */
  price: string;
  /** Sets the decimals smaller. */
  splitsPrice?: boolean;
  changes: readonly string[];
  trend: Trend;
  /** Tints the card for a moment whenever it moves. */
  movingPrice?: number | null;
  onOpen: () => void;
  /** The small line. */
  children?: ReactNode;
}

/** A security among others of its kind. */
export function QuoteCard({
  name,
  price,
  splitsPrice = false,
  changes,
  trend,
  movingPrice,
  onOpen,
  children,
}: QuoteCardProps) {
  const [whole, decimals] = splitsPrice ? price.split('.') : [price];
  return (
    <button type="button" className="quote-card" onClick={onOpen}>
      <span className="quote-card__name">{name}</span>
      <TrendText trend={trend} className="quote-card__price">
        {whole}
        {decimals && <small>.{decimals}</small>}
      </TrendText>
      <span className="quote-card__change">
        {changes.map((change, place) => (
          <TrendText key={place} trend={trend}>
            {change}
          </TrendText>
        ))}
      </span>
      <span className="quote-card__line">{children}</span>
      <PriceFlash price={movingPrice ?? NaN} />
    </button>
  );
}
