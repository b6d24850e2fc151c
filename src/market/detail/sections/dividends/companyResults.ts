import { type Fields, isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { getCashDividends, getDividendOverview, getFinanceStatics } from '~/market/data/api/mobileMarketApi';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

// What a company has earned and what it has paid out.

interface DividendOverview {
  yearOfLaunch: string;
  cashDividendCount?: number;
  /** Per cent of the profits. */
  cashDividendRate?: number;
}

export interface DividendRecord {
  date: string;
  exDate: string;
  cashDate: string;
  perShare?: number;
  /** With the currency, where it is known. */
  perShareText: string;
  /** Per cent of the profit. */
  payoutRatio?: number;
}

interface FinanceStat {
  key: string;
  labelKey: string;
  value: number;
}

const texts = (record: Fields, names: string): string =>
  names
    .split(' ')
    .map((name) => textOf(record[name]))
    .find(Boolean) ?? '';

const numbers = (record: Fields, names: string): number | undefined =>
  names
    .split(' ')
    .map((name) => parseReportNumber(record[name]))
    .find((value) => value !== undefined);

const day = (record: Fields, names: string) => texts(record, names).slice(0, 10);

export function parseDividendOverview(reply: unknown): DividendOverview | null {
  const { data } = recordOf(reply);
  if (!isRecord(data)) return null;
  return {
    yearOfLaunch: texts(data, 'yearOfLaunch'),
    cashDividendCount: numbers(data, 'cashDividendCount'),
    cashDividendRate: numbers(data, 'cashDividendRate'),
  };
}

export const formatLocaleNumber = (value: unknown, digits = 2): string =>
  typeof value === 'number' && Number.isFinite(value)
    ? value.toLocaleString(undefined, { maximumFractionDigits: digits })
    : NO_VALUE;

function dividendOf(record: Fields): DividendRecord {
  const perTen = numbers(record, 'dividentPerShare10 dividendPerShare10 cashDividendPer10Share');
  const perShare =
    numbers(record, 'dividentPerShare dividendPerShare dividend value') ??
    (perTen === undefined ? undefined : perTen / 10);
  const currency = texts(record, 'currency currencyCode');
  const exDate = day(
    record,
    'exRightDividentDate exRightDividendDate exDate exRightDate shareHoldingRecordDate',
  );
  const cashDate = day(
    record,
    'cashDividendDate cashDividentDate cashDate paymentDate payDate planANNCMNTDate',
  );
  return {
    date: exDate || cashDate || day(record, 'rptDate rptYearDate planANNCMNTDate'),
    exDate,
    cashDate,
    perShare,
    perShareText:
      perShare === undefined ? NO_VALUE : `${formatLocaleNumber(perShare, 4)} ${currency}`.trimEnd(),
    payoutRatio: numbers(record, 'dividendPayoutRatio payoutRatio ratio cashDividendRate'),
  };
}

/** Oldest first. */
export function parseCashDividends(reply: unknown): DividendRecord[] {
  const answer = recordOf(reply);
  const list = answer.calcDividendDataInfoList ?? recordOf(answer.data).calcDividendDataInfoList;
  return listOf(list)
    .filter(isRecord)
    .map(dividendOf)
    .filter(({ date, perShare, payoutRatio }) => date || perShare !== undefined || payoutRatio !== undefined)
    .sort((one, other) => (one.date < other.date ? -1 : Number(one.date > other.date)));
}

const STATS: readonly [key: string, label: string, names: string][] = [
  ['roe', 'ROE', 'roe ROE roeTtm'],
  ['revenue', 'Revenue', 'totalOperatingRevenue revenue oper_rev'],
  ['netProfit', 'NetProfit', 'netProfit netIncome profit'],
  ['eps', 'EPS', 'eps EPS basicEps'],
  ['bvps', 'BVPS', 'bvps BVPS bookValuePerShare'],
  ['totalAssets', 'TotalAssets', 'totalAssets tot_assets'],
  ['grossMargin', 'GrossMargin', 'grossProfitMargin grossMargin gross_margin'],
  ['netMargin', 'NetMargin', 'netProfitMargin netMargin net_margin'],
];

export function parseFinanceStatics(reply: unknown): FinanceStat[] | null {
  const { data } = recordOf(reply);
  if (!isRecord(data)) return null;
  return STATS.flatMap(([key, label, names]) => {
    const value = numbers(data, names);
    return value === undefined ? [] : { key, labelKey: `assetsFinance${label}`, value };
  });
}

export interface CompanyResults {
  overview: DividendOverview | null;
  dividends: DividendRecord[];
  stats: FinanceStat[] | null;
}

/** Two sections and the page's expert ask for the same. What fails is missing, and is asked for again. */
export const companyResults = forAccount(
  async (zoltCode: string): Promise<CompanyResults> => {
    const [overview, dividends, stats] = await Promise.all([
      getDividendOverview(zoltCode),
      getCashDividends(zoltCode),
      getFinanceStatics(zoltCode),
    ]);
    return {
      overview: parseDividendOverview(overview),
      dividends: parseCashDividends(dividends),
      stats: parseFinanceStatics(stats),
    };
  },
  { minutes: 10, keeps: ({ overview, stats }) => Boolean(overview && stats) },
);
