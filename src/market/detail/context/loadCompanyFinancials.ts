import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { toUtcYmd } from '~/market/data/api/reportValues';
import { quoteLiteral } from '~/market/data/client/quoteLiteral';
import { queryRows } from '~/market/data/lists/queryRows';
import { cellNumber, cellValueText, normalizeCode } from '~/market/data/quotes/quoteCells';

export interface RevenueRow {
  /** "2024", or "2025E" for a forecast. */
  reportDate: string;
  isForecast: boolean;
  income: string;
  incomeYoy: string;
  netProfit: string;
  netProfitYoy: string;
  rawIncome: number | null;
  rawNetProfit: number | null;
  /** What the company was worth at that year's end; forecasts are held against today's value. */
  marketValue: number | null;
}

/** In hundreds of millions. */
interface RevenueYear {
  reportDate: string;
  income: string;
  netProfit: string;
}

export interface CompanyFinancials {
  revenue: RevenueRow[];
  revenueHistory: RevenueYear[];
  financialIndex: Record<
    'period' | 'eps' | 'bps' | 'roe' | 'roa' | 'grossProfitMargin' | 'netProfitMargin' | 'debtToAssets',
    string
  > | null;
  performanceForecast: Record<
    | 'noticeDate'
    | 'reportDate'
    | 'reportStyle'
    | 'netProfitMin'
    | 'netProfitMax'
    | 'changeMin'
    | 'changeMax'
    | 'netProfitPe',
    string
  > | null;
}

/** A statement that the service for fundamentals answers through the gateway. */
export function buildFundamentalQuery(zoltCode: string, key: string, extra: object = {}): string {
  const code = normalizeCode(zoltCode);
  if (!code) return '';
  const payload = JSON.stringify({
    Version: '1.0.0',
    TerminalType: 'S18',
    Operation: 'Query',
    Subject: 'Fundamental',
    Parameter: { Key: key, Value: { ZoltCode: code, ...extra } },
  });
  return `SELECT * FROMCOORD (${quoteLiteral(payload)}) OPTION(SVC_NAME='GRS.Stock') LATENCY(500 MS)`;
}

/** The service writes its columns in small letters, in capitals or in both. */
const columnOf = (row: QuoteRow, name: string): unknown => {
  const spelt = name.toLowerCase();
  const found = [name, spelt, name.toUpperCase()].find((key) => row[key] !== undefined && row[key] !== null);
  return found && row[found];
};
const text = (row: QuoteRow, ...names: string[]) =>
  names.map((name) => cellValueText(columnOf(row, name))).find(Boolean) ?? '';
const number = (row: QuoteRow, ...names: string[]) =>
  names.map((name) => cellNumber(columnOf(row, name))).find((value) => value !== null) ?? null;

const reportDateOf = (row: QuoteRow) => {
  const date = text(row, 'reportdate');
  const isForecast = text(row, 'datetype') === '1';
  return { reportDate: isForecast && !date.endsWith('E') ? `${date}E` : date, isForecast };
};
const byDate = (one: { reportDate: string }, other: { reportDate: string }) =>
  one.reportDate < other.reportDate ? -1 : 1;

function revenueOf(rows: QuoteRow[]): Omit<RevenueRow, 'marketValue'>[] {
  return rows
    .map((row) => ({
      ...reportDateOf(row),
      income: text(row, 'income'),
      incomeYoy: text(row, 'incomeyoy'),
      netProfit: text(row, 'netprofitshow', 'netprofit'),
      netProfitYoy: text(row, 'netprofityoy'),
      rawIncome: number(row, 'income', 'incomeoriginal'),
      rawNetProfit: number(row, 'netprofit', 'netprofitoriginal'),
    }))
    .filter(({ reportDate, income, netProfit }) => reportDate && (income || netProfit))
    .sort(byDate)
    .slice(-3);
}

const inHundredMillions = (value: number | null) =>
  value === null ? '' : value === 0 ? '0' : `${(value / 1e8).toFixed(2)}亿`;

interface Amounts {
  income: number | null;
  netProfit: number | null;
}

