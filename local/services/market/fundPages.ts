/*
 * Answers the pages about one fund and about one fund company, with figures worked out at request
 * time. The fund routes go through page, which checks the caller's headers, finds the fund and
 * wraps the answer, so their functions hold just the figures. The company route looks up something
 * other than a fund and therefore takes those steps itself. Depending on the route, numbers come
 * from the fund's own days, from its peers, or from chance with a text naming the fund or company
 * and what is drawn.
 */
import { chance } from '../../market/chance';
import {
  backtest,
  dayText,
  equityOf,
  fundCompanyById,
  fundOf,
  peersDid,
  quarterEnds,
  returnOf,
  returnOfYear,
  returnOver,
  riskOf,
  stocksOf,
} from '../../market/fundFigures';
import { pastDays } from '../../market/history';
import type { Security } from '../../market/securities';
import { type Call, Reply, signedIn, type Service } from '../../service';

/**
 * Success carries the number 200, whereas the answers for something not found carry the text
 * '404'. They differ in type, so a caller can't compare both in the same strict way.
 */
const good = (messageBody: unknown) => ({ success: true, resultCode: 200, messageBody });

/** The session under the names that this service wants; with the first letters of it once more. */
function isKnownCaller({ headers }: Call): boolean {
  const session = headers.authorization ?? '';
  const check = headers['x-csrf'];
  // An empty session is refused first; otherwise an empty check header would equal its empty
  // beginning. A session shorter than eight characters must be repeated in full.
  return session !== '' && headers['x-request-source'] === 'qarn-app' && check === session.slice(0, 8);
}

/**
 * Wraps what a fund route works out. The headers are checked before the fund is looked up, so a
 * caller with wrong ones gets the 403 whether or not the fund exists. The function passed in gets
 * a fund that was found.
 */
const page = (answer: (fund: Security, isEnglish: boolean) => unknown) =>
  signedIn((call) => {
    if (!isKnownCaller(call)) return new Reply(403, { success: false, message: 'wrong headers' });
    const { fundCode, lan } = Object(call.body) as { fundCode?: unknown; lan?: unknown };
    const fund = fundOf(fundCode);
    // English needs exactly 'en'; another value, or none, gives Chinese names.
    return fund
      ? good(answer(fund, lan === 'en'))
      : { success: false, resultCode: '404', message: '基金不存在' };
  });

/**
 * These names do two jobs: they are the periods returnOf understands and the stems of the answer's
 * fields. threeMonth gives threeMonthChange for the fund and, through capital,
 * sameThreeMonthChange for its peers.
 */
const PERIODS = ['week', 'month', 'threeMonth', 'sixMonth', 'year'] as const;
const capital = (name: string) => name[0].toUpperCase() + name.slice(1);

/**
 * Every fund is shown with the same bonds. Their order matters, as the share falls by 0.6 with
 * each place: 2.4, 1.8 and 1.2. The Chinese name goes into the text for chance in both languages,
 * so switching the language doesn't change that text.
 */
const BONDS: [zh: string, en: string][] = [
  ['25国债01', '25 Treasury 01'],
  ['24国开05', '24 CDB 05'],
  ['25进出03', '25 EXIM 03'],
];

