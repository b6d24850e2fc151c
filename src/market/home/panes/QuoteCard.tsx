import type { ReactNode } from 'react';
import { PriceFlash } from '~/market/data/quotes/PriceFlash';
import type { Trend } from '~/market/data/quotes/quoteCells';
import { TrendText } from '~/market/data/quotes/TrendText';
import './QuoteCard.css';

interface QuoteCardProps {
  name: ReactNode;
  /** For screen readers, where all that the card shows would be too much. */
  label?: string;
  /** What the price is for. */
  unit?: string;
  /** Ready to show: decimals differ from market to market. */
  price: string;
  /** Sets the decimals smaller. */
  splitsPrice?: boolean;
  /** Smaller, behind the price: its last digits or its unit. */
  priceTail?: string;
  changes: readonly string[];
  trend: Trend;
  /** Of the changes, where they say something else. */
  changeTrend?: Trend;
  /** Tints the card for a moment whenever it moves. */
  movingPrice?: number | null;
  onOpen: () => void;
  /** The small line. */
  children?: ReactNode;
}

/** A security among others of its kind. */
export function QuoteCard({
  name,
  label,
  unit,
  price,
  splitsPrice = false,
  priceTail,
  changes,
  trend,
  changeTrend = trend,
  movingPrice,
  onOpen,
  children,
}: QuoteCardProps) {
  const [whole, decimals] = splitsPrice ? price.split('.') : [price];
  return (
    <button type="button" className="quote-card" aria-label={label} onClick={onOpen}>
      <span className="quote-card__name">{name}</span>
      {unit && <span className="quote-card__unit">{unit}</span>}
      <TrendText trend={trend} className="quote-card__price">
        {whole}
        {decimals && <small>.{decimals}</small>}
        {priceTail && <small>{priceTail}</small>}
      </TrendText>
      <span className="quote-card__change">
        {changes.map((change, place) => (
          <TrendText key={place} trend={changeTrend}>
            {change}
          </TrendText>
        ))}
      </span>
      <span className="quote-card__line">{children}</span>
      <PriceFlash price={movingPrice ?? NaN} />
    </button>
  );
}
