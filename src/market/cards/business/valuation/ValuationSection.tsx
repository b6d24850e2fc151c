/*
 * Shows the trend of one valuation multiple at a time in a card with a tab for each. A single load
 * is parsed into one series per entry of VALUATION_TARGETS, and the chosen tab is the index into
 * both lists. The loader and its arguments go through useCard, whose state drives the card, while
 * the chart gets only the chosen series.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { forAccount } from '~/app/net/forAccount';
import { loadValuationTrend } from '~/market/data/api/cloudCommands';
import { tradingMarketOf } from '~/market/data/calendar/tradingSessionCalendar';
import type { SectionProps } from '../../frame/SectionProps';
import { DataCard } from '../../registry/DataCard';
import { useCard } from '../../registry/useCard';
import { parseValuationSeries, VALUATION_TARGETS } from './valuation';
import { ValuationTrendChart } from './ValuationTrendChart';

const TEXTS = { empty: 'assetsStockDetailValuationEmpty', error: 'assetsError' };
const YEARS = '3';
/**
 * The key is the place in VALUATION_TARGETS, so tabs, labels and parsed series stay matched only
 * while all three keep that order.
 */
const TABS = VALUATION_TARGETS.map(([, label], key) => ({ key, label }));

/** One answer tells of all four multiples. */
const trends = forAccount(
  (zoltCode: string, market: string) => async (signal) => {
    const isOverseas = market === 'HK' || market === 'US';
    const data = await loadValuationTrend({ zoltCode, timing: YEARS, exclude: 0, isOverseas }, signal);
    return VALUATION_TARGETS.map((_, target) => parseValuationSeries(data, target, isOverseas));
  },
  { minutes: 5 },
);

/** What a share costs in terms of what the company earns, over three years. */
export function ValuationSection({ zoltCode, marketType }: Pick<SectionProps, 'zoltCode' | 'marketType'>) {
  const { t } = useTranslation();
  const [target, setTarget] = useState(0);
  // The target is not among the arguments, as the loaded answer already holds every series. The
  // last function judges emptiness by the chosen one alone, so one multiple may be empty while
  // another has values.
  const state = useCard(
    trends,
    [zoltCode, tradingMarketOf(marketType, zoltCode)],
    (series) => !series[target].values.length,
  );
  return (
    <DataCard
      title={t('assetsStockDetailValuationTitle')}
      tabs={TABS}
      activeTab={target}
      onTabChange={setTarget}
      state={state}
      texts={TEXTS}
    >
      {state.data && (
        <ValuationTrendChart data={state.data[target]} targetLabel={VALUATION_TARGETS[target][1]} />
      )}
    </DataCard>
  );
}
