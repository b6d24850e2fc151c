/*
 * Answers requests for a company's figures: an abstract of its reports, its sales by segment, its
 * peers and the brokers trading its shares. The report functions first resolve the code through
 * companyOf and answer empty when it is no company. Tables keyed by request values pick the
 * columns, so abstractOf and peersOf need no branch per column. Dates are compared as texts, which
 * works because year, month and day stand in that order at fixed width.
 */
import { chance } from '../market/chance';
import {
  companyReports,
  type CompanyReport,
  earningsPerShare,
  isCompany,
  lastAnnual,
  reportedBy,
} from '../market/companyFigures';
import { pastDays } from '../market/history';
import { quoteOf } from '../market/prices';
import { quoteColumns } from '../market/quoteColumns';
import { findSecurity, membersOf, type Security } from '../market/securities';
import { dateText, tradingDay } from '../market/sessions';
import type { Parameters, Reports } from './Report';

/**
 * Funds, indices and unknown codes all come out as undefined, so callers need one check and not
 * two.
 */
const companyOf = ({ zoltcode = '' }: Parameters): Security | undefined => {
  const security = findSecurity(zoltcode);
  return security && isCompany(security) ? security : undefined;
};

const isBank = ({ sectors }: Security) => sectors.includes('801780.SI');
/**
 * Takes 30% of equity as the reserve: equity of 1,000 over 100 shares gives 3 a share. The
 * abstract and the separate surplus report both use it and so agree.
 */
const reservePerShare = ({ equity }: CompanyReport, { shares }: Security) => (equity / shares) * 0.3;

/**
 * Gives per cent: 120 after 100 is 20. A missing or zero earlier figure gives null, which avoids a
 * division by zero.
 */
const growth = (now: number, then: number | undefined) => (then ? (now / then - 1) * 100 : null);

/** What each column of the abstract holds; both markets' names side by side. */
const abstract: Record<
  string,
  (report: CompanyReport, security: Security, before?: CompanyReport) => unknown
> = {
  ReportPeriodType: ({ period }) => period,
  ReportDate: ({ date }) => date,
  F61_1854: ({ netProfit }) => netProfit,
  NetProfit: ({ netProfit }) => netProfit,
  HolderNetProfitRatio: ({ netProfit }, _, before) => growth(netProfit, before?.netProfit),
  NetProfitGrowRate: ({ netProfit }, _, before) => growth(netProfit, before?.netProfit),
  F83_1854: ({ revenue }) => revenue,
  TotalOperatReve: ({ revenue }) => revenue,
  IncomeRatio: ({ revenue }, _, before) => growth(revenue, before?.revenue),
  TotalOperatReveGrowRate: ({ revenue }, _, before) => growth(revenue, before?.revenue),
  // This column and the next hold the same quotient but exclude each other: a forecast fills
  // F27_5034 and leaves this one null, a published report does the opposite.
  F25_5034: ({ netProfit, isForecast }, { shares }) => (isForecast ? null : netProfit / shares),
  F27_5034: ({ netProfit, isForecast }, { shares }) => (isForecast ? netProfit / shares : null),
  BasicEPS: ({ netProfit }, { shares }) => netProfit / shares,
  F28_5034: ({ equity }, { shares }) => equity / shares,
  BPS: ({ equity }, { shares }) => equity / shares,
  F29_5034: ({ cash }, { shares }) => cash / shares,
  Cfps: ({ cash }, { shares }) => cash / shares,
  F130_1853: ({ netProfit, equity }) => (netProfit / equity) * 100,
  RoeDilution: ({ netProfit, equity }) => (netProfit / equity) * 100,
  // Banks report it apart.
  F41_5034: (report, security) => (isBank(security) ? null : reservePerShare(report, security)),
  ROA: ({ netProfit, assets }) => (netProfit / assets) * 100,
  F7_1158: ({ grossMargin }) => grossMargin,
  // What is not equity counts as debt: equity of 40 in assets of 100 gives 60.
  AssetLiabilityRatio: ({ equity, assets }) => (1 - equity / assets) * 100,
  ReportType: ({ isForecast }) => (isForecast ? '预测' : '合并报表'),
};

function abstractOf(parameters: Parameters) {
  const security = companyOf(parameters);
  if (!security) return [];
  // The request names its columns in one text separated by commas, and the rows carry just these
  // keys, in that order.
  const columns = (parameters.showcolumnname ?? '').split(',');
  const reports = companyReports(security);
  // A report dated after 20260101 passes even if the requested end is earlier; the start date
  // still holds for it.
  return reports
    .filter(
      ({ date }) => date >= (parameters.startdate ?? '') && (date <= parameters.enddate || date > '20260101'),
    )
    .map((report) => {
      // Subtracting 10,000 from the date takes off one year: 20251231 becomes 20241231. The search
      // runs over all reports and not the filtered ones, so the first row in the range can still
      // show its growth.
      const before = reports.find(({ date }) => date === String(Number(report.date) - 10_000));
      // A column that the table lacks becomes null and keeps its key, as does a figure that comes
      // out undefined.
      return Object.fromEntries(
        columns.map((column) => [column, abstract[column]?.(report, security, before) ?? null]),
      );
    });
}

