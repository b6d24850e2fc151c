import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { PLOT, TOOLTIP } from '~/ui/charts/chartStyle';
import { useThemeColours } from '~/ui/charts/useThemeColours';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { useCard } from '../useCard';
import { fundAge, type FundProfile, fundProfile } from './fundLoads';
import './FundProfileCard.css';

const OptionChart = lazyComponent(() => import('~/ui/charts/OptionChart').then((m) => m.OptionChart));
const TEXTS = { empty: 'assetsFundProfileEmpty', error: 'assetsFundProfileError' };

interface FundScaleChartProps {
  points: FundProfile['scaleHistory'];
  unit: string;
  name: string;
}

/** How large the fund was at each of its last reports. */
function FundScaleChart({ points, unit, name }: FundScaleChartProps) {
  const { t } = useTranslation();
  const colours = useThemeColours();
  const time = t('assetsStockDetailShareholderTime');
  const option = useMemo(
    () => ({
      animation: false,
      grid: { ...PLOT, left: 8, right: 8, top: 12, bottom: 8 },
      tooltip: {
        ...TOOLTIP,
        trigger: 'axis',
        formatter: ([point]: { axisValue: string; value: number }[]) =>
          `${time}:${point?.axisValue ?? NO_VALUE}\n${name}:${point?.value ?? NO_VALUE}${unit}`,
      },
      xAxis: {
        type: 'category',
        data: points.map(({ date }) => date),
        axisLabel: { color: colours.text3, fontSize: 11, hideOverlap: true },
        axisLine: { lineStyle: { color: colours.line } },
        axisTick: { show: false },
      },
      yAxis: {
        type: 'value',
        scale: true,
        splitNumber: 4,
        axisLabel: { color: colours.text3, formatter: (value: number) => value + unit },
        splitLine: { lineStyle: { color: colours.line, type: 'dashed' } },
      },
      series: [
        { type: 'bar', name, barMaxWidth: 14, color: '#3f70ef', data: points.map(({ value }) => value) },
      ],
    }),
    [points, unit, name, time, colours],
  );
  return (
    <LazyPart ifFails="line">
      <OptionChart option={option} height={210} notMerge />
    </LazyPart>
  );
}

/** Since when there is the fund, and how large it is. */
export function FundProfileCard({ zoltCode, cardKey, title }: CardProps) {
  const { t } = useTranslation();
  const state = useCard(fundProfile, [zoltCode]);
  const { fundStartDate = '', latestScale, scaleHistory = [] } = state.data ?? {};
  const age = fundAge(fundStartDate);
  const unit = t('assetsFundProfileScaleUnit');
  const name = t('assetsFundProfileScaleChange');
  return (
    <DataCard
      cardKey={cardKey}
      className="orvex-assets-stock-detail__fund-data-card fund-profile-card"
      title={title}
      state={state}
      texts={TEXTS}
    >
      <dl className="fund-profile-card__summary">
        <div>
          <dt>{t('assetsFundProfileStartDate')}</dt>
          <dd>
            {fundStartDate || NO_VALUE}
            {age && `(${t('assetsFundProfileAge', { ...age })})`}
          </dd>
        </div>
        <div>
          <dt>{t('assetsFundProfileScale')}</dt>
          <dd>{typeof latestScale === 'number' ? latestScale.toFixed(2) + unit : NO_VALUE}</dd>
        </div>
      </dl>
      {scaleHistory.length > 0 && (
        <>
          <div
            className="fund-profile-card__chart"
            role="img"
            aria-label={name}
            data-point-count={scaleHistory.length}
          >
            <FundScaleChart points={scaleHistory} unit={unit} name={name} />
          </div>
          <p className="fund-profile-card__legend">
            <i />
            {name}
          </p>
        </>
      )}
    </DataCard>
  );
}
