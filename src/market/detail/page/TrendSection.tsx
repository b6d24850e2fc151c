import { Suspense, useState } from 'react';
import { useTranslation } from 'react-i18next';
import {
  defaultTrendTab,
  detailViewType,
  type SecurityMarket,
  type SecurityTemplateType,
} from '~/market/data/calendar/securityKind';
import type { TrendTab } from '~/market/data/trend/loadTrendHistory';
import { TrendChart } from '~/market/data/trend/TrendChart';
import { useStockTrend } from '~/market/data/trend/useStockTrend';
import { Card } from '~/ui/cards/Card';
import { Tabs } from '~/ui/controls/Tabs';
import { lazyComponent } from '~/ui/lazyComponent';
import { SectionPlaceholder } from '~/market/cards/frame/SectionPlaceholder';
import { priceDecimals } from '../quote/priceDecimals';
import { useSecurityQuote } from '../quote/useSecurityQuote';
import './TrendSection.css';

const TABS: readonly { id: TrendTab; labelKey: string }[] = [
  { id: 'minute', labelKey: 'assetsStockDetailTrendMinute' },
  { id: '5day', labelKey: 'assetsStockDetailTrend5Day' },
  { id: 'day', labelKey: 'assetsStockDetailTrendDay' },
  { id: 'week', labelKey: 'assetsStockDetailTrendWeek' },
  { id: 'month', labelKey: 'assetsStockDetailTrendMonth' },
  { id: 'year', labelKey: 'assetsStockDetailTrendYear' },
];

interface TrendSectionProps {
  zoltCode: string;
  detailSecurityType: SecurityMarket;
  detailTemplateType: SecurityTemplateType;
}

function PriceTrend({ zoltCode, detailSecurityType }: Omit<TrendSectionProps, 'detailTemplateType'>) {
  const { t } = useTranslation();
  const { catalog, marketType, pricePrecision, preClose, name } = useSecurityQuote((quote) => ({
    catalog: quote.catalog,
    marketType: quote.marketType,
    pricePrecision: quote.pricePrecision,
    preClose: quote.preClose,
    name: quote.name,
  }));
  const [chosen, setChosen] = useState<{ catalog: string; tab: TrendTab }>();
  // Another catalog begins with its own view.
  const tab = chosen?.catalog === catalog ? chosen.tab : defaultTrendTab(catalog);
  const { status, error: _error, isLive, ...trend } = useStockTrend(zoltCode, tab, detailSecurityType);
  const history = status === 'connecting' ? { ...trend, points: [] } : trend;
  return (
    <>
      <Tabs
        label={t('assetsTrendChart')}
        tabs={TABS.map(({ id, labelKey }) => ({ id, label: t(labelKey) }))}
        chosen={tab}
        onChoose={(id) => setChosen({ catalog, tab: id })}
      />
      <TrendChart
        {...history}
        name={name}
        live={isLive}
        market={marketType}
        zoltCode={zoltCode}
        preClose={Number(preClose) || undefined}
        pricePrecision={priceDecimals(pricePrecision, detailSecurityType)}
      />
    </>
  );
}

const FundPerformanceChart = lazyComponent(() =>
  import('../funds/FundPerformanceChart').then((m) => m.FundPerformanceChart),
);

/** How the price has moved; funds without one during the day show how they did. */
export function TrendSection({ detailTemplateType, ...props }: TrendSectionProps) {
  const isTraded = detailViewType(detailTemplateType) === 'market';
  return (
    <Suspense fallback={<SectionPlaceholder height={380} />}>
      <Card className="detail-trend">
        {isTraded ? (
          <PriceTrend {...props} />
        ) : (
          <FundPerformanceChart zoltCode={props.zoltCode} fundSubType={detailTemplateType} />
        )}
      </Card>
    </Suspense>
  );
}
