import { chance } from './chance';
import { type CompanyReport, companyReports, isCompany, lastAnnual } from './companyFigures';
import type { DataTable } from './DataTable';
import type { Value } from './frames';
import { pastDays } from './history';
import { findSecurity, type Security } from './securities';
import { dateText, tradingDay } from './sessions';

type Asked = Record<string, unknown>;

const inHundredMillions = (value: number) => `${(value / 1e8).toFixed(2)}亿`;
const percent = (value: number) => `${value.toFixed(2)}%`;

/** Full years, oldest first; the last ones are expected. */
const yearsOf = (security: Security) =>
  companyReports(security).filter(({ period, isForecast }) => period === '年报' || isForecast);

const yearText = ({ date, isForecast }: CompanyReport) => date.slice(0, 4) + (isForecast ? 'E' : '');

const texts = (names: string): DataTable<Asked>['columns'] =>
  Object.fromEntries(names.split(' ').map((name) => [name, 'text']));

const ofCompany = (
  columns: DataTable<Asked>['columns'],
  write: (security: Security, asked: Asked) => Record<string, Value>[],
): DataTable<Asked> => ({
  columns,
  rows(asked) {
    const security = findSecurity(String(asked.ZoltCode));
    return security && isCompany(security) ? write(security, asked) : [];
  },
});

const forecasts = ofCompany(
  {
    ...texts('REPORTDATE INCOME INCOMEYOY NETPROFITSHOW NETPROFITYOY'),
    DATETYPE: 'integer',
    INCOMEORIGINAL: 'number',
    NETPROFITORIGINAL: 'number',
  },
  (security) =>
    yearsOf(security)
      .slice(-5)
      .map((report, place, reports) => {
        const before = reports[place - 1];
        const growth = (figure: 'revenue' | 'netProfit') =>
          before ? percent((report[figure] / before[figure] - 1) * 100) : null;
        return {
          REPORTDATE: yearText(report),
          DATETYPE: Number(report.isForecast),
          INCOME: inHundredMillions(report.revenue),
          INCOMEYOY: growth('revenue'),
          INCOMEORIGINAL: report.revenue,
          NETPROFITSHOW: inHundredMillions(report.netProfit),
          NETPROFITYOY: growth('netProfit'),
          NETPROFITORIGINAL: report.netProfit,
        };
      }),
);

/** On the mainland type 1 has the profits and type 2 the sales. */
const financials = ofCompany(
  { REPORTDATE: 'text', DATETYPE: 'integer', INCOME: 'number', NETPROFIT: 'number' },
  (security, { Type }) =>
    yearsOf(security).map((report) => ({
      REPORTDATE: yearText(report),
      DATETYPE: Number(report.isForecast),
      INCOME: Type === '1' ? null : report.revenue,
      NETPROFIT: Type === '2' ? null : report.netProfit,
    })),
);

const basics = ofCompany(
  texts(
    'SHOWLATELYRD EPSNEWEST BPSNEWEST ROENEWEST ROANEWEST GROSSPROFITMARGINNEWEST NETPROFITMARGINNEWEST DEBTTOASSETSNEWEST',
  ),
  (security) => {
    const { date, netProfit, revenue, equity, assets, grossMargin } = lastAnnual(security)!;
    return [
      {
        SHOWLATELYRD: `${date.slice(0, 4)}年报`,
        EPSNEWEST: (netProfit / security.shares).toFixed(2),
        BPSNEWEST: (equity / security.shares).toFixed(2),
        ROENEWEST: percent((netProfit / equity) * 100),
        ROANEWEST: percent((netProfit / assets) * 100),
        GROSSPROFITMARGINNEWEST: percent(grossMargin),
        NETPROFITMARGINNEWEST: percent((netProfit / revenue) * 100),
        DEBTTOASSETSNEWEST: percent((1 - equity / assets) * 100),
      },
    ];
  },
);

/** Half of the companies tell what they expect of the present year. */
const notices = ofCompany(
  texts(
    'PROFITNOTICEDATE PROFITNOTICEREPORTDATE PROFITNOTICESTYLE PROFITNOTICENETPROFITMIN PROFITNOTICENETPROFITMAX PROFITNOTICECHANGEMIN PROFITNOTICECHANGEMAX NETPROFITPE',
  ),
  (security) => {
    const [last, next] = [lastAnnual(security)!, yearsOf(security).find(({ isForecast }) => isForecast)];
    if (!next || chance(`${security.code} notice`) < 0.5) return [];
    const growth = (next.netProfit / last.netProfit - 1) * 100;
    return [
      {
        PROFITNOTICEDATE: dateText(tradingDay(15)),
        PROFITNOTICEREPORTDATE: `${next.date.slice(0, 4)}年报`,
        PROFITNOTICESTYLE: growth > 0 ? '预增' : '预减',
        PROFITNOTICENETPROFITMIN: inHundredMillions(next.netProfit * 0.95),
        PROFITNOTICENETPROFITMAX: inHundredMillions(next.netProfit * 1.05),
        PROFITNOTICECHANGEMIN: percent(growth - 5),
        PROFITNOTICECHANGEMAX: percent(growth + 5),
        NETPROFITPE: ((security.previousClose * security.shares) / next.netProfit).toFixed(1),
      },
    ];
  },
);

/** On that day, or on the last one before it that was traded. */
const marketValue = ofCompany({ VALUEARD: 'number' }, (security, { TradeDate }) => {
  const past = pastDays(security);
  const later = past.findIndex((_, index) => dateText(tradingDay(past.length - index)) > String(TradeDate));
  const day = past.at(later - 1);
  return day && later !== 0 ? [{ VALUEARD: day.close * security.shares }] : [];
});

/** What companies report, by the keys under which it is asked for. */
export const companyTables: Record<string, DataTable<Asked>> = {
  SHSZKv5DataForceast: forecasts,
  HKUSKv5DataForceast: forecasts,
  SHSZKv5FinancialData: financials,
  HKUSKv5FinancialData: financials,
  HKUSKv5Basic: basics,
  SHSZKv5ProfitNotice: notices,
  HKUSKv5ProfitNotice: notices,
  Kv5HksValMvARD: marketValue,
};
