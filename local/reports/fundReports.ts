/*
 * Answers named reports about funds and indices, with rows worked out from the market's securities
 * and their past days, varied by draws of `chance` under text keys. A request's parameters go to
 * the handler that `reports` holds under the report's name; it looks the security up first and
 * answers an empty list when there is none. Nothing is kept between calls. The base facts of a
 * fund lean on `valuations`, so a fund's ratios and its index's history come from the same
 * calculation. Dates travel as text without dashes, which lets them be compared as strings, or as
 * day numbers made by `serial`.
 */
import { chance } from '../market/chance';
import { fundCompanyOf, fundOf, quarterEnds, returnOver, stocksOf } from '../market/fundFigures';
import { pastDays } from '../market/history';
import { findSecurity, securities, type Security } from '../market/securities';
import { dateText, tradingDay } from '../market/sessions';
import type { Parameters, Reports } from './Report';

/**
 * "2024-03-31" becomes "20240331", the form in which requests name their dates.
 */
const compact = (date: string) => date.replace(/-/g, '');
/**
 * Counts the days since 30 December 1899 (month 11 is December, as months start at 0), so
 * "2024-01-01" gives 45292. The date must have its dashes. Both ends are midnight UTC, which keeps
 * a change of the clocks out of the difference.
 */
const serial = (date: string) =>
  Math.round((Date.parse(`${date}T00:00:00Z`) - Date.UTC(1899, 11, 30)) / 86_400_000);

/** Ends at the shares that the quote shows; each day's purchases are the difference of two days. */
function shareChanges({ zoltcode, startdate = '', enddate = '' }: Parameters) {
  const fund = fundOf(zoltcode);
  if (!fund) return [];
  const count = 262;
  const shares = Array.from({ length: count }, (_, index) => {
    // `back` runs from 261 for the oldest row down to 0 for the newest, whose factor is exactly 1.
    // For draws from 0 to 1, 100 days back gives 1 - 0.04, give or take 0.005, so between 0.955
    // and 0.965 of the present shares.
    const back = count - 1 - index;
    return Math.round(
      fund.shares * (back ? 1 - 0.0004 * back + 0.01 * (chance(`${fund.code} ${back}`) - 0.5) : 1),
    );
  });
  // Differences are taken over the whole series before the dates are filtered, so the first row of
  // a requested span still knows its purchases; only the oldest of the 262 has null. A history
  // shorter than that makes the index negative, and the close becomes null. Without an end date no
  // row passes, since no date sorts before empty text.
  return shares
    .map((all, index) => ({
      code: fund.code,
      date: dateText(tradingDay(count - index)),
      shares: all,
      netPurchasedShares: index ? all - shares[index - 1] : null,
      adjustedNav: null,
      closePrice: pastDays(fund)[pastDays(fund).length - count + index]?.close ?? null,
    }))
    .filter(({ date }) => date >= startdate && date <= enddate);
}

const HOLDERS = [
  '中央汇金资产管理有限责任公司',
  '中国人寿保险股份有限公司',
  '新华人寿保险股份有限公司',
  '中信证券股份有限公司',
  '平安养老保险',
  '华泰证券',
  '全国社保基金一一三组合',
  '招商银行企业年金',
  '东岸证券自营',
  '北辰保险资管',
  '汇海信托',
];

