import { useTranslation } from 'react-i18next';
import type { SecurityTemplateType } from '~/market/data/calendar/securityKind';
import { signedPercentText, trendOfPercent } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { Card } from '~/ui/cards/Card';
import { useLoad } from '~/ui/load/useLoad';
import '../quote/DetailQuoteCard.css';
import { MetricFigures } from '../quote/MetricFigures';
import { PriceLine } from '../quote/PriceLine';
import type { SecurityQuote } from '../quote/SecurityQuote';
import './FundPriceCard.css';
import {
  EXCHANGE_GRIDS,
  FUND_CARD_TITLES,
  FUND_RISK_LABELS,
  FUND_TYPE_LABELS,
  formatFundQuoteValue,
  fundPriceCardKind,
  PERIOD_GRID,
} from './fundQuoteGrids';
import { loadFundPeriodReturns, loadFundPriceCard, loadFundTags } from './fundReports';

interface FundPriceCardProps {
  zoltCode: string;
  quote: SecurityQuote;
  /** Of an exchange's price. */
  digits: number;
  fundSubType: SecurityTemplateType;
  inWatchlist: boolean;
  onToggleWatchlist: () => void;
}

/** What kind of fund it is, how much it risks, and what else is said of it. */
function Tags({ zoltCode, fund }: { zoltCode: string; fund: SecurityQuote['fund'] }) {
  const { t } = useTranslation();
  const tags = useLoad(`tags ${zoltCode}`, () => loadFundTags({ zoltCode })).data ?? [];
  const { fundTypeCode = '', riskLevelCode = '' } = fund ?? {};
  const typeKey = FUND_TYPE_LABELS[fundTypeCode];
  const riskKey = FUND_RISK_LABELS[riskLevelCode];
  const labels = [typeKey && t(typeKey), riskKey ? t(riskKey) : riskLevelCode, ...tags].filter(Boolean);
  return (
    <p className="fund-price__tags">
      {[...new Set(labels)].map((label) => (
        <span key={label}>{label}</span>
      ))}
    </p>
  );
}

/** "20240131" and "2024-01-31" give "01-31". */
const monthAndDay = (date: string) => {
  const digits = date.replace(/\D/g, '');
  return digits.length >= 8 ? `${digits.slice(4, 6)}-${digits.slice(6, 8)}` : NO_VALUE;
};

/** What a fund is worth: on an exchange at this moment, else by the day. */
export function FundPriceCard({
  zoltCode,
  quote,
  digits,
  fundSubType,
  inWatchlist,
  onToggleWatchlist,
}: FundPriceCardProps) {
  const { t } = useTranslation();
  const kind = fundPriceCardKind(fundSubType);
  const isTraded = kind === 'trade' || kind === 'hkTrade';
  const price = useLoad(!isTraded && `nav ${zoltCode}`, () => loadFundPriceCard({ zoltCode })).data;
  const returns = useLoad(!isTraded && `periods ${zoltCode}`, () => loadFundPeriodReturns({ zoltCode })).data;
  const { fund } = quote;
  const watch = { inWatchlist, toggleWatchlist: onToggleWatchlist };
  const tags = <Tags zoltCode={zoltCode} fund={fund} />;

  if (isTraded) {
    const { priceNum, changeNum, percentNum, trend, metrics, preClose } = quote;
    const figures = EXCHANGE_GRIDS[kind].map(([key, labelKey]) => ({
      key,
      label: t(labelKey),
      value: formatFundQuoteValue(key, metrics?.[key] || (key === 'preClose' && preClose)),
    }));
    return (
      <>
        <PriceLine
          {...watch}
          {...{ trend, digits }}
          price={priceNum}
          change={changeNum}
          percent={percentNum}
        />
        {tags}
        <Card className="detail-metrics" aria-label={t(FUND_CARD_TITLES[kind])}>
          <MetricFigures figures={figures} first={6} />
        </Card>
      </>
    );
  }

  const nav = price?.latestNav ?? fund?.latestNavNum ?? null;
  const percent = price?.growthRate ?? fund?.navChangePercentNum ?? null;
  const cumulative = price?.cumulativeNav ?? fund?.cumulativeNavNum ?? null;
  const facts = [
    ['assetsFundCumulativeNav', cumulative?.toFixed(4) ?? NO_VALUE],
    ['assetsFundNavDate', monthAndDay(price?.navDate || fund?.navDate || '')],
    ['assetsFundTenThousandReturn', fund?.tenThousandReturn],
    ['assetsFundPeriod7DayAnnualReturn', fund?.sevenDayAnnualReturn],
  ].flatMap(([key = '', value]) => (value ? { key, label: t(key), value } : []));
  const periods = PERIOD_GRID.map(([key, labelKey]) => {
    const told = fund?.periods[key];
    const value = returns?.[key] ?? (told ? Number(told) : null);
    const shown = <TrendText trend={trendOfPercent(value)}>{signedPercentText(value)}</TrendText>;
    return { key, label: t(labelKey), value: shown };
  });
  return (
    <>
      <PriceLine
        {...watch}
        digits={4}
        trend={trendOfPercent(percent)}
        price={nav}
        change={price?.change ?? fund?.navChangeNum ?? null}
        percent={percent}
      />
      {tags}
      <Card className="detail-metrics" aria-label={t(FUND_CARD_TITLES[kind])}>
        <MetricFigures figures={facts} />
        <div className="fund-price__periods">
          <MetricFigures figures={periods} />
        </div>
      </Card>
    </>
  );
}
