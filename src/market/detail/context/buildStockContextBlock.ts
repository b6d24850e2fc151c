import type { SecurityQuote } from '../quote/SecurityQuote';
import { type CompanyResults, formatLocaleNumber } from '../sections/dividends/companyResults';
import type { CompanyFinancials, RevenueRow } from './loadCompanyFinancials';
import type { SecurityFacts } from './SecurityFacts';

// What the expert reads before a question about the security. It is written in Chinese for readers of any language.

/** Free texts can't end the block, nor begin another one. */
const clean = (text: string | undefined) =>
  (text ?? '').replace(/</g, '＜').replace(/>/g, '＞').replace(/\s+/g, ' ').trim();

type Pair = readonly [label: string, value: string | undefined];

/** Pairs with a value on one line; "" without any. */
const line = (...pairs: Pair[]) =>
  pairs.flatMap(([label, value]) => (value && value !== '--' ? `${label}：${value}` : [])).join(' ');

const joined = (separator: string, ...parts: (string | false | undefined)[]) =>
  parts.filter(Boolean).join(separator);

/** The part that changes with every push. */
export function quoteLines(quote: SecurityQuote, zoltCode: string): string[] {
  const { name, code = zoltCode, metrics = {} } = quote;
  const shownCode = clean(code);
  const shownName = clean(name) || shownCode;
  return [
    `名称：${shownName}${shownName === shownCode ? '' : `（${shownCode}）`}`,
    line(['现价', quote.price], ['涨跌额', quote.change], ['涨跌幅', quote.percent]),
    line(['均价', metrics.averagePrice], ['成交量', quote.volume], ['成交额', quote.turnover]),
    line(['最后成交时间', clean(quote.quoteTimeText)]),
    line(
      ['开盘', quote.open],
      ['最高', quote.high],
      ['最低', quote.low],
      ['涨停', metrics.highLimit],
      ['跌停', metrics.lowLimit],
    ),
    line(['换手率', quote.turnoverRate], ['量比', metrics.volumeRatio], ['振幅', metrics.amplitude]),
    line(
      ['现手', metrics.deltaVolume || quote.deltaVolume],
      ['外盘', metrics.outerVolume],
      ['内盘', metrics.innerVolume],
    ),
    line(['盘后量', metrics.afterHoursVolume], ['盘后额', metrics.afterHoursAmount]),
    line(
      ['EPS(TTM)', metrics.earningsPerShare],
      ['EPS预测', metrics.epsForecast],
      ['PE(TTM)', metrics.peTtm],
      ['PE预测', metrics.peForecast],
      ['PB(LF)', metrics.pb],
    ),
    line(
      ['总市值', metrics.marketCap],
      ['总市值2', metrics.marketCap2],
      ['流通市值', metrics.listedMarketValue],
      ['流通股本', metrics.currencyCapital],
      ['总股本', metrics.totalCapital],
      ['自由流通', metrics.freeShares],
    ),
    line(['股息率(TTM)', metrics.dividendYieldTtm]),
  ].filter(Boolean);
}

const STATS: Partial<Record<string, string>> = {
  roe: 'ROE',
  revenue: '营业收入',
  netProfit: '净利润',
  eps: 'EPS',
  bvps: 'BVPS',
  totalAssets: '总资产',
  grossMargin: '毛利率',
  netMargin: '净利率',
};

const range = (least: string, most: string) => joined('~', ...new Set([clean(least), clean(most)]));

/** Forecasts are held against what the company is worth now. */
function priceToEarnings({ isForecast, marketValue, rawNetProfit }: RevenueRow, marketCap: number): string {
  const value = isForecast ? marketCap : marketValue;
  return value && rawNetProfit ? (value / rawNetProfit).toFixed(1) : '';
}

