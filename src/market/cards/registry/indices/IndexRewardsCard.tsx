import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { reportLanguage } from '~/market/data/api/reportGateway';
import { trendOfRate } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { FigureTable } from '../FigureTable';
import { useSteadyCard } from '../useCard';
import { indexRewards, rewardPeriods } from './indexRewards';

const TEXTS = { empty: 'assetsStockIndexRewardsEmpty', error: 'assetsStockIndexRewardsError' };
const TABS = [
  [0, 'assetsStockIndexRewardsTabYear'],
  [1, 'assetsStockIndexRewardsTabSum'],
] as const;

/** How an index did over ten periods, beside the market. */
export function IndexRewardsCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const [type, setType] = useState<0 | 1>(0);
  const state = useSteadyCard(indexRewards, [zoltCode, type, reportLanguage()]);
  const { data = [] } = state;
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__index-rewards"
      title={title}
      tabs={TABS.map(([key, label]) => ({ key, label: t(label) }))}
      activeTab={type}
      onTabChange={setType}
      state={state}
      texts={TEXTS}
    >
      <FigureTable
        className={`orvex-assets-stock-detail__index-rewards-table${state.isFetching ? ' is-fetching' : ''}`}
        aria-busy={state.isFetching}
      >
        <thead>
          <tr>
            <th>{t('assetsStockIndexRewardsPeriod')}</th>
            {data.map(({ name }, index) => (
              <th key={index}>{name || NO_VALUE}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rewardPeriods.map(([column, words], period) => (
            <tr key={column}>
              <th scope="row">{t(`assetsStockIndexRewards${words}`)}</th>
              {data.map(({ returns }, index) => {
                const value = returns[period]?.toFixed(2);
                return (
                  <td key={index}>
                    <TrendText trend={trendOfRate(Number(value))}>
                      {value === undefined ? NO_VALUE : `${value}%`}
                    </TrendText>
                  </td>
                );
              })}
            </tr>
          ))}
        </tbody>
      </FigureTable>
    </DataCard>
  );
}
