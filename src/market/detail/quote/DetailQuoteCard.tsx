import { useTranslation } from 'react-i18next';
import {
  isFundTemplate,
  type SecurityMarket,
  type SecurityTemplateType,
} from '~/market/data/calendar/securityKind';
import { formatQuoteNumber, NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { Card } from '~/ui/cards/Card';
import { FundPriceCard } from '../funds/FundPriceCard';
import './DetailQuoteCard.css';
import { MetricFigures } from './MetricFigures';
import { priceDecimals } from './priceDecimals';
import { PriceLine } from './PriceLine';
import { type QuoteMetric, quoteMetrics } from './quoteMetrics';
import type { SecurityQuote } from './SecurityQuote';
import { useSecurityQuote, wholeQuote } from './useSecurityQuote';

interface DetailQuoteCardProps {
  zoltCode: string;
  detailSecurityType: SecurityMarket;
  detailTemplateType: SecurityTemplateType;
  /** The price alone: the figures around it would delay it. */
  isBrief: boolean;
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
  const { first, more } = quoteMetrics(template);
  const isCommodity = template.startsWith('commodity');
  const figures = [...first, ...more].map((metric) => ({
    key: metric.key,
    label: t(metric.labelKey),
    value: metricValue(quote, metric, digits, isCommodity),
  }));
  return (
    <Card className="detail-metrics" aria-label={t('assetsStockDetailQuoteMetrics')}>
      <MetricFigures figures={figures} first={first.length} />
    </Card>
  );
}

/** A security's price at this moment, and the figures of its day. */
export function DetailQuoteCard({
  zoltCode,
  detailSecurityType,
  detailTemplateType,
  isBrief,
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
      {isBrief ? (
        <Card className="detail-metrics is-waiting" />
      ) : (
        <MetricsCard quote={quote} digits={digits} template={detailTemplateType} />
      )}
    </>
  );
}
