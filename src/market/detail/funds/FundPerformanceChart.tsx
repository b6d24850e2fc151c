import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { SecurityTemplateType } from '~/market/data/calendar/securityKind';
import { Tabs } from '~/ui/controls/Tabs';
import { useLoad } from '~/ui/load/useLoad';
import './FundPerformanceChart.css';
import { loadCurrentFundManagers } from './fundManagers';
import { FUND_CHART_PERIODS } from './fundPerformance';
import { NavPlot } from './NavPlot';
import { PerformancePlot } from './PerformancePlot';

const VIEWS = [
  { id: 'performance', labelKey: 'assetsFundPerformanceTab' },
  { id: 'nav', labelKey: 'assetsFundNavTrendTab' },
] as const;

interface FundPerformanceChartProps {
  zoltCode: string;
  fundSubType: SecurityTemplateType;
  /** To compare it with. */
  indexCode?: string;
}

/** How a fund did that nobody trades during the day, and who manages it. */
export function FundPerformanceChart({
  zoltCode,
  fundSubType,
  indexCode = '000300.SH',
}: FundPerformanceChartProps) {
  const { t } = useTranslation();
  const [view, setView] = useState<(typeof VIEWS)[number]['id']>('performance');
  const [period, setPeriod] = useState<(typeof FUND_CHART_PERIODS)[number]['key']>('3m');
  const months = FUND_CHART_PERIODS.find(({ key }) => key === period)!.months;
  const managers = useLoad(`managers ${zoltCode}`, () => loadCurrentFundManagers({ zoltCode })).data ?? [];
  return (
    <>
      <Tabs
        label={t('assetsFundChartAriaLabel')}
        tabs={VIEWS.map(({ id, labelKey }) => ({ id, label: t(labelKey) }))}
        chosen={view}
        onChoose={setView}
      />
      <p className="fund-performance__managers">
        {managers.length > 0 && t('assetsFundCurrentManager') + managers.map(({ name }) => name).join('、')}
      </p>
      {view === 'nav' ? (
        <NavPlot zoltCode={zoltCode} months={months} isMoney={fundSubType === 'fund_money'} />
      ) : (
        <PerformancePlot {...{ zoltCode, months, fundSubType, indexCode }} />
      )}
      <Tabs
        label={t('assetsFundPerformanceTab')}
        tabs={FUND_CHART_PERIODS.map(({ key, labelKey }) => ({ id: key, label: t(labelKey) }))}
        chosen={period}
        onChoose={setPeriod}
      />
    </>
  );
}
