import { numberOf, textOf } from '~/app/base/records/read';
import { reportRows } from '~/market/cards/registry/replyRows';
import { reportGatewayCommand, reportLanguage } from '~/market/data/api/reportGateway';
import { toUtcYmd } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { queryRows } from '~/market/data/lists/queryRows';
import { cellNumber, cellValueText, normalizeCode, readColumn } from '~/market/data/quotes/quoteCells';
import { toReportDate } from './fundReports';

export const FUND_CHART_PERIODS = [
  { key: '3m', months: 3, labelKey: 'assetsFundPeriod3M' },
  { key: '6m', months: 6, labelKey: 'assetsFundPeriod6M' },
  { key: '1y', months: 12, labelKey: 'assetsFundPeriod1Y' },
  { key: '3y', months: 36, labelKey: 'assetsFundPeriod3Y' },
  { key: 'sinceInception', months: 600, labelKey: 'assetsFundPeriodSinceInception' },
] as const;

/** Days of funds count in UTC. */
export function periodStart(months: number, now = new Date()): string {
  const start = new Date(now);
  start.setUTCMonth(start.getUTCMonth() - months);
  return toUtcYmd(start);
}

interface FundPerformanceSeries {
  name: string;
  title: string;
  /** Oldest first. */
  points: { date: string; serialDate: number; value: number }[];
}

interface PerformanceQuery {
  zoltCode: string;
  startDate?: string;
  endDate?: string;
  type?: number;
  indexCode?: string;
}

/** What a fund and the index beside it have earned since the first day, in per cent. */
export async function loadFundPerformanceSeries({
  zoltCode,
  startDate = '',
  endDate = periodStart(0),
  type = 0,
  indexCode = '000300.SH',
}: PerformanceQuery): Promise<FundPerformanceSeries[]> {
  const code = commandCode(zoltCode);
  if (!code) return [];
  const start = startDate && startDate !== endDate ? `startDate=[${startDate}] ` : '';
  const reply = await reportGatewayCommand(
    `report name=FactSheet2.Fund.FundPerformanceYieldChart21 zoltCode=[${code}] date=[${endDate}] ${start}Type=[${type}] lan=${reportLanguage()} indexCode=[${indexCode}]`,
  );
  const found = new Map<string, FundPerformanceSeries>();
  for (const cell of reportRows(reply, 'FUND_PERFORMANCE_CHART_REPORT_FAILED')) {
    const name = textOf(cell(0));
    const [serialDate, value, date] = [numberOf(cell(2)), numberOf(cell(3)), toReportDate(cell(2))];
    if (!name || serialDate === undefined || value === undefined || !date) continue;
    const series = found.get(name) ?? { name, title: textOf(cell(1)) || name, points: [] };
    series.points.push({ date, serialDate, value });
    found.set(name, series);
  }
  for (const { points } of found.values()) points.sort((one, other) => one.serialDate - other.serialDate);
  return [...found.values()];
}

/** What `points` were worth on the days of `days`: a fund may be younger, or rest on other days. */
export function valuesOn(
  days: FundPerformanceSeries['points'],
  points: FundPerformanceSeries['points'],
): number[] {
  if (!points.length) return [];
  let place = 0;
  return days.map(({ serialDate }) => {
    while (place + 1 < points.length && points[place + 1].serialDate <= serialDate) place += 1;
    return points[place].value;
  });
}

const OWN_NAMES = ['本基金', 'This Fund'];

/** The fund's own line, and the index that it is held against. */
export function chooseSeries(list: readonly FundPerformanceSeries[]) {
  const own = list.find(({ name }) => OWN_NAMES.includes(name)) ?? list[0];
  return { own, other: list.find((series) => series !== own) };
}

export const FUND_WEIGHTINGS = [
  { key: 'none', labelKey: 'assetsFundWeightNone' },
  { key: 'forward', labelKey: 'assetsFundWeightForward' },
  { key: 'backward', labelKey: 'assetsFundWeightBackward' },
] as const;

interface NavPoint {
  /** 20240131. */
  day: string;
  close: number;
}

const DAYS_A_MONTH = 31;

interface NavQuery {
  zoltCode: string;
  months: number;
  /** Place in the list of weightings. */
  weight: number;
  startDate: string;
}

/** The fund's value day by day, oldest first. */
export async function loadFundNav({ zoltCode, months, weight, startDate }: NavQuery): Promise<NavPoint[]> {
  const count = Math.min(8000, Math.max(120, Math.ceil(DAYS_A_MONTH * months)));
  const weighting = FUND_WEIGHTINGS[weight]?.key ?? 'forward';
  const rows = await queryRows(
    `MDSELECT ROW -1 TO -${count} name, _date, time, preclose, high, low, match, open ZCODE ${quoteLiteral(normalizeCode(zoltCode))} FROM day KLINE_ARGS (day, 1, ${weighting}, 1) OPTION(ACCURATE_PRICE64, INCLUDE_HISTORY) LATENCY(50 MS)`,
  );
  return rows
    .flatMap((row) => {
      const close = cellNumber(readColumn(row, 'MATCH')) ?? cellNumber(readColumn(row, 'PRECLOSE'));
      const written = ['_DATE', 'TIME', 'HISDATE']
        .map((column) => cellValueText(readColumn(row, column)))
        .find(Boolean);
      const day = (written ?? '').replace(/\D/g, '').slice(0, 8);
      return close !== null && day.length === 8 && day >= startDate ? { day, close } : [];
    })
    .sort((one, other) => Number(one.day) - Number(other.day));
}

export interface PlotAxis {
  min: number;
  max: number;
  ticks: number[];
}

/** Round steps of ten per cent or more, and zero always among what is seen. */
export function fundYieldAxis(values: readonly number[]): PlotAxis {
  let low = 0;
  let high = 0;
  for (const value of values) {
    low = Math.min(low, value);
    high = Math.max(high, value);
  }
  if (low === high) [low, high] = [-0.05, 0.05];
  const room = 0.06 * (high - low);
  const step = Math.max(10, 10 * Math.round((high - low + 2 * room) / 40));
  const min = Math.min(0, Math.floor((low - room) / step) * step);
  const max = Math.max(0, Math.ceil((high + room) / step) * step);
  const ticks = [0, 1, 2, 3, 4].map((place) => Number((min + (place * (max - min)) / 4).toFixed(2)));
  return { min, max, ticks };
}
