/*
 * Answers POST requests about one fund's figures, and one about a fund company. The fund routes
 * are wrapped in page, which checks the session and headers, finds the fund by the fundCode in the
 * body and puts what the route returns into the success envelope of good. The company route goes
 * by a company code instead, so it repeats those steps for itself. The numbers come from the
 * helpers in fundFigures, from chance under a text label, or from fixed factors on either of them.
 * Nothing is kept between requests.
 */
import { chance } from '../market/chance';
import {
  backtest,
  dayText,
  fundOf,
  peersOver,
  quarterEnds,
  returnOver,
  riskOf,
  stocksOf,
} from '../market/fundFigures';
import type { Security } from '../market/securities';
import { type Call, Reply, signedIn, type Service } from '../service';

/**
 * Here resultCode is the number 200, while the failures in this service carry theirs as text, such
 * as '404'.
 */
const good = (messageBody: unknown) => ({ success: true, resultCode: 200, messageBody });

/** The session under the names that this service wants; with the first letters of it once more. */
function isKnownCaller({ headers }: Call): boolean {
  // A missing header becomes empty text, so slice below has a string to work on and the request
  // ends in a refusal instead of an exception.
  const session = headers.authorization ?? '';
  const check = headers['x-csrf'];
  // A session of 'abcdefghij' needs 'abcdefgh' in x-csrf. The empty session is refused by its own
  // test, since an empty x-csrf would equal its first eight letters.
  return session !== '' && headers['x-request-source'] === 'qarn-app' && check === session.slice(0, 8);
}

/**
 * Wraps a route that needs a fund: answer runs after the headers have passed and the fund was
 * found, so the routes below need no check of their own.
 */
const page = (answer: (fund: Security) => unknown) =>
  signedIn((call) => {
    if (!isKnownCaller(call)) return new Reply(403, { success: false, message: 'wrong headers' });
    // Object() turns a missing or null body into an empty object, so fundCode is then undefined
    // and reading it does not throw.
    const fund = fundOf((Object(call.body) as { fundCode?: unknown }).fundCode);
    // An unknown fund is told in the body, with a resultCode, and not through a Reply with a
    // status as wrong headers are.
    return fund ? good(answer(fund)) : { success: false, resultCode: '404', message: '基金不存在' };
  });

/**
 * The keys become part of the reply's field names: month gives monthChange and sameMonthChange.
 * Renaming one here changes what the app receives.
 */
const PERIODS = { week: 5, month: 21, threeMonth: 63, sixMonth: 125, year: 250 };
const capital = (name: string) => name[0].toUpperCase() + name.slice(1);

/**
 * The fund's return in percent over one stretch of 250 days, where back 0 is the latest stretch.
 * It divides the growth since the start of the stretch by the growth since its end. With 32% over
 * 500 days and 10% over the last 250, back 1 gives 1.32 / 1.10 - 1, which is 20%.
 */
const closesOfYear = (fund: Security, back: number) => {
  const [now, then] = [returnOver(fund, 250 * back) ?? 0, returnOver(fund, 250 * (back + 1))];
  // No figure for the longer span means that the stretch has no start to count from, so the year
  // is null and not zero.
  return then === null ? null : ((1 + then / 100) / (1 + now / 100) - 1) * 100;
};

