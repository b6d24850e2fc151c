import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { SecurityTemplateType } from '~/market/data/calendar/securityKind';
import { signedPercentText } from '~/market/data/lists/listRows';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import {
  chooseSeries,
  fundYieldAxis,
  loadFundPerformanceSeries,
  periodStart,
  valuesOn,
} from './fundPerformance';
import { FundPlot, type FundPlotData } from './FundPlot';
import './FundPerformanceChart.css';

const TYPES: Partial<Record<SecurityTemplateType, string>> = {
  fund_otc: 'assetsFundTypeOtc',
  fund_trade: 'assetsFundTypeEtf',
  fund_money: 'assetsFundTypeMoney',
  fund_hk_trade: 'assetsFundTypeHk',
  fund_abroad_trade: 'assetsFundTypeAbroad',
};

/** The first, the middle and the last one. */
export const firstMiddleLast = (dates: readonly string[]): string[] =>
  dates.length ? [dates[0], dates[Math.floor(dates.length / 2)], dates[dates.length - 1]] : [];

const percentText = (value: number | undefined) => (value === undefined ? NO_VALUE : `${value.toFixed(2)}%`);
const withDashes = (day: string) => day.replace(/(....)(..)(..)/, '$1-$2-$3');

interface PerformancePlotProps {
  zoltCode: string;
  months: number;
  fundSubType: SecurityTemplateType;
  indexCode: string;
}

/** What the fund has earned, beside the index. */
export function PerformancePlot({ zoltCode, months, fundSubType, indexCode }: PerformancePlotProps) {
  const { t } = useTranslation();
  const start = periodStart(months);
  const series = useLoad(`performance ${zoltCode} ${months} ${indexCode}`, () =>
    loadFundPerformanceSeries({ zoltCode, startDate: start, indexCode }),
  );
  const { own, other } = useMemo(() => chooseSeries(series.data ?? []), [series.data]);
  const isEmpty = series.status === 'ready' && !own;
  const data = useMemo((): FundPlotData => {
    const values = own?.points.map(({ value }) => value) ?? [];
    const others = valuesOn(own?.points ?? other?.points ?? [], other?.points ?? []);
    const axis = fundYieldAxis([...values, ...others]);
    const hasZero = axis.ticks.some((tick) => Math.abs(tick) < 1e-6);
    const dates = firstMiddleLast((own ?? other)?.points.map(({ date }) => date) ?? []);
    return {
      label: t('assetsFundChartAriaLabel'),
      left: 44,
      right: 18,
      axis,
      ticks: [...axis.ticks, ...(hasZero ? [] : [0])].map((value) => ({
        value,
        label: hasZero || value ? `${value}%` : '',
        isSolid: Math.abs(value) < 1e-6,
      })),
      values,
      others,
      dates: dates.length ? dates : [withDashes(start), '', withDashes(periodStart(0))],
      message: own ? undefined : isEmpty ? t('assetsFundPerformanceEmpty') : undefined,
      read: (place) => [
        own?.points[place]?.date ?? '',
        `${t('assetsFundPerformanceSelfLegend')} ${percentText(values[place])}`,
        `${t('assetsFundPerformanceOverlayLegend')} ${percentText(others[place])}`,
      ],
    };
  }, [own, other, isEmpty, start, t]);
  const typeKey = TYPES[fundSubType];
  const lastOf = (points: readonly number[] = []) => signedPercentText(points[points.length - 1]);
  return (
    <FundPlot data={data}>
      {typeKey && <span className="fund-performance__type">{t(typeKey)}</span>}
      {!own && !isEmpty && (
        <div className="fund-performance__state">
          <LoadState of={series} waiting={t('assetsLoading')} failed={t('assetsError')} isLine />
        </div>
      )}
      <p className="fund-performance__legend">
        <i />
        {t('assetsFundPerformanceSelfLegend')} {lastOf(data.values)}
        <i className="is-other" />
        {t('assetsFundPerformanceOverlayLegend')} {lastOf(data.others)}
      </p>
    </FundPlot>
  );
}