function historyOf(
  [first, second]: QuoteRow[][],
  isMainland: boolean,
  revenue: ReturnType<typeof revenueOf>,
): RevenueYear[] {
  const years = new Map<string, Amounts>();
  const add = (row: QuoteRow, amounts: Partial<Amounts>) => {
    const { reportDate } = reportDateOf(row);
    if (!reportDate) return;
    years.set(reportDate, { income: null, netProfit: null, ...years.get(reportDate), ...amounts });
  };
  // On the mainland profits and sales are two lists.
  for (const row of first) {
    const netProfit = number(row, 'netprofit');
    add(row, isMainland ? { netProfit } : { netProfit, income: number(row, 'income') });
  }
  for (const row of second) add(row, { income: number(row, 'income') });

  return [...years]
    .map(([reportDate, { income, netProfit }]) => {
      const known = revenue.find((row) => row.reportDate === reportDate);
      return {
        reportDate,
        income: inHundredMillions(income ?? known?.rawIncome ?? null),
        netProfit: inHundredMillions(netProfit ?? known?.rawNetProfit ?? null),
      };
    })
    .sort(byDate)
    .slice(-8)
    .filter(({ income, netProfit }) => income || netProfit);
}

/** What the service has of a company's figures. Whatever fails is missing, the rest is there. */
export async function loadCompanyFinancials(zoltCode: string): Promise<CompanyFinancials> {
  const isMainland = /\.(SH|SZ|BJ)$/i.test(zoltCode.trim());
  const ask = (key: string, extra?: object) =>
    queryRows(buildFundamentalQuery(zoltCode, key, extra)).catch(() => []);
  const place = isMainland ? 'SHSZ' : 'HKUS';
  const [forecast, first, second, indicators, notices] = await Promise.all([
    ask(`${place}Kv5DataForceast`),
    ask(`${place}Kv5FinancialData`, isMainland ? { Type: '1' } : { ShowCurrency: 'USD' }),
    isMainland ? ask('SHSZKv5FinancialData', { Type: '2' }) : [],
    ask('HKUSKv5Basic'),
    ask(`${place}Kv5ProfitNotice`),
  ]);

  const revenue = revenueOf(forecast);
  const yesterday = toUtcYmd(Date.now() - 86_400_000);
  const marketValues = await Promise.all(
    revenue.map(async ({ reportDate, isForecast }) => {
      if (isForecast) return null;
      const yearEnd = `${reportDate.slice(0, 4)}1231`;
      const TradeDate = yearEnd < yesterday ? yearEnd : yesterday;
      const [row = {}] = await ask('Kv5HksValMvARD', { TradeDate });
      return number(row, 'valueard', 'capitalMarketValue2');
    }),
  );

  const [latest = {}] = indicators;
  const [notice = {}] = notices;
  const noticeText = (name: string) => text(notice, `profitnotice${name}`);
  return {
    revenue: revenue.map((row, index) => ({ ...row, marketValue: marketValues[index] })),
    revenueHistory: historyOf([first, second], isMainland, revenue),
    financialIndex: text(latest, 'epsnewest')
      ? {
          period: text(latest, 'showlatelyrd'),
          eps: text(latest, 'epsnewest'),
          bps: text(latest, 'bpsnewest'),
          roe: text(latest, 'roenewest'),
          roa: text(latest, 'roanewest'),
          grossProfitMargin: text(latest, 'grossprofitmarginnewest'),
          netProfitMargin: text(latest, 'netprofitmarginnewest', 'NetProfitMarginNewest'),
          debtToAssets: text(latest, 'debttoassetsnewest', 'DebtToAssetsNewest'),
        }
      : null,
    performanceForecast:
      noticeText('netprofitmin') || noticeText('netprofitmax')
        ? {
            noticeDate: noticeText('date'),
            reportDate: noticeText('reportdate'),
            reportStyle: noticeText('style'),
            netProfitMin: noticeText('netprofitmin'),
            netProfitMax: noticeText('netprofitmax'),
            changeMin: noticeText('changemin'),
            changeMax: noticeText('changemax'),
            netProfitPe: text(notice, 'netprofitpe'),
          }
        : null,
  };
}