function topHolders({ zoltcode, reportdates = '' }: Parameters) {
  const fund = fundOf(zoltcode);
  if (!fund) return [];
  // The last entry of the list is cut off, so asking for that quarter gives no rows. Requested
  // dates must match exactly, without dashes or spaces.
  const published = quarterEnds(8).map(compact).slice(0, -1);
  // The month picks who is left out: 03, 06 and 09 drop places 3, 6 and 9, while 12 % 11 drops
  // place 1, which leaves ten of the eleven. The large part of a ratio is keyed without the date
  // and so lasts from quarter to quarter; only up to 0.3 moves. Two draws of 0.5 give 0.4 + 3 +
  // 0.15 = 3.55 per cent. Sorting comes before `toFixed`, while ratios are still numbers.
  return reportdates
    .split(',')
    .filter((date) => published.includes(date))
    .flatMap((date) =>
      // One newcomer each quarter.
      HOLDERS.filter((_, index) => index !== Number(date.slice(4, 6)) % HOLDERS.length)
        .map((name) => ({
          name,
          ratio: 0.4 + 6 * chance(`${fund.code} ${name}`) + 0.3 * chance(`${date} ${name}`),
        }))
        .sort((one, other) => other.ratio - one.ratio)
        .map(({ name, ratio }) => ({
          ReportDate: date,
          HolderName: name,
          HoldingShares: Math.round((fund.shares * ratio) / 100),
          HoldingRatio: ratio.toFixed(2),
        })),
    );
}

/** What stands before "ETF" in a name tells what the fund follows. */
const topicOf = ({ name }: Security) => name.split('ETF')[0];

/** Undefined for an index that isn't in the market. */
const indexBehind = (fund: Security): Security | undefined =>
  securities.find(({ kind, name }) => kind.startsWith('index') && name.startsWith(topicOf(fund)));

/**
 * Funds count as siblings when the text before "ETF" is exactly equal, and the fund asked for
 * isn't left out. The spread fills c4 to c12 with null, so that c13 keeps its place.
 */
const siblings = ({ zoltcode }: Parameters) => {
  const fund = fundOf(zoltcode);
  return fund
    ? securities
        .filter((one) => one.kind === 'etf' && topicOf(one) === topicOf(fund))
        .map(({ code, name, shares, previousClose }) => ({
          c0: code,
          c1: '',
          c2: name,
          c3: shares,
          ...Object.fromEntries(Array.from({ length: 9 }, (_, index) => [`c${index + 4}`, null])),
          c13: previousClose,
        }))
    : [];
};

/** The largest ones, and many small ones that make up the rest. */
function components({ zoltcode }: Parameters) {
  const fund = fundOf(zoltcode);
  if (!fund) return [];
  const largest = stocksOf(fund);
  const rest = 100 - largest.reduce((sum, { ratio }) => sum + ratio, 0);
  // Stocks are compared by identity, so `stocksOf` has to hand out the very objects of
  // `securities`.
  const others = securities
    .filter((one) => one.kind === 'cn' && !largest.some(({ stock }) => stock === one))
    .slice(0, 40);
  // If the largest add up to 60 per cent, forty others get 40 / 40 = 1 per cent each, and the
  // whole comes to 100. The division happens inside the `map`, so it never runs when there are no
  // others.
  return [...others.map((stock) => ({ stock, ratio: rest / others.length })), ...largest].map(
    ({ stock, ratio }) => ({
      code: stock.code,
      name: stock.name,
      c2: null,
      c3: null,
      c4: null,
      holdingRatio: ratio,
    }),
  );
}

/**
 * Lengths in trading days, as `returnOver` is given them. `rewards` takes 250 of them as a year,
 * so the ten-year column is brought down over 2400 / 250 = 9.6 years.
 */
const COLUMNS: Record<string, number> = {
  changeNew: 1,
  changeWeek: 5,
  changeMonth: 15,
  change1M: 21,
  change3M: 63,
  change1Y: 250,
  return3Y: 750,
  return5Y: 1250,
  return10Y: 2400,
  returnBase: 2499,
};

/** By the index's own days; by year, long periods are brought down to one. */
function rewards({ zoltcode = '', zoltcodeic = '', yeartype, showcolumnname = '', lan }: Parameters) {
  return [zoltcode, zoltcodeic]
    .flatMap((code) => findSecurity(code) ?? [])
    .map((index) =>
      Object.fromEntries(
        showcolumnname.split(',').map((column) => {
          if (column === 'zoltCode') return [column, index.code];
          if (column === 'shortName') return [column, lan === 'en' ? index.nameEn : index.name];
          const days = COLUMNS[column];
          const whole = days ? returnOver(index, days) : null;
          // Null has to leave first: it also covers columns without a length. Periods of up to 250
          // days stay as they are, and `yeartype` "1" keeps the long ones whole too. Otherwise
          // 33.1 per cent over 750 days becomes 1.331 ** (1 / 3) - 1, or 10 per cent a year.
          if (whole === null || yeartype === '1' || days <= 250) return [column, whole];
          return [column, ((1 + whole / 100) ** (250 / days) - 1) * 100];
        }),
      ),
    );
}

