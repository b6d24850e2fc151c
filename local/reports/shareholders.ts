/*
 * Answers reports on dividends and fund holdings of Hong Kong companies, and on the price changes
 * of any security. The first two go through `inHongKong` and answer null for anything else, while
 * the price series answers an empty list. Dividends are worked back from the yield in the quote
 * columns, so both tell the same story.
 */
import { chance } from '../market/chance';
import { isCompany } from '../market/companyFigures';
import { daysBetween } from '../market/history';
import { quoteOf } from '../market/prices';
import { quoteColumns } from '../market/quoteColumns';
import { findSecurity, type Security } from '../market/securities';
import type { Parameters, Reports } from './Report';

const inHongKong = (code = ''): Security | undefined => {
  const security = findSecurity(code);
  return security?.kind === 'hk' && isCompany(security) ? security : undefined;
};

/** Once a year. The last one is what the quote's yield tells. */
function dividendsOf({ zoltcode, startdate = '', enddate = '' }: Parameters) {
  const security = inHongKong(zoltcode);
  if (!security) return null;
  // Reading the column that the quote itself uses keeps the two in step. The ratio is in
  // millionths of the price: a close of 50 and a ratio of 40,000 make 2.00 a share.
  const ratio = quoteColumns.DIVIDENDYIELDRATIO.read({ security, quote: quoteOf(security), english: false });
  const lately = (security.previousClose * Number(ratio)) / 1e6;
  const thisYear = new Date().getFullYear();
  // This year's payment has a factor of 1; the six before it vary from 0.7 to 1.3.
  return Array.from({ length: 7 }, (_, back) => back)
    .map((back) => ({
      year: thisYear - back,
      part: back ? 0.7 + 0.6 * chance(`${security.code} ${back} paid`) : 1,
    }))
    .map(({ year, part }) => ({
      ExRightsDate: `${year}0612`,
      dividendsPerShare: Math.round(lately * part * 100) / 100,
      originalCurrency: 'HKD',
      currency: 'HKD',
      cashDVDDisDate: `${year}0705`,
      eventType: '1',
    }))
    .filter(({ ExRightsDate: date }) => date >= startdate && date <= enddate);
}

/** Funds report a quarter some weeks after its end. */
function fundsIn({ stockcode, reportdate = '' }: Parameters) {
  const security = inHongKong(stockcode);
  if (!security) return null;
  const end = Date.UTC(+reportdate.slice(0, 4), +reportdate.slice(4, 6) - 1, +reportdate.slice(6));
  // A known company whose quarter ended less than 40 days ago gets an empty list, which differs
  // from the null for an unknown one.
  if (Date.now() - end < 40 * 86_400_000) return [];
  const share = (name: string) => chance(`${security.code} ${reportdate} ${name}`);
  const float = security.shares * 0.8;
  // Funds hold 2 to 12 per cent of the float. The change below is at most a tenth of this either
  // way: of 1,000,000 shares, or 100 wan, it reaches 10 wan.
  const held = float * (0.02 + 0.1 * share('held'));
  return [
    {
      totalHeldSharesWan: held / 10_000,
      holdingFundCount: Math.round(20 + 400 * share('funds')),
      floatingShareRatio: (held / float) * 100,
      totalHeldChangeWan: (held * (share('moved') - 0.5)) / 50_000,
      holdingFundChangeCount: Math.round(60 * (share('joined') - 0.5)),
    },
  ];
}

/** Since the first day of the series, in per cent, up to the last full day. */
function changesSince({ zoltcode = '', start = '', end = '' }: Parameters) {
  const security = findSecurity(zoltcode);
  if (!security) return [];
  const dated = daysBetween(security, start, end);
  // The first value is 0, and 21 after 20 gives 5. `dated[0]` is read only inside the `map`, so an
  // empty span does no harm.
  return dated.map(({ date, close }) => ({
    date,
    zoltCode: security.code,
    value: (close / dated[0].close - 1) * 100,
  }));
}

export const reports: Reports = {
  'Cloud:HKKv9:Dividend': dividendsOf,
  'Cloud:HKKv9:HeavyHoldingSummaryFundDetailSub': fundsIn,
  'ZSD s_pq_pctchange': changesSince,
};