const SEGMENTS = {
  product: ['主力产品', '系列产品', '配套服务', '其他业务'],
  region: ['华东', '华南', '华北', '海外'],
  industry: ['制造', '批发零售', '服务'],
};
type Dimension = keyof typeof SEGMENTS;

/** They add up to the sales of the period. */
function segmentsOf(security: Security, { date, revenue }: CompanyReport, dimension: Dimension) {
  const names = SEGMENTS[dimension];
  // The text given to chance holds no date, so the split does not depend on the period. Dividing
  // by the place favours the names listed first.
  const weights = names.map((name, index) => (chance(`${security.code} ${name}`) + 0.3) / (index + 1));
  // Dividing by this total makes the parts sum to the revenue: weights 0.8 and 0.4 take two thirds
  // and one third.
  const whole = weights.reduce((sum, weight) => sum + weight, 0);
  return names.map((name, index) => ({
    ReportDate: date,
    ParentSubjectId: '0',
    CurrentSubjectId: `${dimension}${index + 1}`,
    CurrentSubjectName: name,
    SubjectValue: (revenue * weights[index]) / whole,
    SubjectLevel: 1,
    SubjectType: 1,
    InnerOrder: index + 1,
  }));
}

/**
 * Keeps annual and half-year reports and drops the other quarters. The filter makes a new array,
 * so callers may reverse the result in place without touching the list from reportedBy.
 */
const halfYears = (security: Security) =>
  reportedBy(security).filter(({ period }) => period === '年报' || period === '中报');

const composition = (parameters: Parameters) => {
  const security = companyOf(parameters);
  // Any other subject type finds no dimension, and the answer is then empty.
  const dimension = ({ 1: 'industry', 2: 'product', 3: 'region' } as Record<string, Dimension>)[
    parameters.subjecttype
  ];
  if (!security || !dimension) return [];
  return halfYears(security)
    .reverse()
    .flatMap((report) => segmentsOf(security, report, dimension));
};

/** The tree that Hong Kong's service sends: two roots, each with its parts. */
const compositionTree = (parameters: Parameters) => {
  const security = companyOf(parameters);
  if (!security) return [];
  // These ids tie the tree together: a root carries its id as CurrentSubjectId and its parts
  // repeat it as ParentSubjectId.
  const roots = { product: 'D00001', region: 'D50001' } as const;
  // Each root holds the full revenue and its parts split that again, so adding up all rows of a
  // report would count the revenue four times. The parent and level are written after the spread,
  // because they must replace the flat values from segmentsOf.
  return halfYears(security)
    .reverse()
    .flatMap((report) =>
      (['product', 'region'] as const).flatMap((dimension) => [
        {
          ReportDate: report.date,
          ParentSubjectId: 'D0',
          CurrentSubjectId: roots[dimension],
          CurrentSubjectName: dimension === 'product' ? '产品' : '地区',
          SubjectValue: report.revenue,
          SubjectLevel: 2,
          SubjectType: 1,
          InnerOrder: 0,
        },
        ...segmentsOf(security, report, dimension).map((segment) => ({
          ...segment,
          ParentSubjectId: roots[dimension],
          SubjectLevel: 3,
        })),
      ]),
    );
};

/**
 * The column must exist in quoteColumns, since its reader is called without a check.
 */
const quoted = (security: Security, column: string) =>
  quoteColumns[column].read({ security, quote: quoteOf(security), english: false });

/**
 * The key is the requested showcolumns value; the pair says under which name the figure is sent
 * and how it is read. The readers may use roeOf, defined further down, because they run only when
 * a request comes.
 */
const PEER_COLUMNS: Record<string, [column: string, read: (security: Security) => unknown]> = {
  '0': ['col_5', (security) => quoted(security, 'CAPITALMARKETVALUE')],
  yysrNewest: ['col_7', (security) => lastAnnual(security)?.revenue],
  jlrNewest: ['col_8', (security) => lastAnnual(security)?.netProfit],
  marginLatest: ['col_11', (security) => lastAnnual(security)?.grossMargin],
  PETTM: ['col_11', (security) => quoted(security, 'PE_TTM')],
  PB: ['col_11', (security) => quoted(security, 'PB_MRQ')],
  ROE: ['col_11', (security) => roeOf(security)],
  ROA: ['col_11', (security) => (roeOf(security) ?? 0) / 2],
};
/**
 * Without an annual report this is undefined, which the callers turn into 0.
 */
