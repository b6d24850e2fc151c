import { useTranslation } from 'react-i18next';
import type { Trend } from '~/market/data/quotes/quoteCells';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { IconButton } from '~/ui/controls/IconButton';
import './PriceLine.css';

interface PriceLineProps {
  price: number | null;
  change: number | null;
  percent: number | null;
  trend: Trend;
  /** Decimals of the price. */
  digits: number;
  inWatchlist: boolean;
  toggleWatchlist: () => void;
}

const signed = (value: number | null, digits: number, unit = '') =>
  value === null ? NO_VALUE : `${value > 0 ? '+' : ''}${value.toFixed(digits)}${unit}`;

/** The price in large figures, what it did today, and the star of the watchlist. */
export function PriceLine({
  price,
  change,
  percent,
  trend,
  digits,
  inWatchlist,
  toggleWatchlist,
}: PriceLineProps) {
  const { t } = useTranslation();
  return (
    <section className="detail-price" aria-label={t('assetsStockDetailPriceSummary')}>
      <TrendText trend={trend} className="detail-price__price">
        {price === null ? NO_VALUE : price.toFixed(digits)}
      </TrendText>
      <span className="detail-price__change">
        <TrendText trend={trend}>{signed(change, digits)}</TrendText>
        <TrendText trend={trend}>{signed(percent, 2, '%')}</TrendText>
      </span>
      <IconButton
        icon="star"
        label={t(inWatchlist ? 'assetsStockDetailUnwatch' : 'assetsStockDetailWatch')}
        aria-pressed={inWatchlist}
        className="detail-price__watch"
        onClick={toggleWatchlist}
      />
    </section>
  );
}