/** Its last ratio is the one that funds on the index tell. */
function valuations({ zoltcode = '', startdate = '' }: Parameters) {
  const index = findSecurity(zoltcode);
  if (!index) return [];
  const days = pastDays(index);
  // Needs at least one past day. All ratios are scaled against this close.
  const last = days[days.length - 1].close;
  const [pe, pb] = [9 + 20 * chance(`${index.code} pe`), 1 + 3 * chance(`${index.code} pb`)];
  // `grown` climbs from just over 0.55 to exactly 1 in the last row, where the close also equals
  // `last`, so that row shows the drawn ratio unchanged. A close at half of today's, at the very
  // start, gives about 0.5 / 0.55 = 0.91 of it. Every 97th row carries "--" in place of a number,
  // so readers of `_pe` must accept text.
  return days
    .map(({ close }, position) => {
      // Earnings grow slowly under the price.
      const grown = 0.55 + (0.45 * (position + 1)) / days.length;
      const date = dateText(tradingDay(days.length - position));
      // `serial` wants dashes, so they are put back here. The plain `date` stays only until the
      // filter has used it.
      return {
        _date: serial(date.replace(/(....)(..)(..)/, '$1-$2-$3')),
        _close: close,
        _pe: position % 97 === 5 ? '--' : ((close / last) * pe) / grown,
        _pb: ((close / last) * pb) / grown,
        _pcf: null,
        _ps: null,
        _stockRate: null,
        date,
      };
    })
    .filter(({ date }) => date >= startdate)
    .map(({ date: _date, ...row }) => row);
}

export const reports: Reports = {
  'Kv5.ETF.ETFSharesChangesOfCN': shareChanges,
  'Misc.QuotationImprove.ReportDate': ({ zoltcode }) =>
    fundOf(zoltcode) ? [{ date: serial(quarterEnds(1)[0]) }] : [],
  'Kv9_2.Fund.StocInvePortfolio.HeavHeldStockStock23': components,
  'Kv5.ETF.SameUnderlyingETF21': siblings,
  'Kv9_2.Fund.BasicInfo.Top10HolderClosEnd22': topHolders,
  'Kv5.ETF.BaseInfoOfETFFund21': ({ zoltcode }) => {
    const fund = fundOf(zoltcode);
    if (!fund) return [];
    const index = indexBehind(fund);
    // Rows run from oldest to newest, hence the last one. Without an index its code and ratios
    // stay undefined, and the name is made from the fund's topic.
    const latest = index && valuations({ zoltcode: index.code }).at(-1);
    return [
      {
        code: fund.code,
        name: fund.name,
        listingDate: '20120528',
        listedShares: fund.shares,
        trackingIndexCode: index?.code.split('.')[0],
        indexName: index?.name ?? `${topicOf(fund)}指数`,
        indexPe: latest?._pe,
        indexPb: latest?._pb,
        dailyDeviation: 0.01,
        trackingError: 0.18,
        trackingIndexZoltCode: index?.code,
      },
    ];
  },
  'FactSheet.FundCompanyByZoltCode21': ({ zoltcode }) => {
    const fund = fundOf(zoltcode);
    if (!fund) return [];
    const { id, zh } = fundCompanyOf(fund);
    return [{ companyId: id, companyName: zh }];
  },
  'Kv9.Index.IndexReturnAndRisk3': rewards,
  'Kv9.Index.IndexEvaluation.IndexHistoryPEPB23': valuations,
};
