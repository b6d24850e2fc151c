import { useMemo, useState } from 'react';
import { textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import type { BarLineGroup } from '~/market/cards/charts/barLineModel';
import { FinancialBarLineChart } from '~/market/cards/charts/FinancialBarLineChart';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import type { CardProps } from '../CardProps';
import { DataCard } from '../DataCard';
import { type ReadCell, reportRows } from '../replyRows';
import { useCard } from '../useCard';

// These words are the same for all readers.
const TABS = [
  {
    key: '_mainBusinessIncome',
    label: '主营业务收入',
    line: '_growthRateOfMainBusinessIncome',
    unit: '亿元',
  },
  { key: '_netProfitParent', label: '归母净利润', line: '_growthRateOfNetProfitParent', unit: '亿元' },
  { key: '_PE', label: 'PE', line: '_PEG', unit: '' },
] as const;
type Tab = (typeof TABS)[number];

/** Where a column lies when the reply names none. */
const PLACES: Record<string, number> = {
  _mainBusinessIncome: 0,
  _growthRateOfMainBusinessIncome: 1,
  _PE: 6,
  _PEG: 7,
  _netProfitParent: 8,
  _growthRateOfNetProfitParent: 9,
};

interface ForecastYear {
  /** 2023A for a reported year, 2025E for an expected one. */
  year: string;
  figures: Record<string, number | undefined>;
}

const YEAR = /^\d{4}[AE]$/;
/** The years behind these are forecasts, where their names don't tell. */
const USUALLY_REPORTED = 3;
/** So many columns the report may have. */
const MOST_COLUMNS = 20;

const yearIn = (cell: ReadCell) =>
  Array.from({ length: MOST_COLUMNS }, (_, index) => textOf(cell(index))).find((text) => YEAR.test(text));

export const parseForecast = (reply: unknown): ForecastYear[] =>
  reportRows(reply, 'INDEX_REPORT_REQUEST_FAILED', { hasColumns: true }).map((cell) => ({
    year: yearIn(cell) ?? NO_VALUE,
    figures: Object.fromEntries(
      Object.entries(PLACES).map(([name, place]) => [name, parseReportNumber(cell(name, place))]),
    ),
  }));

const forecasts = forAccount((zoltCode: string) => async (signal) => {
  const code = commandCode(zoltCode);
  if (!code) return [];
  return parseForecast(
    await reportGatewayCommand(
      `report name=Kv9.Index.IndexEvaluation.IndexEarningsForecastComprehensiveValueOverview3 zoltCode=[${code}] ShowColumnName=[all]`,
      signal,
    ),
  );
});

const numberText = (value: number) =>
  Number.isFinite(value) ? value.toLocaleString('zh-CN', { maximumFractionDigits: 2 }) : NO_VALUE;

const groupsOf = (years: readonly ForecastYear[], { key, line }: Tab): BarLineGroup<string>[] =>
  years.map(({ year, figures }, index) => {
    // What nobody knows is a gap, not nothing earned.
    const total = figures[key] ?? Number.NaN;
    const isTold = YEAR.test(year);
    return {
      segments: Number.isFinite(total) ? [total] : [],
      total,
      line: figures[line] ?? Number.NaN,
      forecast: isTold ? year.endsWith('E') : index >= USUALLY_REPORTED,
      label: isTold ? year.slice(2) : year,
      tooltip: year,
    };
  });

function ForecastChart({ years, tab }: { years: readonly ForecastYear[]; tab: Tab }) {
  const groups = useMemo(() => groupsOf(years, tab), [years, tab]);
  const totals = groups.map(({ total }) => total).filter(Number.isFinite);
  const isTrillions = tab.unit !== '' && Math.max(0, ...totals.map(Math.abs)) >= 10_000;
  const [divisor, unit] = isTrillions ? [10_000, '万亿'] : [1, tab.unit];
  const lineUnit = tab.key === '_PE' ? '' : '%';
  const lineLabel = tab.key === '_PE' ? 'PEG' : '增长率';
  const crossesZero = totals.some((total) => total > 0) && totals.some((total) => total < 0);
  return (
    <FinancialBarLineChart
      groups={groups}
      ariaLabel={tab.label}
      barLabel={`${tab.label}（${unit || '倍'}）`}
      lineLabel={lineLabel}
      formatAxisValue={(value) => numberText(value / divisor) + unit}
      formatLineAxisValue={(value) => numberText(value) + lineUnit}
      formatBarValue={(value) => numberText(value / divisor)}
      getSegmentColor={({ forecast }) => (forecast ? '#41cee7' : '#4672f6')}
      showXLabel={() => true}
      includeZero={crossesZero}
      barBaseline={crossesZero ? 'zero' : 'axis-min'}
      renderTooltip={({ total, line, tooltip }) => (
        <>
          {tooltip}
          <div>
            {tab.label}：{numberText(total / divisor)}
            {unit}
          </div>
          <div>
            {lineLabel}（右）：{numberText(line)}
            {Number.isFinite(line) && lineUnit}
          </div>
        </>
      )}
    />
  );
}

const TEXTS = { empty: '暂无盈利预测数据', error: '盈利预测加载失败，请稍后重试' };

/** What the members of an index together have earned, and are expected to. */
export function IndexEarningsForecastCard({ zoltCode, cardKey, title }: CardProps) {
  const [chosen, setChosen] = useState<Tab['key']>(TABS[0].key);
  const state = useCard(forecasts, [zoltCode]);
  return (
    <DataCard
      cardKey={cardKey}
      title={title}
      tabs={TABS}
      activeTab={chosen}
      onTabChange={setChosen}
      state={state}
      texts={TEXTS}
    >
      {state.data && (
        <ForecastChart years={state.data} tab={TABS.find(({ key }) => key === chosen) ?? TABS[0]} />
      )}
    </DataCard>
  );
}
