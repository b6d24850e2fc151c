import { useTranslation } from 'react-i18next';
import type { ChartOption } from '~/ui/charts/ChartOption';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { LoadState } from '~/ui/load/LoadState';
import type { Loaded } from '~/ui/load/useLoad';
import { HoldingsChartSkeleton } from './HoldingsSkeletons';

const OptionChart = lazyComponent(() => import('~/ui/charts/OptionChart').then((m) => m.OptionChart));

/** A part of the analysis, as far as it is there. */
export interface AnalysisPart<Data> {
  status: Loaded<unknown>['status'];
  data?: Data;
  retry: () => void;
}

interface HoldingsChartProps {
  of: AnalysisPart<unknown>;
  /** None while there is nothing to draw. */
  option?: ChartOption;
  height: number;
  /** What the chart looks like while it is on its way. */
  variant?: 'pie' | 'bar';
}

/** A chart across its section, or why there is none. */
export function HoldingsChart({ of, option, height, variant }: HoldingsChartProps) {
  const { t } = useTranslation();
  const placeholder = <HoldingsChartSkeleton variant={variant} />;
  return option ? (
    <LazyPart placeholder={placeholder} ifFails="line">
      <OptionChart option={option} height={height} notMerge />
    </LazyPart>
  ) : (
    <LoadState of={of} placeholder={placeholder} empty={t('assetsEmpty')} isLine />
  );
}
