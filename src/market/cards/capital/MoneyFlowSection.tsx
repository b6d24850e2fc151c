/*
 * Charts daily money flow with closing prices over a chosen number of days. The history comes from
 * one load, and today's row from a live feed where the history lacks it. Both are merged, cut to
 * the period and handed to buildMoneyFlowOption. The card's status follows the history alone, so
 * the live feed can neither fail the card nor fill an empty one.
 */
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { keepEqual } from '~/app/base/records/keepEqual';
import { BuiltChart } from '~/market/cards/charts/BuiltChart';
import { ChartLegend } from '~/market/cards/charts/ChartLegend';
import { INWARD, OUTWARD } from '~/market/cards/charts/chartParts';
import { DataCard } from '~/market/cards/registry/DataCard';
import { tradingMarketOf } from '~/market/data/calendar/tradingSessionCalendar';
import { normalizeCode } from '~/market/data/quotes/quoteCells';
import type { CardStatus } from '../frame/BusinessCard';
import type { SectionProps } from '../frame/SectionProps';
import { type Loaded, useLoad } from '~/ui/load/useLoad';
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

/**
 * Each number is the count of rows shown and also the ending of its tab's translation key.
 */
const MONEY_FLOW_PERIODS = [5, 10, 20, 60] as const;

/** A push without amounts changes nothing. */
const readLive = async (): Promise<ReadPush<MoneyFlowRow>> => (rows, held) => {
  // A row that yields no live flow leaves the held list untouched.
  const live = readLiveFlow(rows[0]);
  return live ? keepEqual(held, [live]) : held;
};

/** Days that are there stay while they load again. */
function statusOf({ status, data }: Loaded<readonly MoneyFlowRow[]>): CardStatus {
  // A failure wins even if older days are still there. After that, existing data decides, so a
  // reload doesn't turn the card back to loading.
  if (status === 'failed') return 'error';
  if (!data) return 'loading';
  return data.length ? 'ready' : 'empty';
}

/** What large orders brought into a security day by day, today's as it goes, and what became of its price. */
export function MoneyFlowSection({ zoltCode, marketType }: SectionProps) {
  const { t } = useTranslation();
  const [period, setPeriod] = useState<(typeof MONEY_FLOW_PERIODS)[number]>(5);
  const history = useLoad(`money flow ${zoltCode}`, () => loadMoneyFlow(zoltCode));
  const days = history.data;
  const code = normalizeCode(zoltCode);
  const isTraded = tradingMarketOf(marketType, code) === 'CN';
  // Live figures are asked for only in the CN market and only while the history lacks today;
  // otherwise the statement is empty.
  const { rows } = useCapitalFeed(isTraded && lacksToday(days) ? liveFlowStatement(code) : '', readLive);
  const live = rows[0];
  // The cut comes after the merge, so a live day counts towards the period instead of adding to
  // it.
  const shown = useMemo(() => withLiveFlow(days ?? [], live).slice(-period), [days, live, period]);

  const words = 'assetsStockDetailMoneyFlow';
  const legend = [
    [INWARD, 'Inflow'],
    [OUTWARD, 'Outflow'],
    ['var(--orvex-text-2)', 'Close'],
  ];
  // While days are reloading the card stays ready, so the spinner is the sign that a load is
  // running.
  return (
    <DataCard
      className="orvex-assets-stock-detail__money-flow"
      title={t(`${words}Title`)}
      tabs={MONEY_FLOW_PERIODS.map((key) => ({ key, label: t(`${words}Period${key}`) }))}
      activeTab={period}
      onTabChange={(chosen) => {
        setPeriod(chosen);
        // The period isn't passed to the load; choosing one cuts the days at hand at once and also
        // fetches the history anew.
        history.retry();
      }}
      state={{ status: statusOf(history), retry: history.retry }}
      texts={{ empty: `${words}NoData`, error: `${words}Error` }}
    >
      {history.status === 'loading' && (
        <span className="orvex-assets-stock-detail__money-flow-loading-indicator">
          <Spinner />
        </span>
      )}
      <BuiltChart data={shown} build={buildMoneyFlowOption} height={240} isLive />
      <ChartLegend items={legend.map(([color, word]) => ({ color, label: t(`${words}Legend${word}`) }))} />
    </DataCard>
  );
}
