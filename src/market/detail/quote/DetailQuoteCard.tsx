import { type CSSProperties, useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { SecurityMarket, SecurityTemplateType } from '~/market/data/calendar/securityKind';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { Card } from '~/ui/cards/Card';
import { IconButton } from '~/ui/controls/IconButton';
import { Icon } from '~/ui/icons/Icon';
import './DetailQuoteCard.css';
import { priceDecimals } from './priceDecimals';
import { type QuoteMetric, quoteMetrics } from './quoteMetrics';
import type { SecurityQuote } from './SecurityQuote';
import { useSecurityQuote, wholeQuote } from './useSecurityQuote';

interface DetailQuoteCardProps {
  detailSecurityType: SecurityMarket;
  detailTemplateType: SecurityTemplateType;
  inWatchlist: boolean;
  toggleWatchlist: () => void;
}

const signed = (value: number | null, digits: number, unit = '') =>
  value === null ? NO_VALUE : `${value > 0 ? '+' : ''}${value.toFixed(digits)}${unit}`;

function PriceCard({
  quote,
  digits,
  inWatchlist,
  toggleWatchlist,
}: { quote: SecurityQuote; digits: number } & Pick<DetailQuoteCardProps, 'inWatchlist' | 'toggleWatchlist'>) {
  const { t } = useTranslation();
  const { trend } = quote;
  return (
    <section className="detail-price" aria-label={t('assetsStockDetailPriceSummary')}>
      <TrendText trend={trend} className="detail-price__price">
        {quote.priceNum === null ? NO_VALUE : quote.priceNum.toFixed(digits)}
      </TrendText>
      <span className="detail-price__change">
        <TrendText trend={trend}>{signed(quote.changeNum, digits)}</TrendText>
        <TrendText trend={trend}>{signed(quote.percentNum, 2, '%')}</TrendText>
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

function metricValue(
  quote: SecurityQuote,
  { key, kind, tone }: QuoteMetric,
  digits: number,
  isCommodity: boolean,
) {
  const value = quote.metrics?.[key] ?? (key === 'preClose' ? quote.preClose : '');
  const text = formatQuoteNumber(value, kind, digits, { compactIntegerAmount: isCommodity });
  const rises = tone === 'rise' || (tone === 'sign' && Number(value) > 0);
  const falls = tone === 'fall' || (tone === 'sign' && Number(value) < 0);
  if (text === NO_VALUE || !(rises || falls)) return text;
  return <TrendText trend={rises ? 'up' : 'down'}>{text}</TrendText>;
}

function MetricsCard({
  quote,
  digits,
  template,
}: {
  quote: SecurityQuote;
  digits: number;
  template: SecurityTemplateType;
}) {
  const { t } = useTranslation();
  const [isOpen, setIsOpen] = useState(false);
  const { first, more } = quoteMetrics(template);
  const isCommodity = template.startsWith('commodity');
  const shown = isOpen ? [...first, ...more] : first;
  const figures = (
    <>
      {shown.map((metric) => (
        <span key={metric.key} className="detail-metrics__figure">
          <span>{t(metric.labelKey)}</span>
          <b>{metricValue(quote, metric, digits, isCommodity)}</b>
        </span>
      ))}
      {more.length > 0 && (
        <Icon
          name="down"
          size={16}
          className="detail-metrics__more"
          style={{ '--turn': isOpen ? '180deg' : '0deg' } as CSSProperties}
        />
      )}
    </>
  );
  return (
    <Card className="detail-metrics">
      {more.length > 0 ? (
        <button
          type="button"
          className="detail-metrics__figures"
          aria-expanded={isOpen}
          onClick={() => setIsOpen(!isOpen)}
        >
          {figures}
        </button>
      ) : (
        <div className="detail-metrics__figures">{figures}</div>
      )}
    </Card>
  );
}

/** A security's price at this moment, and the figures of its day. */
export function DetailQuoteCard({
  detailSecurityType,
  detailTemplateType,
  inWatchlist,
  toggleWatchlist,
}: DetailQuoteCardProps) {
  const quote = useSecurityQuote(wholeQuote);
  const digits = priceDecimals(quote.pricePrecision, detailSecurityType);
  return (
    <>
      <PriceCard {...{ quote, digits, inWatchlist, toggleWatchlist }} />
      <MetricsCard quote={quote} digits={digits} template={detailTemplateType} />
    </>
  );
}
