import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { signedPercentText, trendOfPercent, trendOfRate } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { TrendText } from '~/market/data/quotes/TrendText';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { FUND_WEIGHTINGS, loadFundNav, type PlotAxis, periodStart } from './fundPerformance';
import { FundPlot, type FundPlotData } from './FundPlot';
import './FundPerformanceChart.css';
import { firstMiddleLast } from './PerformancePlot';

const FORWARD = 1;

function axisOf(values: readonly number[]): PlotAxis {
  let [min, max] = values.reduce(
    ([low, high], value) => [Math.min(low, value), Math.max(high, value)],
    [Infinity, -Infinity],
  );
  if (!values.length) [min, max] = [0, 1];
  if (min === max) {
    const room = Math.abs(min) / 100 || 0.01;
    [min, max] = [min - room, max + room];
  }
  return { min, max, ticks: [0, 1, 2, 3, 4].map((place) => max - (place * (max - min)) / 4) };
}

const withDashes = (day: string) => day.replace(/(....)(..)(..)/, '$1-$2-$3');

interface NavPlotProps {
  zoltCode: string;
  months: number;
  /** Such funds are always worth 1. */
  isMoney: boolean;
}

/** What a unit of the fund was worth day by day. */
export function NavPlot({ zoltCode, months, isMoney }: NavPlotProps) {
  const { t } = useTranslation();
  const [weight, setWeight] = useState(FORWARD);
  const nav = useLoad(`nav ${zoltCode} ${months} ${weight}`, () =>
    loadFundNav({ zoltCode, months, weight, startDate: periodStart(months) }),
  );
  const data = useMemo((): FundPlotData => {
    const points = nav.data ?? [];
    const values = points.map(({ close }) => close);
    const [first] = values;
    const changeOf = (value: number) => (first ? `${((value / first - 1) * 100).toFixed(2)}%` : NO_VALUE);
    const axis = axisOf(values);
    return {
      label: t('assetsFundNavAriaLabel'),
      left: 40,
      right: 42,
      axis,
      ticks: values.length
        ? axis.ticks.map((value, place) => ({
            value,
            label: value.toFixed(4),
            change: changeOf(value),
            isSolid: place === axis.ticks.length - 1,
          }))
        : [],
      values,
      dates: firstMiddleLast(points.map(({ day }) => withDashes(day))),
      message: nav.data && !values.length ? t('assetsFundNavEmpty') : undefined,
      read: (place) => [
        withDashes(points[place].day),
        `${t('assetsFundNavNetValue')} ${values[place].toFixed(4)}`,
        `${t('assetsFundNavTrendChangePercent')} ${changeOf(values[place])}`,
      ],
    };
  }, [nav.data, t]);

  const { values } = data;
  const change = values.length ? values[values.length - 1] - values[0] : undefined;
  const rate = change === undefined || !values[0] ? undefined : (change / values[0]) * 100;
  return (
    <>
      {!isMoney && (
        <p className="fund-performance__change">
          {t('assetsFundNavTrendChange')}
          <TrendText trend={trendOfRate(change)}>{change?.toFixed(4) ?? NO_VALUE}</TrendText>
          {t('assetsFundNavTrendChangePercent')}
          <TrendText trend={trendOfPercent(rate)}>{signedPercentText(rate)}</TrendText>
          <button type="button" onClick={() => setWeight((weight + 1) % FUND_WEIGHTINGS.length)}>
            {t(FUND_WEIGHTINGS[weight].labelKey)}
          </button>
        </p>
      )}
      <FundPlot data={data}>
        {!nav.data && (
          <div className="fund-performance__state">
            <LoadState of={nav} waiting={t('assetsLoading')} failed={t('assetsError')} isLine />
          </div>
        )}
      </FundPlot>
    </>
  );
}
