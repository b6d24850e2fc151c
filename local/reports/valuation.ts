import { companyReports, earningsPerShare } from '../market/companyFigures';
import { daysBetween } from '../market/history';
import { findSecurity, type Security } from '../market/securities';
import type { Parameters, Reports } from './Report';

const DAY = 86_400_000;

const serialOf = (date: string) =>
  (Date.UTC(+date.slice(0, 4), +date.slice(4, 6) - 1, +date.slice(6)) - Date.UTC(1899, 11, 30)) / DAY;

/** A price in terms of what a share earned, owns, sold and took in over the year before. */
function multiplesOf(security: Security, date: string, close: number) {
  const year = companyReports(security).find(
    (report) => report.date === `${Number(date.slice(0, 4)) - 1}1231`,
  );
  const perShare = (figure = 0) => (figure ? (close * security.shares) / figure : null);
  if (!year || !earningsPerShare(security)) return { pe: null, pb: null, ps: null, pcf: null };
  return {
    pe: perShare(year.netProfit),
    pb: perShare(year.equity),
    ps: perShare(year.revenue),
    pcf: perShare(year.cash),
  };
}

type Multiples = ReturnType<typeof multiplesOf>;
const NAMES = ['pe', 'pb', 'ps', 'pcf'] as const;

/** Once a week. */
function weekly({ zoltcode = '', startdate, enddate }: Parameters) {
  const security = findSecurity(zoltcode);
  if (!security) return null;
  return daysBetween(security, startdate, enddate)
    .filter((_, index) => index % 5 === 0)
    .map(({ date, close }) => ({ date: serialOf(date), ...multiplesOf(security, date, close) }));
}

function ofColumn(rows: readonly Multiples[], name: (typeof NAMES)[number]) {
  const values = rows.map((row) => row[name]).filter((value) => value !== null);
  const mean = values.reduce((sum, value) => sum + value, 0) / values.length;
  const spread = values.reduce((sum, value) => sum + (value - mean) ** 2, 0) / values.length;
  return values.length ? [mean, Math.sqrt(spread)] : [null, null];
}

/** The first two rows are none: they hold the mean of each column and how far it strays. */
function mainland(parameters: Parameters) {
  const rows = weekly(parameters);
  if (!rows?.length) return rows;
  const heads = [0, 1].map((place) => ({
    date: null,
    ...Object.fromEntries(NAMES.map((name) => [name, ofColumn(rows, name)[place]])),
  }));
  return [...heads, ...rows];
}

/** Abroad a week is told by its average alone. */
const abroad = (parameters: Parameters) =>
  weekly(parameters)?.map(({ date, pe, pb, ps, pcf }) => ({
    endDate: date,
    peAvg: pe,
    pbAvg: pb,
    psAvg: ps,
    pcfAvg: pcf,
  })) ?? null;

export const reports: Reports = {
  'Cloud:Kv9:ValuationDataTrend': mainland,
  'Cloud:HKKv9:HKValuationDataTrend': abroad,
};