const revenueLine = (row: RevenueRow, marketCap: number) => {
  const pe = priceToEarnings(row, marketCap);
  return joined(
    ' ',
    clean(row.reportDate),
    row.income && `营业收入${clean(row.income)}`,
    row.incomeYoy && `同比${clean(row.incomeYoy)}`,
    row.netProfit && `净利润${clean(row.netProfit)}`,
    row.netProfitYoy && `同比${clean(row.netProfitYoy)}`,
    pe && `PE${pe}`,
  );
};

function dividendLines({ overview, dividends }: CompanyResults): string[] {
  const { yearOfLaunch, cashDividendCount: count, cashDividendRate: rate } = overview ?? {};
  const facts = joined(
    '，',
    yearOfLaunch && `${clean(yearOfLaunch)}年上市`,
    count !== undefined && `累计分红${count}次`,
    rate !== undefined && `现金分红比例${rate.toFixed(2)}%`,
  );
  const rows = dividends.map(({ date, perShareText }) => `${clean(date)}每股派息${clean(perShareText)}`);
  return [
    count === undefined && rate === undefined ? '' : `分红：${facts}`,
    rows.length ? `近期每股派息：${rows.join('，')}` : '',
  ];
}

function insightLines({ aiInsights = [] }: SecurityFacts): string[] {
  const texts = aiInsights
    .flatMap((card) => (card.detailItems.length ? card.detailItems : [card]))
    .map(({ keyword, conclusion }) => (clean(keyword) && `【${clean(keyword)}】`) + clean(conclusion))
    .filter(Boolean);
  return texts.length ? ['AI秒懂：', ...texts.map((text, index) => `${index + 1}. ${text}`)] : [];
}

interface CompanyParts {
  financials?: CompanyFinancials;
  results?: CompanyResults;
  facts: SecurityFacts;
  /** As of the moment when the lines are written. */
  marketCap: number;
}

/** The part that stays while prices move. */
export function companyLines({ financials, results, facts, marketCap }: CompanyParts): string[] {
  const {
    revenueHistory = [],
    revenue = [],
    financialIndex: index,
    performanceForecast: notice,
  } = financials ?? {};
  const financeStats = results?.stats ?? [];
  const { companyIntroduction } = facts;
  return [
    ...(results ? dividendLines(results) : []),
    revenueHistory.length ? '近年营业收入/净利润走势（含预测年份）：' : '',
    ...revenueHistory.map(({ reportDate, income, netProfit }) =>
      joined(' ', clean(reportDate), income && `营业收入${income}`, netProfit && `净利润${netProfit}`),
    ),
    revenue.length ? '近期营收/净利润明细（含同比、PE）：' : '',
    ...revenue.map((row) => revenueLine(row, marketCap)),
    index
      ? line(
          [`${clean(index.period) || '最新一期'}EPS`, index.eps],
          ['BPS', index.bps],
          ['ROE', index.roe],
          ['ROA', index.roa],
          ['毛利率', index.grossProfitMargin],
          ['净利率', index.netProfitMargin],
          ['负债率', index.debtToAssets],
        )
      : '',
    notice
      ? `业绩预告：${joined(
          '，',
          notice.reportDate && clean(notice.reportDate) + (clean(notice.reportStyle) || '业绩预告'),
          notice.noticeDate && `披露日期${clean(notice.noticeDate)}`,
          `净利润${range(notice.netProfitMin, notice.netProfitMax)}`,
          range(notice.changeMin, notice.changeMax) && `同比${range(notice.changeMin, notice.changeMax)}`,
          notice.netProfitPe && `对应PE${clean(notice.netProfitPe)}`,
        )}`
      : '',
    financeStats.length
      ? `财务指标：${financeStats.map(({ key, value }) => `${STATS[key] ?? key}${formatLocaleNumber(value)}`).join(' ')}`
      : '',
    companyIntroduction ? `公司介绍：${clean(companyIntroduction)}` : '',
    ...insightLines(facts),
  ].filter(Boolean);
}

export const toContextBlock = (lines: string[]): string =>
  ['<current-stock>当前股票基础信息', ...lines, '</current-stock>'].join('\n');
