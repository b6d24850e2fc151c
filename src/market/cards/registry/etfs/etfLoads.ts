/*
 * Loads the figures behind the ETF cards: share changes, components, ETFs on the same underlying,
 * holders, base facts and holder structure. The report loaders build a text command, send it
 * through one helper and read the reply's cells by position, so a column index is only right for
 * the command beside it. Rows that lack their key field are dropped before a card sees them. Two
 * plain functions do the date and comparison work for the holders and can be tested without a
 * request. Each loader is wrapped with the same short lifetime.
 */
import dayjs from 'dayjs';
import { textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import {
  loadEtfBaseInfo,
  loadFundHolderStructure,
  reportGatewayCommand,
} from '~/market/data/api/reportGateway';
import {
  normalizeReportDate,
  parseReportNumber,
  shiftMonthsClamped,
  toYmd,
} from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { type ReadCell, reportRows } from '../replyRows';

/** All of it changes during the day: it serves the cards of one visit. */
const BRIEFLY = { minutes: 1 };

/**
 * Throws before a request is sent, so that no command ever goes out with an empty code in its
 * brackets.
 */
const codeFor = (zoltCode: string) => {
  const code = commandCode(zoltCode);
  if (!code) throw new Error('MISSING_ZOLT_CODE');
  return code;
};
/**
 * The failure text is handed to reportRows along with the reply, so each caller can have its own
 * error code.
 */
const report = async (command: string, failure: string, signal: AbortSignal): Promise<ReadCell[]> =>
  reportRows(await reportGatewayCommand(`report name=${command}`, signal), failure);

export interface EtfShareChange {
  date: string;
  /** In issue. */
  shares: number | undefined;
  /** Bought less given back; below zero more was given back. */
  netPurchasedShares: number | undefined;
}

/** One year, oldest first. */
export const etfShareChanges = forAccount(
  (zoltCode: string) =>
    async (signal): Promise<EtfShareChange[]> => {
      const code = codeFor(zoltCode);
      const now = new Date();
      const [start, end] = [toYmd(shiftMonthsClamped(now, -12)), toYmd(now)];
      const rows = await report(
        `Kv5.ETF.ETFSharesChangesOfCN zoltCode=[${code}] startDate=[${start}] endDate=[${end}] showcolumnname=all lan=cn`,
        'ETF_SHARE_CHANGES_REQUEST_FAILED',
        signal,
      );
      // A row needs a date and at least one of the two figures. The test is against undefined, so
      // a figure of 0 keeps its row. Dates are compared as text, which gives the order in time as
      // long as they share one year-first form.
      return rows
        .map((cell) => ({
          date: normalizeReportDate(cell(1)),
          shares: parseReportNumber(cell(2)),
          netPurchasedShares: parseReportNumber(cell(3)),
        }))
        .filter(
          ({ date, shares, netPurchasedShares }) => date && (shares ?? netPurchasedShares) !== undefined,
        )
        .sort((one, other) => (one.date < other.date ? -1 : 1));
    },
  BRIEFLY,
);

export interface EtfComponent {
  code: string;
  name: string;
  holdingRatio: number | undefined;
}

const SHOWN_COMPONENTS = 10;

/** The ten largest positions of the last report. */
export const etfComponents = forAccount(
  (zoltCode: string) =>
    async (signal): Promise<EtfComponent[]> => {
      const code = codeFor(zoltCode);
      const [latest] = await report(
        `Misc.QuotationImprove.ReportDate zoltcode=[${code}] type=[2] sort=[0=desc]`,
        'ETF_COMPONENT_REPORT_DATE_REQUEST_FAILED',
        signal,
      );
      // A missing row or cell is given the same number that the next line takes for "no report",
      // so both end as an empty list and not as an error. The second request is then never made.
      const day = Number(latest?.(0) ?? 65535);
      if (day === 65535) return [];
      // The next command takes the day as eight bare digits: 2025-03-31 becomes 20250331. A date
      // that doesn't come out at that length stops here, before it is put into the command.
      const date = normalizeReportDate(day).replace(/\D/g, '');
      if (date.length !== 8) throw new Error('MISSING_REPORT_DATE');
      const rows = await report(
        `Kv9_2.Fund.StocInvePortfolio.HeavHeldStockStock23 zoltCode=[${code}] reportDate=[${date}] sort=[10=asc,2=desc] showcolumnname=[all] lan=cn`,
        'ETF_COMPONENT_PRICE_CHANGE_REQUEST_FAILED',
        signal,
      );
      // Components without a code go first, so that they take none of the ten places. The sort has
      // to come before the cut; a missing ratio counts as 0 and sinks below the positive ones.
      return rows
        .map((cell) => ({
          code: textOf(cell(0)).toUpperCase(),
          name: textOf(cell(1)),
          holdingRatio: parseReportNumber(cell(5)),
        }))
        .filter((component) => component.code)
        .sort((one, other) => (other.holdingRatio ?? 0) - (one.holdingRatio ?? 0))
        .slice(0, SHOWN_COMPONENTS);
    },
  BRIEFLY,
);

export const sameUnderlyingEtfs = forAccount(
  (zoltCode: string) => async (signal) => {
    const rows = await report(
      `Kv5.ETF.SameUnderlyingETF21 zoltCode=[${codeFor(zoltCode)}] showcolumnname=[all] lan=cn`,
      'ETF_SAME_UNDERLYING_REQUEST_FAILED',
      signal,
    );
    // The reply's own order is kept, and only rows without a code are left out.
    return rows
      .map((cell) => ({ code: textOf(cell(0)).toUpperCase(), name: textOf(cell(2)) }))
      .filter(({ code }) => code);
  },
  BRIEFLY,
);

interface EtfHolder {
  holderName: string;
  holdingShares: number | undefined;
  holdingRatio: number | undefined;
  /** In percentage points; "new" for who wasn't among them, undefined where nobody knows. */
  change: number | 'new' | undefined;
}

/** The last days of the present quarter and of the seven before it, oldest first. */
export const quarterEndDates = (now = new Date()): string[] => {
  // Finds the first day of the present quarter. Going to the start of the month first avoids days
  // that a shorter month lacks. Months count from 0, so May is 4, 4 % 3 is 1, and one month back
  // is April.
  const quarter = dayjs(now)
    .startOf('month')
    .subtract(dayjs(now).month() % 3, 'month');
  // Each date is the day before a quarter begins, which gets 30 and 31 right without a table. From
  // 1 April 2025, index 0 goes back 18 months to 1 October 2023 and yields 20230930; index 7 goes
  // on 3 months and yields 20250630. That last day may still lie ahead.
  return Array.from({ length: 8 }, (_, index) =>
    quarter
      .add(3 * (index - 6), 'month')
      .subtract(1, 'day')
      .format('YYYYMMDD'),
  );
};

interface HolderRow {
  date: string;
  holderName: string;
  holdingShares: number | undefined;
  holdingRatio: number | undefined;
}

/** Those of the latest report, held against the one before. */
export function latestHolders(rows: readonly HolderRow[]): EtfHolder[] {
  // The two newest distinct dates, whatever order the rows come in. With a single report the
  // second is undefined, no row matches it, and the earlier list stays empty.
  const [latest, before] = [...new Set(rows.map(({ date }) => date))].sort().reverse();
  const earlier = rows.filter(({ date }) => date === before);
  return rows
    .filter(({ date }) => date === latest)
    .slice(0, 10)
    .map(({ holderName, holdingShares, holdingRatio }) => {
      // Holders are matched by their exact name, so one that is written differently in the two
      // reports counts as new.
      const past = earlier.find((row) => row.holderName === holderName);
      const hasBoth = past?.holdingRatio !== undefined && holdingRatio !== undefined;
      // Without an earlier report nobody is called new, since there is nothing to be new against.
      const isNew = earlier.length > 0 && !past;
      // A difference of the two ratios, not a relative change: 4.85 after 5.1 gives about -0.25.
      // Where either ratio is missing it stays undefined.
      const change = hasBoth ? holdingRatio - Number(past.holdingRatio) : undefined;
      return { holderName, holdingShares, holdingRatio, change: isNew ? 'new' : change };
    });
}

export const etfHolders = forAccount(
  (zoltCode: string) => async (signal) => {
    const rows = await report(
      `Kv9_2.Fund.BasicInfo.Top10HolderClosEnd22 zoltCode=[${codeFor(zoltCode)}] reportDates=[${quarterEndDates().join(',')}] isREITs=[0] dataType=[0] shareType=[0] showcolumnname=all lan=cn`,
      'ETF_TOP_TEN_HOLDERS_REQUEST_FAILED',
      signal,
    );
    return latestHolders(
      rows
        .map((cell) => ({
          date: normalizeReportDate(cell(0)),
          holderName: textOf(cell(1)),
          holdingShares: parseReportNumber(cell(2)),
          holdingRatio: parseReportNumber(cell(3)),
        }))
        .filter(({ date, holderName }) => date && holderName),
    );
  },
  BRIEFLY,
);

export const etfFacts = forAccount(
  async (zoltCode: string) => (await loadEtfBaseInfo(zoltCode)).data,
  BRIEFLY,
);

export const holderStructure = forAccount(async (zoltCode: string) => {
  const { data } = await loadFundHolderStructure(zoltCode);
  // A ratio of 0 counts as known. Only where both are undefined, or there is no data at all, does
  // the card get null.
  const known = [data?.individualRatio, data?.institutionRatio].some((ratio) => ratio !== undefined);
  return known ? data : null;
}, BRIEFLY);