/** What a fund's page tells, out of the fund's own days. */
export const service: Service = {
  routes: {
    'POST /zfgft/jfire/rest/fund-page/marketdata/detail': page((fund) =>
      Object.fromEntries(
        PERIODS.flatMap((period) => [
          [`${period}Change`, returnOf(fund, period)],
          [`same${capital(period)}Change`, peersDid(fund, (one) => returnOf(one, period))],
        ]),
      ),
    ),
    'POST /zfgft/jfire/rest/fund-page/annual-return/list': page((fund) => {
      // The running year is left out, since it isn't complete: in 2026 the list goes from 2025
      // back to 2021.
      const thisYear = new Date().getFullYear();
      return [1, 2, 3, 4, 5].map((back) => ({
        year: String(thisYear - back),
        annualReturn: returnOfYear(fund, thisYear - back),
        sameAnnualReturn: peersDid(fund, (one) => returnOfYear(one, thisYear - back)),
      }));
    }),
    'POST /zfgft/jfire/rest/fund-page/aip-income/info': page((fund) => {
      // Regular saving is taken to earn half of what the fund returned over the span, because the
      // money goes in bit by bit. A return of 8 gives 4, and with the factor 1.2 of the second
      // plan 4.8.
      const plan = (factor: number) => ({
        latest6MonthBenifit: returnOf(fund, 'sixMonth') * 0.5 * factor,
        latestYearBenifit: returnOf(fund, 'year') * 0.5 * factor,
        latest3YearBenifit: returnOf(fund, 'threeYear') * 0.5 * factor,
        latest5YearBenifit: returnOf(fund, 'fiveYear') * 0.5 * factor,
      });
      return { commIndex: plan(1), strategyIndex: plan(1.2) };
    }),
    'POST /zfgft/jfire/rest/fund-page/risk-index': page((fund) => {
      // The peers' figures are derived from the fund's own and not measured. A Sharpe ratio of 1
      // gives 0.8 for the peers, and a volatility of 20 gives 21.
      const own = riskOf(fund);
      return {
        ...own,
        sameSharpe: own.sharpe * 0.8,
        sameMaxDrawdown: own.maxDrawdown * 1.1,
        sameVolatility: own.volatility * 1.05,
      };
    }),
    'POST /zfgft/jfire/rest/fund-page/marketdata/back-test': page((fund) => {
      // One, two and three years, at 250 days each. The names below depend on this order.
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
    'POST /zfgft/jfire/rest/fund-page/hold-config': page((fund, isEnglish) => {
      const equity = equityOf(fund);
      // What isn't in stocks is split 60 to 40 between bonds and cash, so the three add up to 100:
      // with 80 in stocks, bonds have 12 and cash 8. Parts without a share are filtered out below,
      // so a fund wholly in stocks shows one entry.
      const assets = [
        { zh: '股票', en: 'Stocks', ratio: equity },
        { zh: '债券', en: 'Bonds', ratio: (100 - equity) * 0.6 },
        { zh: '现金', en: 'Cash', ratio: (100 - equity) * 0.4 },
      ];
      return {
        reportDate: quarterEnds(1)[0],
        assetConfigList: assets
          .filter(({ ratio }) => ratio > 0)
          .map(({ zh, en, ratio }) => ({ assetName: isEnglish ? en : zh, assetRatio: ratio })),
      };
    }),
    'POST /zfgft/jfire/rest/fund-page/hold-stock/list': page((fund, isEnglish) =>
      stocksOf(fund).map(({ stock, ratio }) => ({
        stockCode: stock.code,
        stockName: isEnglish ? stock.nameEn : stock.name,
        navRatio: ratio,
        threeMonthChange: returnOver(stock, 63),
      })),
    ),
    'POST /zfgft/jfire/rest/fund-page/hold-bond/list': page((fund, isEnglish) =>
      BONDS.map(([zh, en], index) => ({
        bondName: isEnglish ? en : zh,
        navRatio: 2.4 - 0.6 * index,
        threeMonthChange: chance(`${fund.code} ${zh}`) - 0.5,
      })),
    ),
    'POST /zfgft/jfire/rest/fund-page/fund/summary': page((fund) => ({
      fundStartDate: dayText(pastDays(fund).length),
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
      // The session must also come whole in a third header. isKnownCaller runs first and refuses
      // an empty session, so two missing headers can't pass as equal.
      if (!isKnownCaller(call) || call.headers.zoltfundsessionid !== call.headers.authorization)
        return new Reply(403, { success: false, message: 'wrong headers' });
      const company = fundCompanyById(companyCode);
      if (!company) return { success: false, resultCode: '404', message: 'no such company' };
      // The name keeps the draws apart: two fields that used the same name would get the same
      // text. For the ranks a draw of 0.37 gives 1 + floor(7.4), which is place 8 of 160.
      const share = (name: string) => chance(`${companyCode} ${name}`);
      return good({
        companyCode,
        companyName: company.zh,
        companyNameEn: company.en,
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