/** What a fund's page tells, out of the fund's own days. */
export const service: Service = {
  routes: {
    'POST /zfgft/jfire/rest/fund-page/marketdata/detail': page((fund) =>
      Object.fromEntries(
        Object.entries(PERIODS).flatMap(([name, days]) => [
          [`${name}Change`, returnOver(fund, days)],
          [`same${capital(name)}Change`, peersOver(fund, days)],
        ]),
      ),
    ),
    'POST /zfgft/jfire/rest/fund-page/annual-return/list': page((fund) => {
      const thisYear = new Date().getFullYear();
      // The list runs from last year backwards. closesOfYear counts from 0, hence back - 1. The
      // peers' figure is the same 250-day one for all five entries, divided by back: 10 becomes
      // 10, 5, 3.33, 2.5 and 2.
      return [1, 2, 3, 4, 5].map((back) => ({
        year: String(thisYear - back),
        annualReturn: closesOfYear(fund, back - 1),
        sameAnnualReturn: peersOver(fund, 250) / back,
      }));
    }),
    'POST /zfgft/jfire/rest/fund-page/aip-income/info': page((fund) => {
      // Half of the fund's own return over the span, times the factor. A return of 20% over 250
      // days gives 10 for commIndex and 12 for strategyIndex; a span without a figure counts as 0.
      const plan = (factor: number) => ({
        latest6MonthBenifit: (returnOver(fund, 125) ?? 0) * 0.5 * factor,
        latestYearBenifit: (returnOver(fund, 250) ?? 0) * 0.5 * factor,
        latest3YearBenifit: (returnOver(fund, 750) ?? 0) * 0.5 * factor,
        latest5YearBenifit: (returnOver(fund, 1250) ?? 0) * 0.5 * factor,
      });
      return { commIndex: plan(1), strategyIndex: plan(1.2) };
    }),
    'POST /zfgft/jfire/rest/fund-page/risk-index': page((fund) => {
      // The peers' values are derived from the fund's own, so they move with it: a sharpe of 1
      // gives 0.8, a drawdown of 20 gives 22 and a volatility of 20 gives 21.
      const own = riskOf(fund);
      return {
        ...own,
        sameSharpe: own.sharpe * 0.8,
        sameMaxDrawdown: own.maxDrawdown * 1.1,
        sameVolatility: own.volatility * 1.05,
      };
    }),
    'POST /zfgft/jfire/rest/fund-page/marketdata/back-test': page((fund) => {
      // The order of the spans must match the three names, as the fields below are filled by
      // position.
      const [one, two, three] = [250, 500, 750].map((days) => backtest(fund, days));
      return {
        yearWinRate: one.winRate,
        yearChange: one.change,
        twoYearWinRate: two.winRate,
        twoYearChange: two.change,
        threeYearWinRate: three.winRate,
        threeYearChange: three.change,
      };
    }),
    'POST /zfgft/jfire/rest/fund-page/hold-config': page((fund) => {
      // The other two ratios share out what this one leaves, so the three add up to 100: a chance
      // of 0.5 gives 80, then 12 and 8.
      const shares = 70 + 20 * chance(`${fund.code} equity`);
      return {
        reportDate: quarterEnds(1)[0],
        assetConfigList: [
          { assetName: '股票', assetRatio: shares },
          { assetName: '债券', assetRatio: (100 - shares) * 0.6 },
          { assetName: '现金', assetRatio: (100 - shares) * 0.4 },
        ],
      };
    }),
    'POST /zfgft/jfire/rest/fund-page/hold-stock/list': page((fund) =>
      stocksOf(fund).map(({ stock, ratio }) => ({
        stockCode: stock.code,
        stockName: stock.name,
        navRatio: ratio,
        threeMonthChange: returnOver(stock, 63),
      })),
    ),
    'POST /zfgft/jfire/rest/fund-page/hold-bond/list': page((fund) =>
      ['25国债01', '24国开05', '25进出03'].map((bondName, index) => ({
        bondName,
        navRatio: 2.4 - 0.6 * index,
        threeMonthChange: chance(`${fund.code} ${bondName}`) - 0.5,
      })),
    ),
    'POST /zfgft/jfire/rest/fund-page/fund/summary': page((fund) => ({
      fundStartDate: `${2008 + Math.floor(12 * chance(`${fund.code} begun`))}-05-18`,
      latestScale: (fund.shares * fund.previousClose) / 1e8,
    })),
    'POST /zfgft/jfire/rest/fund-page/scale-change/list': page((fund) =>
      quarterEnds(14).map((reportDate, index, all) => ({
        reportDate,
        fundScale: Number(
          (
            ((fund.shares * fund.previousClose) / 1e8) *
            (index === all.length - 1 ? 1 : 0.7 + 0.5 * chance(`${fund.code} ${reportDate}`))
          ).toFixed(2),
        ),
      })),
    ),
    'POST /zfgft/jfire/rest/fund-page/trade-days': page(() => ({
      confirmDate: dayText(-1),
      confirmDays: 1,
      incomeStartDate: dayText(-2),
      incomeStartDays: 2,
    })),
    'POST /zfgft/jfire/rest/fund-company/detail': signedIn((call) => {
      const { companyCode } = Object(call.body) as { companyCode?: string };
      // This route also wants the session repeated in a second header. Headers are checked before
      // the body, so a wrong caller gets 403 even without a companyCode.
      if (!isKnownCaller(call) || call.headers.zoltfundsessionid !== call.headers.authorization)
        return new Reply(403, { success: false, message: 'wrong headers' });
      if (!companyCode) return { success: false, resultCode: '400', message: 'companyCode is needed' };
      // The label is part of the text given to chance, so a new figure needs a label of its own or
      // it repeats another's number.
      const share = (name: string) => chance(`${companyCode} ${name}`);
      // Ranks are 1 plus the whole part of 20 times a share: 0.37 gives 1 + 7, shown as '8/160'.
      // The tags are JSON inside a string, which the receiver has to parse once more.
      return good({
        companyCode,
        companyName: `${companyCode}基金管理有限公司`,
        companyLogo: share('logo') > 0.5 ? `${companyCode}-logo` : '',
        tags: JSON.stringify(['权益投资', '指数产品', '老牌公司', '全牌照']),
        companyScale: 2000 + 9000 * share('scale'),
        companyScaleDate: quarterEnds(1)[0],
        scaleRank: `${1 + Math.floor(20 * share('scale rank'))}/160`,
        operatingRevenue: 1e5 + 6e5 * share('revenue'),
        operatingRevenueDate: quarterEnds(2)[0],
        operatingRevenueRank: `${1 + Math.floor(20 * share('revenue rank'))}/160`,
        totalProfit: 1e6 + 9e6 * share('profit'),
        totalProfitDate: quarterEnds(1)[0],
        totalProfitRank: `${1 + Math.floor(20 * share('profit rank'))}/160`,
        annualizedReturn: 4 + 9 * share('return'),
        annualizedReturnRank: `${1 + Math.floor(20 * share('return rank'))}/160`,
      });
    }),
  },
};
