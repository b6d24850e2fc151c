/*
 * Answers reports on who owns a share, and on its closes by calendar day. Each handler looks the
 * security up, checks its kind where that matters, and answers null when it doesn't fit. The two
 * quarterly reports share `reportedQuarters`, which decides what dates exist; the two daily ones
 * walk through `daysBetween`. Dates come in as eight digits and are turned into UTC milliseconds
 * by `timeOf` for arithmetic.
 */
import { chance } from '../market/chance';
import { daysBetween } from '../market/history';
import { findSecurity, type Security } from '../market/securities';
import type { Parameters, Reports } from './Report';

const DAY = 86_400_000;

const mainland = (code = ''): Security | undefined => {
  const security = findSecurity(code);
  return security?.kind === 'cn' ? security : undefined;
};

/**
 * Works in UTC, where all days are equally long, so differences divide by `DAY` into whole
 * numbers.
 */
const timeOf = (date: string) => Date.UTC(+date.slice(0, 4), +date.slice(4, 6) - 1, +date.slice(6));

/** The ends of the quarters within a span whose reports are out, newest first. */
function reportedQuarters(start = '', end = ''): string[] {
  // Looks at sixteen quarters at most. A quarter appears once more than 30 days have gone by:
  // 20240331 from 30 April on. Without an end date nothing matches.
  const year = new Date().getFullYear();
  return [year, year - 1, year - 2, year - 3]
    .flatMap((each) => ['1231', '0930', '0630', '0331'].map((day) => `${each}${day}`))
    .filter((date) => date >= start && date <= end && Date.now() - timeOf(date) > 30 * DAY);
}

/** Columns go by their places. */
function shareholderNumbers({ zoltcode, startdate, enddate }: Parameters) {
  const security = mainland(zoltcode);
  if (!security) return null;
  return reportedQuarters(startdate, enddate).map((date) => {
    // A holder has 4,000 to 16,000 shares on average. With 160 million shares and a draw of 0.5
    // that is 10,000 each, so 16,000 holders.
    const holders = Math.round(security.shares / (4000 + 12_000 * chance(`${security.code} ${date} each`)));
    return {
      col_1: date,
      col_3: holders,
      col_5: security.shares / holders,
      col_9: Math.round(4000 + 3000 * chance(`${security.code} largest`)) / 100,
    };
  });
}

function institutions({ zoltcode, startdate, enddate }: Parameters) {
  const security = mainland(zoltcode);
  if (!security) return null;
  return reportedQuarters(startdate, enddate).map((date) => {
    // Gives 60 to 100 per cent of `most`, to two decimals. The three upper bounds add up to 65, so
    // the total stays below 100.
    const part = (name: string, most: number) =>
      Math.round(100 * most * (0.6 + 0.4 * chance(`${security.code} ${date} ${name}`))) / 100;
    const [person, fund, north] = [part('companies', 45), part('funds', 12), part('north', 8)];
    return {
      date,
      totalOfProportion: Math.round((person + fund + north) * 100) / 100,
      totalOfCount: Math.round(200 + 1800 * chance(`${security.code} ${date} count`)),
      personOfProportion: person,
      fundOfProportion: fund,
      northenHoldingsOfProportion: north,
    };
  });
}

/** Every day of the calendar has a close: that of the last trading day. */
function closes({ zoltcode = '', startdate = '', enddate = '' }: Parameters) {
  const security = findSecurity(zoltcode);
  if (!security) return null;
  const days = daysBetween(security, startdate, enddate);
  return days.flatMap(({ date, close }, index) => {
    // A close lasts until the next trading day: Friday 20240105 before Monday 20240108 gives three
    // rows, for Friday, Saturday and Sunday. The last one counts up to the end date; at least one
    // row is kept when that is the same day.
    const next = days[index + 1]?.date ?? enddate;
    const length = Math.max(1, Math.round((timeOf(next) - timeOf(date)) / DAY));
    return Array.from({ length }, (_, more) => ({
      col_1: new Date(timeOf(date) + more * DAY).toISOString().slice(0, 10),
      col_3: close,
    }));
  });
}

/** What mainland investors hold of a Hong Kong share; dates are days since the end of 1899. */
function connectHoldings({ zoltcode = '', startdate, enddate }: Parameters) {
  const security = findSecurity(zoltcode);
  if (security?.kind !== 'hk') return null;
  // This is the holding on the newest day, 3 to 15 per cent of all shares; earlier days are worked
  // out backwards from it.
  let held = security.shares * (0.03 + 0.12 * chance(`${security.code} connect`));
  return daysBetween(security, startdate, enddate)
    .reverse()
    .map(({ date, close, volume }) => {
      const change = Math.round(volume * 0.2 * (chance(`${security.code} ${date} connect`) - 0.45));
      // The float is taken as 80 per cent of the shares, so 8 per cent of all is 10 per cent of
      // the float.
      const row = {
        Date: (timeOf(date) - Date.UTC(1899, 11, 30)) / DAY,
        Close: close,
        StockHolding: Math.round(held),
        StockHoldingValue: Math.round(held * close),
        HoldingChange: change,
        FloatShareRatio: (held / security.shares / 0.8) * 100,
        Ratio: (held / security.shares) * 100,
        ComputeRatio: (held / security.shares) * 100,
      };
      // Must come after the row is built. The next row is the day before: 1,000 held after a
      // change of 50 means 950 then.
      held -= change;
      return row;
    });
}

export const reports: Reports = {
  'Cloud:Kv9:NumbOfSharehd': shareholderNumbers,
  'Cloud:Kv9:InstitutionalInvestorsStatics': institutions,
  'Cloud:Common:StockPrice': closes,
  'Kv9.HK.MarketData.ShSzHkActivityStockDetailHk3': connectHoldings,
};
