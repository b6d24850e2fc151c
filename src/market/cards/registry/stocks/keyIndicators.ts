import { textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import type { BarLineGroup } from '~/market/cards/charts/barLineModel';
import { reportGatewayCommand } from '~/market/data/api/reportGateway';
import {
  normalizeReportDate,
  parseReportNumber,
  shiftMonthsClamped,
  toYmd,
} from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { reportRows } from '../replyRows';

export interface KeyIndicator {
  key: string;
  labelKey: string;
  unit: 'amount' | 'decimal' | 'percent';
  /** Counts up over the year, so that its quarters stack up to it. */
  isCumulative?: boolean;
}

const label = (name: string) => `assetsStockKeyIndicator${name}`;
const shared: KeyIndicator[] = [
  { key: 'operatingRevenue', labelKey: label('OperatingRevenue'), unit: 'amount', isCumulative: true },
  { key: 'eps', labelKey: label('Eps'), unit: 'decimal' },
  { key: 'bps', labelKey: label('Bps'), unit: 'decimal' },
  { key: 'cfps', labelKey: label('Cfps'), unit: 'decimal' },
];
const profit = (labelKey: string): KeyIndicator => ({
  key: 'parentNetProfit',
  labelKey,
  unit: 'amount',
  isCumulative: true,
});
const roe: KeyIndicator = { key: 'roeDiluted', labelKey: label('RoeDiluted'), unit: 'percent' };

const ofMainland: readonly KeyIndicator[] = [
  profit(label('ParentNetProfit')),
  ...shared,
  { key: 'grossMargin', labelKey: label('GrossMargin'), unit: 'percent' },
  roe,
  { key: 'surplusCapitalPerShare', labelKey: label('SurplusCapital'), unit: 'decimal' },
];
const ofOthers: readonly KeyIndicator[] = [
  profit(label('NetProfit')),
  ...shared,
  roe,
  { key: 'roa', labelKey: label('Roa'), unit: 'percent' },
  { key: 'assetLiabilityRatio', labelKey: label('AssetLiabilityRatio'), unit: 'percent' },
];

/** The columns behind period and date, in the order in which they are asked for; "+" marks a change on the year. */
const MAINLAND_FIELDS =
  'F61_1854=parentNetProfit HolderNetProfitRatio=+parentNetProfit F83_1854=operatingRevenue IncomeRatio=+operatingRevenue F25_5034=eps F28_5034=bps F29_5034=cfps F130_1853=roeDiluted F41_5034=surplusCapitalPerShare F7_1158=grossMargin F132_1853 F27_5034=forecastEps F60_1854 NetProfitYoy F48_1854 ProfitRatio ReportType=type';
const OTHER_FIELDS =
  'NetProfit=parentNetProfit NetProfitGrowRate=+parentNetProfit TotalOperatReve=operatingRevenue TotalOperatReveGrowRate=+operatingRevenue BasicEPS=eps BPS=bps Cfps=cfps RoeDilution=roeDiluted ROA=roa AssetLiabilityRatio=assetLiabilityRatio ROE OperatProfit OperatProfitGrowRate ReportType=type ReportYear NetProfitToParent NetProfitToParentRate';

const isForeign = (zoltCode: string) => /\.(HK|US|TW|TWO|O|N|A)$/i.test(zoltCode.trim());

export const keyIndicatorsOf = (zoltCode: string): readonly KeyIndicator[] =>
  isForeign(zoltCode) ? ofOthers : ofMainland;

const fieldsOf = (zoltCode: string) =>
  (isForeign(zoltCode) ? OTHER_FIELDS : MAINLAND_FIELDS).split(' ').map((entry) => {
    const [column, holds = ''] = entry.split('=');
    return { column, holds };
  });

type Figures = Partial<Record<string, number>>;

/** One report of a company. */
export interface IndicatorRow {
  /** 2024-12-31; "" without one. */
  date: string;
  /** The report's name, such as 年报. */
  period: string;
  isForecast: boolean;
  values: Figures;
  /** Change on the year, in per cent. */
  yoy: Figures;
}

/** Where the service doesn't tell a change, it is reckoned from the same report of the year before. */
function fillYearOnYear(rows: IndicatorRow[], keys: readonly string[]): void {
  for (const row of rows) {
    const year = Number(row.date.slice(0, 4));
    const before = rows.find(
      ({ period, date }) => period === row.period && Number(date.slice(0, 4)) === year - 1,
    );
    for (const key of keys) {
      const [now, then] = [row.values[key], before?.values[key]];
      if (row.yoy[key] === undefined && now !== undefined && then)
        row.yoy[key] = ((now - then) / Math.abs(then)) * 100;
    }
  }
}

export function parseKeyIndicators(reply: unknown, zoltCode: string): IndicatorRow[] {
  const fields = fieldsOf(zoltCode);
  const rules = { leastColumns: fields.length + 2, hasColumns: true };
  const rows = reportRows(reply, 'KEY_INDICATORS_REQUEST_FAILED', rules).map((cell): IndicatorRow => {
    const isForecast = fields.some(
      ({ holds }, index) => holds === 'type' && /预测|forecast/i.test(textOf(cell(index + 2))),
    );
    const [values, yoy]: Figures[] = [{}, {}];
    fields.forEach(({ holds }, index) => {
      if (!holds || holds === 'type') return;
      const number = parseReportNumber(cell(index + 2));
      if (holds.startsWith('+')) yoy[holds.slice(1)] = number;
      else values[holds] = number;
    });
    const { forecastEps, ...figures } = values;
    if (isForecast && !figures.eps) figures.eps = forecastEps;
    // The service's way to say that there is no date.
    const date = Number(cell(1)) === 65535 ? '' : normalizeReportDate(cell(1));
    return { date, period: textOf(cell(0)), isForecast, values: figures, yoy };
  });
  const known = rows
    .filter(({ date, values }) => date || Object.values(values).some((value) => value !== undefined))
    .sort((one, other) => one.date.localeCompare(other.date));
  fillYearOnYear(
    known,
    keyIndicatorsOf(zoltCode).map(({ key }) => key),
  );
  return known;
}

const currencyOf = (code: string) => {
  if (!isForeign(code)) return 'CNY';
  return /\.(O|N|A|US)$/.test(code) ? 'USD' : 'HKD';
};

const RESERVE = 'surplusCapitalPerShare';

/** Capital reserve per share at the end of each quarter, by date: many reports lack it. */
async function reserves(code: string, start: string, end: string): Promise<Map<string, number | undefined>> {
  const reply = await reportGatewayCommand(
    `ZSD('${code}','s_fa_surpluscapitalps','${start}','${end}','order=d','rptType=1','currencyType=') days=alldays period=q`,
  );
  // The code may stand between date and value.
  return new Map(
    reportRows(reply, 'CAPITAL_RESERVE_REQUEST_FAILED').map((cell) => [
      normalizeReportDate(cell(0)),
      parseReportNumber(cell(2) ?? cell(1)),
    ]),
  );
}

function addReserves(rows: IndicatorRow[], byDate: Map<string, number | undefined>) {
  for (const { date, values, isForecast } of rows) if (!isForecast) values[RESERVE] = byDate.get(date);
  fillYearOnYear(rows, [RESERVE]);
}

/** Lists without their reserves, since these couldn't be had. */
const incomplete = new WeakSet<IndicatorRow[]>();

async function loadKeyIndicators(zoltCode: string): Promise<IndicatorRow[]> {
  const code = commandCode(zoltCode);
  if (!code) throw new Error('MISSING_ZOLT_CODE');
  const now = new Date();
  const [start, end] = [toYmd(shiftMonthsClamped(now, -96)), toYmd(now)];
  const [report, key] = isForeign(code)
    ? ['Kv9_2.Stock.Abroad.HKFinaAbstract_RP23', `zoltcode=[${code}] startdate=[${start}] enddate=[${end}]`]
    : ['Kv9_2.Stock.FinaNP.FinaAbstract_RP26', `zoltCode=[${code}] startDate=[${start}] endDate=[${end}]`];
  const columns = ['ReportPeriodType', 'ReportDate', ...fieldsOf(code).map(({ column }) => column)];
  const reply = await reportGatewayCommand(
    `report name=${report} ${key} ipo=[all] reportPeriod=[63] reportType=[1] ShowCurrency=[${currencyOf(code)}] rateFlag=[0] showcolumnname=[${columns.join(',')}] lan=CN`,
  );
  const rows = parseKeyIndicators(reply, code);
  if (isForeign(code) || rows.some(({ values }) => values[RESERVE] !== undefined)) return rows;
  // All other figures are worth seeing without it.
  const found = await reserves(code, start, end).catch(() => null);
  if (found) addReserves(rows, found);
  else incomplete.add(rows);
  return rows;
}

/** Eight years of reports. */
export const keyIndicators = forAccount(loadKeyIndicators, { keeps: (rows) => !incomplete.has(rows) });

/** Half a year comes first: "半年报" holds the word for a whole one, too. */
const KINDS = [
  ['HY', /中报|半年|semi|hy/i],
  ['FY', /年报|annual|fy|ann/i],
  ['Q3', /三季|q3/i],
  ['Q1', /一季|q1/i],
] as const;

const kindOf = ({ period }: IndicatorRow) => KINDS.find(([, words]) => words.test(period))?.[0];

export interface IndicatorTooltip {
  total: number;
  /** At the end of each quarter, from the start of the year; none where the indicator doesn't count up. */
  quarters: (number | undefined)[];
  /** Not finite where nobody knows the change. */
  line: number;
}

/** A year's forecast stands behind its report. */
const orderOf = (label: string) => Number(label.slice(0, 4)) + (label.endsWith('E') ? 0.5 : 0);

const MOST_BARS = 7;

/** A bar a year, and one more where a forecast stands. */
export function buildIndicatorBars(
  rows: readonly IndicatorRow[],
  { key, isCumulative = false }: KeyIndicator,
): BarLineGroup<IndicatorTooltip>[] {
  const years = [...new Set(rows.flatMap(({ date }) => /^\d{4}/.exec(date)?.[0] ?? []))];
  const bars = years.flatMap((year) => {
    const ofYear = rows.filter(({ date }) => date.startsWith(year));
    const reported = ofYear.filter(({ isForecast }) => !isForecast);
    const latest = reported[reported.length - 1];
    const [Q1, HY, Q3, FY] = (['Q1', 'HY', 'Q3', 'FY'] as const).map(
      (kind) => reported.find((row) => kindOf(row) === kind)?.values[key],
    );
    const forecasts = ofYear.filter(({ isForecast, values }) => isForecast && values[key] !== undefined);
    const forecast = forecasts.find(({ date }) => date === forecasts[forecasts.length - 1].date);
    const groups: BarLineGroup<IndicatorTooltip>[] = [];

    const total = latest?.values[key] ?? FY ?? HY ?? Q3 ?? Q1;
    if (latest && total !== undefined) {
      const kind = kindOf(latest);
      const stack = { FY: [Q1, HY, Q3, FY], Q3: [Q1, HY, Q3], HY: [Q1, HY], Q1: [Q1] }[kind ?? 'Q1'];
      let sum = 0;
      const segments = stack.flatMap((value) => {
        if (value === undefined) return [];
        const quarter = value - sum;
        sum = value;
        return quarter;
      });
      const line = latest.yoy[key] ?? Number.NaN;
      groups.push({
        segments: isCumulative ? segments : [total],
        total,
        line,
        label: year + (kind ?? ''),
        tooltip: { total, quarters: isCumulative ? [Q1, HY, Q3, FY] : [], line },
      });
    }
    const expected = forecast?.values[key];
    if (forecast && expected !== undefined) {
      const line = forecast.yoy[key] ?? Number.NaN;
      groups.push({
        segments: [expected],
        total: expected,
        line,
        forecast: true,
        label: `${year}E`,
        tooltip: { total: expected, quarters: [], line },
      });
    }
    return groups;
  });
  return bars.sort((one, other) => orderOf(one.label) - orderOf(other.label)).slice(-MOST_BARS);
}
