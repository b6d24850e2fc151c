import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { BuiltChart } from '~/market/cards/charts/BuiltChart';
import { ChartLegend } from '~/market/cards/charts/ChartLegend';
import { INWARD, OUTWARD } from '~/market/cards/charts/chartParts';
import { tradingMarketOf } from '~/market/data/calendar/tradingSessionCalendar';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import { BusinessCard } from '~/market/detail/frame/BusinessCard';
import type { SectionProps } from '~/market/detail/page/SectionProps';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import { useLoad } from '~/ui/load/useLoad';
import { Spinner } from '~/ui/Spinner';
import { buildMoneyFlowOption } from './buildMoneyFlowOption';
import {
  lacksToday,
  liveFlowStatement,
  loadMoneyFlow,
  type MoneyFlowRow,
  readLiveFlow,
  withLiveFlow,
} from './moneyFlow';
import './MoneyFlowSection.css';
import { type ReadPush, useCapitalFeed } from './useCapitalFeed';

const MONEY_FLOW_PERIODS = [5, 10, 20, 60] as const;

/** A push without amounts changes nothing. */
const readLive = async (): Promise<ReadPush<MoneyFlowRow>> => (rows, held) => {
  const live = readLiveFlow(rows[0]);
  return live ? [live] : held;
};

/** What large orders brought into a security day by day, today's as it goes, and what became of its price. */
export function MoneyFlowSection({ zoltCode, marketType }: SectionProps) {
  const { t } = useTranslation();
  const [period, setPeriod] = useState<(typeof MONEY_FLOW_PERIODS)[number]>(5);
  const history = useLoad(`money flow ${zoltCode}`, () => loadMoneyFlow(zoltCode));
  const days = history.data;
  const code = normalizeCode(zoltCode);
  const isTraded = tradingMarketOf(marketType, code) === 'CN';
  const { rows } = useCapitalFeed(isTraded && lacksToday(days) ? liveFlowStatement(code) : '', readLive);
  const live = rows[0];
  const shown = useMemo(() => withLiveFlow(days ?? [], live).slice(-period), [days, live, period]);

  const words = 'assetsStockDetailMoneyFlow';
  const legend = [
    [INWARD, 'Inflow'],
    [OUTWARD, 'Outflow'],
    ['var(--orvex-text-2)', 'Close'],
  ];
  return (
    <BusinessCard
      className="orvex-assets-stock-detail__money-flow"
      title={t(`${words}Title`)}
      tabs={MONEY_FLOW_PERIODS.map((key) => ({ key, label: t(`${words}Period${key}`) }))}
      activeTab={period}
      onTabChange={(chosen) => {
        setPeriod(chosen);
        history.retry();
      }}
    >
      <div className="money-flow-chart">
        {shown.length > 0 && <BuiltChart data={shown} build={buildMoneyFlowOption} height={240} />}
        {history.status === 'loading' && shown.length > 0 && (
          <span className="orvex-assets-stock-detail__money-flow-loading-indicator">
            <Spinner />
          </span>
        )}
        <LoadState
          of={history}
          placeholder={<Placeholder kind="lines" count={6} />}
          waiting={t('assetsLoading')}
          failed={t(`${words}Error`)}
          empty={shown.length === 0 && t(`${words}NoData`)}
          isLine
        />
        {shown.length > 0 && (
          <ChartLegend
            items={legend.map(([color, word]) => ({ color, label: t(`${words}Legend${word}`) }))}
          />
        )}
      </div>
    </BusinessCard>
  );
}
