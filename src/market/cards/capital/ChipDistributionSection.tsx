/*
 * Shows a chart of chip costs with figures beneath it, in two modes chosen by tabs. Klines come
 * from useChipKlines; decayChips turns them into widths, from which both the chart and the
 * statistics are computed. The mode selects the colouring of the chart and the list of figures,
 * without computing the chips again. A retry replaces the whole inner component.
 */
import { useEffect, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { trackEvent } from '~/app/host/tracking/trackingAdapter';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { BusinessCard } from '../frame/BusinessCard';
import type { SectionProps } from '../frame/SectionProps';
import { Placeholder } from '~/ui/load/Placeholder';
import { CHIP_GUIDES, ChipChart } from './ChipChart';
import { type ChipStats, computeChipChart, computeChipStats, decayChips } from './chipDistribution';
import './ChipDistributionSection.css';
import { useChipKlines } from './useChipKlines';

const percent = (value?: number) => (value === undefined ? NO_VALUE : `${value.toFixed(2)}%`);

/**
 * Above 100 the decimals go from both ends, judged by the higher one: 98.6 and 103.2 read 99-103.
 * At exactly 100 they stay.
 */
function costRangeText(low?: number, high?: number): string {
  if (low === undefined || high === undefined) return NO_VALUE;
  const digits = Math.max(low, high) > 100 ? 0 : 2;
  return `${low.toFixed(digits)}-${high.toFixed(digits)}`;
}

/**
 * Each entry pairs the ending of a translation key with a reader for its figure. Readers accept
 * partial statistics, so a missing figure shows as NO_VALUE. The keys of this object are also the
 * modes.
 */
const FIGURES = {
  stat: [
    ['ProfitRate', ({ profitRate }) => percent(profitRate)],
    ['AvgCost', ({ avgCost }) => avgCost?.toFixed(2) ?? NO_VALUE],
    ['Cost90', ({ cost90Low, cost90High }) => costRangeText(cost90Low, cost90High)],
    ['Concentration', ({ concentration90 }) => percent(concentration90)],
    ['Cost70', ({ cost70Low, cost70High }) => costRangeText(cost70Low, cost70High)],
    ['Concentration', ({ concentration70 }) => percent(concentration70)],
  ],
  analyze: [
    ['LongRatio', ({ longRatio }) => percent(longRatio)],
    ['MedianRatio', ({ medianRatio }) => percent(medianRatio)],
    ['ShortRatio', ({ shortRatio }) => percent(shortRatio)],
    ['SuperRatio', ({ superRatio }) => percent(superRatio)],
  ],
} satisfies Record<string, [words: string, read: (stats: Partial<ChipStats>) => string][]>;

type Mode = keyof typeof FIGURES;

function Chips({ zoltCode, marketType, onRetry }: SectionProps & { onRetry: () => void }) {
  const { t } = useTranslation();
  const [mode, setMode] = useState<Mode>('stat');
  const { status, klines } = useChipKlines(zoltCode, marketType);
  // The widths are computed once and shared, so chart and statistics rest on the same decay. The
  // work is repeated only when klines is a new reference, not when the mode changes.
  const { chart, stats } = useMemo(() => {
    const widths = decayChips(klines);
    return { chart: computeChipChart(klines, widths), stats: computeChipStats(klines, widths) };
  }, [klines]);
  const isReady = status === 'ready';
  // Depends on the status alone, so a view is also reported when the klines are ready but yield no
  // chart.
  useEffect(() => {
    if (isReady) trackEvent('assets.stock.detail.chip.view', { zoltCode });
  }, [isReady, zoltCode]);

  const words = 'assetsStockDetailChip';
  const title = t(`${words}Title`);
  const renderChips = () => {
    // A chart takes precedence over the status: once there is one, it stays on screen whatever the
    // feed reports. Only without a chart does the status decide between the empty text and the
    // skeleton.
    if (!chart) {
      if (status === 'ready')
        return <p className="orvex-assets-stock-detail__chip-empty">{t(`${words}NoData`)}</p>;
      return (
        <div
          className="orvex-assets-stock-detail__chip-skeleton"
          role="status"
          aria-label={t('assetsLoading')}
        >
          <Placeholder kind="cards" count={2} />
        </div>
      );
    }
    // The figures are keyed by place because the word Concentration occurs twice in one list.
    return (
      <>
        <ChipChart result={chart} mode={mode} label={title} />
        <p className="chip-prices">
          {CHIP_GUIDES.map(({ label, share, colour }) => (
            <span key={label}>
              <i style={{ background: colour }} />
              {t(words + label)} {(share * chart.chipMaxPrice).toFixed(2)}
            </span>
          ))}
        </p>
        <dl className="chip-figures">
          {FIGURES[mode].map(([name, read], place) => (
            <div key={place}>
              <dt>{t(words + name)}</dt>
              <dd>{read(stats ?? {})}</dd>
            </div>
          ))}
        </dl>
      </>
    );
  };
  // Tabs appear only with a chart, as there is nothing to switch before. A fallback counts as an
  // error only while no chart can be computed.
  return (
    <BusinessCard
      title={title}
      tabs={
        chart
          ? [
              { key: 'stat', label: t(`${words}StatTab`) },
              { key: 'analyze', label: t(`${words}AnalyzeTab`) },
            ]
          : []
      }
      activeTab={mode}
      onTabChange={setMode}
      status={!chart && status === 'fallback' ? 'error' : 'ready'}
      errorText={t('assetsError')}
      retryText={t('assetsRetry')}
      onRetry={onRetry}
    >
      {renderChips()}
    </BusinessCard>
  );
}

/** At which prices those who hold a security have bought it, and for how long they have held it. */
export function ChipDistributionSection(props: SectionProps) {
  // A new key makes React discard the old Chips and mount a fresh one, so its hooks start over.
  // The chosen mode goes back to stat as well.
  const [attempt, setAttempt] = useState(0);
  return <Chips key={attempt} {...props} onRetry={() => setAttempt(attempt + 1)} />;
}
