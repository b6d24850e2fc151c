import { type CSSProperties, useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  isFundTemplate,
  type SecurityMarket,
  type SecurityTemplateType,
} from '~/market/data/calendar/securityKind';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { Card } from '~/ui/cards/Card';
import { Icon } from '~/ui/icons/Icon';
import { FundPriceCard } from '../funds/FundPriceCard';
import './DetailQuoteCard.css';
import { priceDecimals } from './priceDecimals';
import { PriceLine } from './PriceLine';
import { type QuoteMetric, quoteMetrics } from './quoteMetrics';
import type { SecurityQuote } from './SecurityQuote';
import { useSecurityQuote, wholeQuote } from './useSecurityQuote';

interface DetailQuoteCardProps {
  zoltCode: string;
  detailSecurityType: SecurityMarket;
  detailTemplateType: SecurityTemplateType;
  inWatchlist: boolean;
  toggleWatchlist: () => void;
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
    <Card className="detail-metrics" aria-label={t('assetsStockDetailQuoteMetrics')}>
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
  zoltCode,
  detailSecurityType,
  detailTemplateType,
  inWatchlist,
  toggleWatchlist,
}: DetailQuoteCardProps) {
  const quote = useSecurityQuote(wholeQuote);
  const digits = priceDecimals(quote.pricePrecision, detailSecurityType);
  if (isFundTemplate(detailTemplateType))
    return (
      <FundPriceCard
        {...{ zoltCode, quote, digits, inWatchlist }}
        fundSubType={detailTemplateType}
        onToggleWatchlist={toggleWatchlist}
      />
    );
  const { priceNum, changeNum, percentNum, trend } = quote;
  return (
    <>
      <PriceLine
        {...{ trend, digits, inWatchlist, toggleWatchlist }}
        price={priceNum}
        change={changeNum}
        percent={percentNum}
      />
      <MetricsCard quote={quote} digits={digits} template={detailTemplateType} />
    </>
  );
}
