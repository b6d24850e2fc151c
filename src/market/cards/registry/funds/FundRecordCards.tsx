import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import './FundRecordCards.css';
import { FundFigureTable } from './FundFigureTable';
import { fundBacktest, fundPerformance, fundRisks, type PerformanceTab, riskIndicators } from './fundLoads';

const textsOf = (card: string) => ({ empty: `assetsFund${card}Empty`, error: `assetsFund${card}Error` });
const [PERFORMANCE, FEATURED, BACKTEST] = ['Performance', 'Featured', 'Backtest'].map(textsOf);
const TABS: [tab: PerformanceTab, words: string][] = [
  ['periodic', 'Periodic'],
  ['annual', 'Annual'],
  ['aip', 'Aip'],
];
const FRAME = 'orvex-assets-stock-detail__fund-data-card';

/** How a fund did, against its peers, and as a savings plan. */
export function FundPerformanceCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const [tab, setTab] = useState<PerformanceTab>('periodic');
  const state = useCard(fundPerformance, [zoltCode, tab]);
  const heads = tab === 'aip' ? ['RegularAip', 'SmartAip'] : ['Return', 'PeerAverage'];
  return (
    <DataCard
      cardKey={cardKey}
      className={`${FRAME} fund-performance-card`}
      title={title}
      tabs={TABS.map(([key, words]) => ({ key, label: t(`assetsFundPerformance${words}`) }))}
      activeTab={tab}
      onTabChange={setTab}
      state={state}
      texts={PERFORMANCE}
    >
      <FundFigureTable
        label={title}
        heads={['Period', ...heads].map((words) => t(`assetsFundPerformance${words}`))}
        rows={state.data ?? []}
      />
    </DataCard>
  );
}

/** What it took to get there. */
export function FundFeaturedDataCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(fundRisks, [zoltCode]);
  return (
    <DataCard
      cardKey={cardKey}
      className={`${FRAME} fund-featured-data-card`}
      title={title}
      state={state}
      texts={FEATURED}
    >
      <FundFigureTable
        label={title}
        heads={['', t('assetsFundFeaturedFund'), t('assetsFundFeaturedPeer')]}
        rows={state.data ?? []}
        unitOf={(index) => riskIndicators[index].unit}
        nameOf={(_row, index) => {
          const { words, isHigherBetter } = riskIndicators[index];
          return (
            <>
              {t(`assetsFundFeatured${words}`)}
              <small>
                {t(isHigherBetter ? 'assetsFundFeaturedHigherBetter' : 'assetsFundFeaturedLowerBetter')}
              </small>
            </>
          );
        }}
      />
      <p className="fund-data-card__note">{t('assetsFundFeaturedFootnote')}</p>
    </DataCard>
  );
}

/** What a holding of some years would have brought. */
export function FundBacktestCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(fundBacktest, [zoltCode]);
  return (
    <DataCard
      cardKey={cardKey}
      className={`${FRAME} fund-backtest-card`}
      title={title}
      state={state}
      texts={BACKTEST}
    >
      <FundFigureTable
        label={title}
        heads={['', t('assetsFundBacktestWinRate'), t('assetsFundBacktestAverageReturn')]}
        rows={state.data ?? []}
        nameOf={({ period }) => t(`assetsFundBacktestPeriod${period}`)}
      />
      <p className="fund-data-card__note">*{t('assetsFundBacktestDisclaimer')}</p>
    </DataCard>
  );
}