const roeOf = (security: Security) => {
  const report = lastAnnual(security);
  return report && (report.netProfit / report.equity) * 100;
};

function peersOf(parameters: Parameters) {
  const security = companyOf(parameters);
  const [column, read] = PEER_COLUMNS[parameters.showcolumns] ?? [];
  if (!security || !column || !read) return [];
  // The first sector that is an industry decides who the peers are. Without one, the company is
  // compared with itself alone.
  const industry = security.sectors.map(findSecurity).find((sector) => sector?.kind === 'industry');
  const companies = (industry ? membersOf(industry) : [security])
    .map((member) => ({
      col_1: member.code,
      col_2: '',
      col_3: member.name,
      [column]: Number(read(member) ?? 0),
    }))
    .sort((one, other) => Number(other[column]) - Number(one[column]));
  // The list is sorted downwards and no average is taken: of five companies the third is the
  // middle, and of four it is also the third, the lower of the two central ones.
  const middle = companies[Math.floor(companies.length / 2)];
  // The middle row is added after sorting so that it stays last.
  return [...companies, { col_1: '中位值', col_2: '', col_3: '中位值', [column]: middle?.[column] ?? null }];
}

/** Each place has a house of each kind. */
const BROKERS = [
  ['汇港', 'Harbour'],
  ['东岸', 'East Coast'],
  ['中环', 'Central'],
  ['维港', 'Victoria'],
  ['九龙', 'Kowloon'],
  ['太平山', 'Peak'],
  ['南湾', 'South Bay'],
  ['半岛', 'Peninsula'],
  ['北角', 'North Point'],
  ['西营', 'Sai Ying'],
  ['铜锣湾', 'Causeway Bay'],
  ['荃湾', 'Tsuen Wan'],
].flatMap(([zh, en]) => [
  { zh: `${zh}证券`, en: `${en} Securities` },
  { zh: `${zh}资本`, en: `${en} Capital` },
]);

/** What some bought the others sold; all of it is a part of what was traded in those days. */
function brokersOf(parameters: Parameters) {
  const security = companyOf(parameters);
  // Gives null for anything but a Hong Kong share, where the other reports here give an empty
  // list.
  if (security?.kind !== 'hk') return null;
  const days = Number(parameters.period);
  // Adds up the volume of the last so many days; a period longer than the history takes all of it.
  const volume = pastDays(security)
    .slice(-days)
    .reduce((sum, day) => sum + day.volume, 0);
  return BROKERS.map(({ zh, en }, index) => {
    // The draw is centred on zero and scaled by 8% of the volume: with 1,000,000 shares traded and
    // a draw of 0.75, the net is 20,000 bought. The period is in the text, so each length of time
    // has its own draw.
    const net = Math.round(0.08 * volume * (chance(`${security.code} ${days} ${zh}`) - 0.5));
    return {
      UpdateDate: dateText(tradingDay(1)),
      BrokerId: String(1000 + index),
      BrokerName: parameters.lan === 'EN' ? en : zh,
      Direction: net > 0 ? '1' : '-1',
      NetShares: net,
    };
  }).sort((one, other) => Math.abs(other.NetShares) - Math.abs(one.NetShares));
}

/** What companies earn, with what, and who trades their shares. */
export const reports: Reports = {
  'Kv9_2.Stock.FinaNP.FinaAbstract_RP26': abstractOf,
  'Kv9_2.Stock.Abroad.HKFinaAbstract_RP23': abstractOf,
  'Kv9_2.Stock.StructOfMainOper.SalesSegmentsWithProduct21': composition,
  'Kv9_2.Stock.Abroad.HKSalesSegmentsWithProduct21': composition,
  'Cloud:HKKv9:HKSalesSegmentsNew': compositionTree,
  'Cloud:HKKv9:OverallComparison': peersOf,
  'Cloud:HKKv9:AssistReport': (parameters) => {
    const security = companyOf(parameters);
    return security ? [{ ZoltCode: security.code, Eps: earningsPerShare(security) }] : [];
  },
  'Stock.Market.HKTopTenNetBuySellBrokers': brokersOf,
  'ZSD s_fa_surpluscapitalps': ({ zoltcode, start, end }) => {
    const security = companyOf({ zoltcode });
    if (!security) return [];
    return reportedBy(security)
      .filter(({ date }) => date >= start && date <= end)
      .map((report) => ({ date: report.date, code: zoltcode, value: reservePerShare(report, security) }));
  },
};
