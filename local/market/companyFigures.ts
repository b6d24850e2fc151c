import { chance } from './chance';
import { quoteColumns } from './quoteColumns';
import { quoteOf } from './prices';
import type { Security } from './securities';

// What a company has earned. The last full year fits the earnings per share that its quote shows.

export const isCompany = ({ kind }: Security): boolean => kind === 'cn' || kind === 'hk' || kind === 'us';

/** The reports of a year: how much of it they tell, and when it ended. */
export const REPORTS = [
  { name: '一季报', share: 0.23, day: '0331' },
  { name: '中报', share: 0.48, day: '0630' },
  { name: '三季报', share: 0.74, day: '0930' },
  { name: '年报', share: 1, day: '1231' },
] as const;

export interface CompanyReport {
  period: string;
  /** 20251231. */
  date: string;
  isForecast: boolean;
  revenue: number;
  netProfit: number;
  grossMargin: number;
  equity: number;
  assets: number;
  cash: number;
}

/** Of a figure that stays the same for a company. */
const trait = (security: Security, name: string, from: number, to: number) =>
  from + (to - from) * chance(`${security.code} ${name}`);

export const earningsPerShare = (security: Security): number =>
  Number(quoteColumns.EARNINGPERSHARE.read({ security, quote: quoteOf(security), english: false }) ?? 0);

function reportOf(security: Security, year: number, quarter: number, lastYear: number): CompanyReport {
  const { name, share, day } = REPORTS[quarter];
  const growth = trait(security, 'growth', -0.02, 0.18);
  const ups = 1 + (chance(`${security.code} ${year}`) - 0.5) * 0.2 * (year === lastYear ? 0 : 1);
  const earned = earningsPerShare(security) * security.shares * (1 + growth) ** (year - lastYear);
  const ofYear = earned * ups;
  /** No quarter is like another one, and sales move less than what is left of them. The year's end holds. */
  const season = (name: string, size: number) =>
    1 + (share < 1 ? (chance(`${security.code} ${year} ${quarter} ${name}`) - 0.5) * size : 0);
  const netProfit = ofYear * share * season('profit', 0.08);
  const margin = trait(security, 'margin', 0.06, 0.35);
  const sales = (earned * share * (1 + (ups - 1) / 2) * season('sales', 0.04)) / margin;
  const equity = security.previousClose * security.shares * trait(security, 'book', 0.15, 0.7);
  return {
    period: name,
    date: `${year}${day}`,
    isForecast: year > lastYear && quarter === 3,
    revenue: sales,
    netProfit,
    grossMargin: (margin + trait(security, 'costs', 0.05, 0.3)) * 100,
    equity: equity * (1 + growth) ** (year - lastYear),
    assets: equity * trait(security, 'debt', 1.4, 3),
    cash: netProfit * trait(security, 'cash', 0.5, 1.4),
  };
}

/** Eight years, oldest first, then three forecasts. Reports come out some weeks after their period. */
export function companyReports(security: Security, now = new Date()): CompanyReport[] {
  if (!isCompany(security)) return [];
  const thisYear = now.getFullYear();
  const published = REPORTS.filter(({ day }, index) => {
    const end = new Date(thisYear, Number(day.slice(0, 2)), 0);
    return index < 3 && now.getTime() - end.getTime() > 30 * 86_400_000;
  }).length;
  const years = Array.from({ length: 8 }, (_, index) => thisYear - 8 + index);
  const ofYears = years.flatMap((year) =>
    REPORTS.map((_, quarter) => reportOf(security, year, quarter, thisYear - 1)),
  );
  const ofThisYear = REPORTS.slice(0, published).map((_, quarter) =>
    reportOf(security, thisYear, quarter, thisYear - 1),
  );
  const forecasts = [0, 1, 2].map((ahead) => reportOf(security, thisYear + ahead, 3, thisYear - 1));
  return [...ofYears, ...ofThisYear, ...forecasts];
}

export const reportedBy = (security: Security): CompanyReport[] =>
  companyReports(security).filter(({ isForecast }) => !isForecast);

/** What each quarter alone has brought, oldest first; reports count from the beginning of their year. */
export function quarterlyResults(security: Security) {
  const reports = reportedBy(security);
  return reports.map(({ date, revenue, netProfit }, index) => {
    const quarter = REPORTS.findIndex(({ day }) => date.endsWith(day));
    const before = quarter > 0 ? reports[index - 1] : undefined;
    return {
      label: `${date.slice(0, 4)} Q${quarter + 1}`,
      revenue: revenue - (before?.revenue ?? 0),
      netProfit: netProfit - (before?.netProfit ?? 0),
    };
  });
}

export const lastAnnual = (security: Security): CompanyReport | undefined =>
  reportedBy(security)
    .filter(({ period }) => period === '年报')
    .pop();
