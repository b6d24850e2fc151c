/*
 * Shows what institutions say of a share in a card with two tabs, one for ratings and one for
 * target prices. A loader fetches the reply and reads it into one InstitutionView, from which both
 * panes draw, so changing the tab loads nothing. Missing figures become NO_VALUE or pass through
 * figureText before they reach the grids.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { forAccount } from '~/app/net/forAccount';
import { getInstitutionViewpoints } from '~/market/data/api/mobileMarketApi';
import { reportLanguage } from '~/market/data/api/reportGateway';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { SectionProps } from '../../frame/SectionProps';
import { figureText } from '../../charts/chartParts';
import { DataCard } from '../../registry/DataCard';
import { useCard } from '../../registry/useCard';
import { FigureGrid } from '../parts/FigureGrid';
import { PartialNote } from '../parts/PartialNote';
import './InstitutionViewSection.css';
import { type InstitutionView, RATING_COUNTS, readInstitutionView } from './institutionView';
import { RatingDistributionBar } from './RatingDistributionBar';
import { TargetPriceChart } from './TargetPriceChart';
import { UpsideHelpButton } from './UpsideHelpButton';

const TEXTS = { empty: 'assetsStockDetailInstitutionEmpty', error: 'assetsStockDetailInstitutionLoadFailed' };
/**
 * The keys double as places in the list of panes in the section below: 0 is Ratings and 1 is
 * Targets. A change of order in one needs the same change in the other.
 */
const TABS = [
  [0, 'assetsStockDetailInstitutionTabRating'],
  [1, 'assetsStockDetailInstitutionTabTarget'],
] as const;

/**
 * The language is an argument of the loader beside code and market, since the request itself
 * carries it.
 */
const views = forAccount(
  async (zoltCode: string, marketType: string, lan: string) =>
    readInstitutionView(await getInstitutionViewpoints({ zoltCode, marketType, lan })),
  { minutes: 5 },
);

/**
 * A label with the value 1.8 reads as the label followed by (1.80). The two parts are independent:
 * without a label NO_VALUE stands before the number, and without a value the brackets go too.
 */
function ratingText({ label, value }: InstitutionView['latestRating']): string {
  const number = value === undefined ? '' : `(${value.toFixed(2)})`;
  return (label || NO_VALUE) + number;
}

/**
 * Counts of zero and missing counts are both left out, in the order of RATING_COUNTS: buy 12,
 * ratedHolders 0 and sell 1 give 12买入,1卖出. If nothing remains, the joined text is empty and
 * NO_VALUE takes its place.
 */
const countsText = (distribution: InstitutionView['distribution']): string =>
  RATING_COUNTS.filter(([name]) => distribution[name])
    .map(([name, word]) => distribution[name] + word)
    .join(',') || NO_VALUE;

const Ratings = ({ view }: { view: InstitutionView }) => (
  <>
    <RatingDistributionBar latestRating={view.latestRating.value} />
    <FigureGrid
      columns={2}
      figures={[
        { label: '最新评级', value: ratingText(view.latestRating) },
        { label: '机构评级', value: countsText(view.distribution) },
        { label: '上月评级', value: ratingText(view.lastMonthRating) },
        { label: '买入研报数排名', value: view.ranking ?? NO_VALUE },
      ]}
    />
  </>
);

/**
 * The upside arrives as a proportion and is shown in per cent, so 0.25 becomes 25. Exactly -1 is
 * what a target of zero yields, a fall by the whole price, and is treated like a missing figure;
 * other negative values are kept as real falls. The note on monthly history needs points as well,
 * so it does not stand below an empty chart.
 */
function Targets({ view }: { view: InstitutionView }) {
  const { t } = useTranslation();
  // A target of nothing means that there is none.
  const upside = view.upside === undefined || view.upside === -1 ? undefined : view.upside * 100;
  return (
    <>
      <FigureGrid
        columns={2}
        figures={[
          { label: '最新一致目标价', value: figureText(view.targetPrice) },
          {
            label: (
              <>
                上涨空间
                <UpsideHelpButton />
              </>
            ),
            value: figureText(upside, '%'),
          },
        ]}
      />
      <TargetPriceChart points={view.targetPoints} />
      {view.historyFrequency === 'monthly' && view.targetPoints.length > 0 && (
        <p className="institution-view__note">{t('assetsStockDetailInstitutionMonthlyHistory')}</p>
      )}
    </>
  );
}

/** What banks and brokers think of a share, and what price they expect. */
export function InstitutionViewSection({
  zoltCode,
  marketType,
}: Pick<SectionProps, 'zoltCode' | 'marketType'>) {
  const { t } = useTranslation();
  const [tab, setTab] = useState<0 | 1>(0);
  const state = useCard(views, [zoltCode, marketType, reportLanguage()]);
  const { data: view } = state;
  // The note on a partial failure stands above the panes and does not replace them, so whatever
  // did arrive stays readable while its retry is offered.
  return (
    <DataCard
      title={t('assetsStockDetailInstitutionTitle')}
      tabs={TABS.map(([key, label]) => ({ key, label: t(label) }))}
      activeTab={tab}
      onTabChange={setTab}
      state={state}
      texts={TEXTS}
    >
      {view?.partialFailure && (
        <PartialNote text={t('assetsStockDetailInstitutionPartialError')} onRetry={state.retry} />
      )}
      {view && (
        // Both are there, so that the card is always as high as the higher one.
        <div className="institution-view">
          {[Ratings, Targets].map((View, key) => (
            <div key={key} className={key === tab ? '' : 'is-away'}>
              <View view={view} />
            </div>
          ))}
        </div>
      )}
    </DataCard>
  );
}
