import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { useThemeColours } from '~/ui/charts/useThemeColours';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import { buildPePbChartOption, pePbColors } from './buildPePbChartOption';
import { indexPePb, type PePbDay, type Ratio, summarize } from './indexPePb';
import './IndexHistoryPePbCard.css';

const OptionChart = lazyComponent(() => import('~/ui/charts/OptionChart').then((m) => m.OptionChart));

const TEXTS = { empty: 'assetsStockIndexHistoryPEPBEmpty', error: 'assetsStockIndexHistoryPEPBError' };
const TABS: [ratio: Ratio, words: string][] = [
  ['pe', 'PE'],
  ['pb', 'PB'],
];
const FIGURES = [
  ['XCurrent', 'current', 'is-value'],
  ['XPercentile', 'position', undefined],
  ['XDanger', 'danger', 'is-danger'],
  ['XChance', 'chance', 'is-chance'],
  ['Index', 'close', 'is-index'],
  ['XMax', 'max', undefined],
  ['XAvg', 'mean', undefined],
  ['XMin', 'min', undefined],
] as const;

function Valuation({ rows, ratio }: { rows: readonly PePbDay[]; ratio: Ratio }) {
  const { t } = useTranslation();
  const colours = useThemeColours();
  const summary = useMemo(() => summarize(rows, ratio), [rows, ratio]);
  const name = t(`assetsStockIndexHistoryPEPBLegend${ratio.toUpperCase()}`);
  const option = useMemo(
    () => (summary.days.length ? buildPePbChartOption(summary, name, colours) : null),
    [summary, name, colours],
  );
  const legend = [
    [pePbColors.value, name],
    [pePbColors.danger, t('assetsStockIndexHistoryPEPBLegendDanger')],
    [pePbColors.chance, t('assetsStockIndexHistoryPEPBLegendChance')],
    [pePbColors.index, t('assetsStockIndexHistoryPEPBLegendIndex')],
  ];
  return (
    <>
      <p className="orvex-assets-stock-detail__index-history-pepb-summary">
        {FIGURES.map(([words, figure, className]) => {
          const value = summary[figure];
          return (
            <span key={words}>
              {t(`assetsStockIndexHistoryPEPB${words}`)}:
              <b className={className}>
                {value === undefined ? NO_VALUE : value.toFixed(2)}
                {figure === 'position' && value !== undefined && '%'}
              </b>
            </span>
          );
        })}
      </p>
      <div className="orvex-assets-stock-detail__index-history-pepb-chart">
        {option ? (
          <LazyPart ifFails="line">
            <OptionChart option={option} height={220} notMerge />
          </LazyPart>
        ) : (
          <p>{t('assetsStockIndexHistoryPEPBEmpty')}</p>
        )}
      </div>
      <p className="index-history-pepb-legend">
        {legend.map(([color, text]) => (
          <span key={color}>
            <i style={{ background: color }} />
            {text}
          </span>
        ))}
      </p>
    </>
  );
}

/** Whether an index is dear or cheap, held against its own past. */
export function IndexHistoryPePbCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const [ratio, setRatio] = useState<Ratio>('pe');
  const state = useCard(indexPePb, [zoltCode]);
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__index-history-pepb"
      title={title}
      tabs={TABS.map(([key, words]) => ({ key, label: t(`assetsStockIndexHistoryPEPBTab${words}`) }))}
      activeTab={ratio}
      onTabChange={setRatio}
      state={state}
      texts={TEXTS}
    >
      {state.data && <Valuation rows={state.data} ratio={ratio} />}
    </DataCard>
  );
}
