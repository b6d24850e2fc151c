/*
 * Tells what companies have earned and paid out: an overview, the payments year by year, and the
 * main figures of the last annual report. The routes go through ofCompany, which checks the
 * request and finds the company before the route's own function runs. Past dividends are worked
 * out backwards from one number, the last dividend implied by the quote's yield, scaled by each
 * year's profit, so they agree with the quote.
 */
import { earningsPerShare, isCompany, lastAnnual, reportedBy } from '../../market/companyFigures';
import { originOf } from '../../market/companyOrigins';
import { quoteOf } from '../../market/prices';
import { quoteColumns } from '../../market/quoteColumns';
import { findSecurity, type Security } from '../../market/securities';
import { Reply, signedIn, type Service } from '../../service';

const BASE = '/Mob.Qarn.Web/api/kv5DividendInfo';

/**
 * Missing fields give a 400, while an unknown code or a security that is no company gives success
 * with null data. The functions passed in can therefore rely on having a company.
 */
const ofCompany = (write: (security: Security) => object) =>
  signedIn(({ body }) => {
    const { zoltCode, lan } = Object(body) as { zoltCode?: string; lan?: string };
    if (!zoltCode || !lan) return new Reply(400, { status: 1 });
    const security = findSecurity(zoltCode);
    return security && isCompany(security) ? { status: 0, ...write(security) } : { status: 0, data: null };
  });

/** What the last year pays per share, as the yield in the quote says. */
function lastDividend(security: Security): number {
  const quote = quoteOf(security);
  const yieldRatio = quoteColumns.DIVIDENDYIELDRATIO.read({ security, quote, english: false });
  // A missing yield counts as 0, and then the dividends of all years are 0 too.
  return (security.previousClose * Number(yieldRatio ?? 0)) / 1e6;
}

/** What each full year has paid, oldest first. */
export function dividendsOf(security: Security) {
  if (!isCompany(security)) return [];
  // The isCompany check above is what the non-null mark relies on.
  const latest = lastAnnual(security)!;
  const perShare = lastDividend(security);
  return reportedBy(security)
    .filter(({ period }) => period === '年报')
    .map(({ date, netProfit }) => {
      // If the latest year earned 100 and paid 0.5 per share, a year that earned 80 paid 0.4.
      // Since the payment follows the profit, the payout ratio below comes out the same for each
      // year.
      const paid = (perShare * netProfit) / latest.netProfit;
      // A year is paid for in the next one: a report dated in 2024 has its dividend days in June
      // 2025.
      const year = Number(date.slice(0, 4)) + 1;
      return {
        rptDate: date,
        exRightDividendDate: `${year}-06-20`,
        cashDividendDate: `${year}-06-21`,
        dividendPerShare: Math.round(paid * 1e4) / 1e4,
        dividendPayoutRatio: ((paid * security.shares) / netProfit) * 100,
        currency: 'CNY',
      };
    });
}

/** What companies have earned and paid out. */
export const service: Service = {
  routes: {
    [`POST ${BASE}/queryCALCOverviewDividendInfos`]: ofCompany((security) => {
      const dividends = dividendsOf(security);
      // Earnings of zero, or none, make the rate null instead of dividing by zero.
      const earned = earningsPerShare(security);
      return {
        data: {
          yearOfLaunch: String(originOf(security).listed),
          cashDividendCount: dividends.length,
          cashDividendRate: earned ? (lastDividend(security) / earned) * 100 : null,
        },
      };
    }),
    [`POST ${BASE}/queryCALCCashDividendInfos`]: ofCompany((security) => ({
      calcDividendDataInfoList: dividendsOf(security),
    })),
    [`POST ${BASE}/queryCALCFinanceStaticsInfos`]: ofCompany((security) => {
      const { netProfit, revenue, equity, assets, grossMargin } = lastAnnual(security)!;
      return {
        data: {
          roe: (netProfit / equity) * 100,
          totalOperatingRevenue: revenue,
          netProfit,
          eps: netProfit / security.shares,
          bvps: equity / security.shares,
          totalAssets: assets,
          grossProfitMargin: grossMargin,
          netProfitMargin: (netProfit / revenue) * 100,
        },
      };
    }),
  },
};
