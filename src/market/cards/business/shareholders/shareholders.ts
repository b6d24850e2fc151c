/*
 * Makes one model of three replies: holder numbers, institutions' shares by report, and closing
 * prices. Each has a parser that reads cells through readColumns, which throws when the command
 * has failed. combineShareholderData catches that for each reply on its own, marks the model as
 * partial and goes on with the rest. It then gives each report the closing price of its day. The
 * formatters at the end write the counts for the card.
 */
import { listOf, recordOf } from '~/app/base/records/read';
import type { AppLanguage } from '~/i18n/normalizeLanguage';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { commandFindings, reportDay } from '../parts/commandFindings';

interface HolderOverview {
  holderCount?: number;
  averageHolding?: number;
  top10Ratio?: number;
}

export interface InstitutionRow {
  date: string;
  /** In per cent of all shares. */
  ratio?: number;
  close?: number;
}

/**
 * The order is that of the rows in the dialog.
 */
export const INSTITUTIONS = ['total', 'person', 'fund', 'northbound'] as const;
type InstitutionComposition = Partial<Record<(typeof INSTITUTIONS)[number], number>>;

interface ShareholderModel {
  overview: HolderOverview | null;
  /** Of the newest report. */
  composition: InstitutionComposition | null;
  /** Oldest first. */
  institutionRows: InstitutionRow[];
  /**
   * True with an overview or at least one row; a composition alone doesn't count.
   */
  hasData: boolean;
  partialFailure: boolean;
}

const PERIODS = 7;

/** Reads cells by column and place. */
function readColumns(reply: unknown) {
  // A failed command throws here, before any cell is read, so each parser passes the failure on to
  // its caller.
  const data = recordOf(commandFindings(reply, '股东情况数据请求失败').Data);
  return {
    count: (column: string) => listOf(data[column]).length,
    day: (column: string, place: number) => reportDay(listOf(data[column])[place]),
    number: (column: string, place: number) => parseReportNumber(listOf(data[column])[place]),
  };
}

const places = (count: number) => Array.from({ length: count }, (_, place) => place);
/**
 * Days are written as year, month and day with leading zeros, so the order of the text is that of
 * time.
 */
const byDate = (a: { date: string }, b: { date: string }) => a.date.localeCompare(b.date);
/**
 * Zero is known; only undefined isn't.
 */
const isKnown = (record: object) => Object.values(record).some((value) => value !== undefined);

function parseHolderOverview(reply: unknown): HolderOverview | null {
  const { count, number } = readColumns(reply);
  // The first column only tells whether there are rows. The figures come from place 0 without
  // sorting, so this reply must have its newest row first.
  if (!count('col_1')) return null;
  const newest = {
    holderCount: number('col_3', 0),
    averageHolding: number('col_5', 0),
    top10Ratio: number('col_9', 0),
  };
  return isKnown(newest) ? newest : null;
}

function parseInstitutionRows(reply: unknown) {
  const { count, day, number } = readColumns(reply);
  // Rows without a date are dropped, as they would have no place in time. The rest are sorted
  // here, whatever order they came in.
  return places(count('date'))
    .map((place) => ({
      date: day('date', place),
      total: number('totalOfProportion', place),
      person: number('personOfProportion', place),
      fund: number('fundOfProportion', place),
      // The service spells it so.
      northbound: number('northenHoldingsOfProportion', place),
    }))
    .filter(({ date }) => date)
    .sort(byDate);
}

/** Oldest first. */
function parseClosePrices(reply: unknown) {
  const { count, day, number } = readColumns(reply);
  return places(count('col_1'))
    .flatMap((place) => {
      // A day without a price is dropped too, which lets a later search fall back on the last day
      // that has one.
      const [date, close] = [day('col_1', place), number('col_3', place)];
      return date && close !== undefined ? { date, close } : [];
    })
    .sort(byDate);
}

/** What came of three requests; each may have failed on its own. */
export function combineShareholderData([
  numbers,
  institutions,
  prices,
]: readonly PromiseSettledResult<unknown>[]): ShareholderModel {
  // The reply on numbers can call itself partial even when it arrived. From here on the flag is
  // only ever raised.
  let partialFailure = numbers.status === 'fulfilled' && recordOf(numbers.value).partialFailure === true;
  // Null can mean that the parser found nothing or that something failed; only the second raises
  // partialFailure. All three reads must be done before the model is put together, or it would
  // miss a failure.
  const read = <Result>(settled: PromiseSettledResult<unknown>, parse: (reply: unknown) => Result) => {
    try {
      if (settled.status === 'fulfilled') return parse(settled.value);
    } catch {
      // Told below, as if the request had failed.
    }
    partialFailure = true;
    return null;
  };
  const overview = read(numbers, parseHolderOverview);
  const periods = read(institutions, parseInstitutionRows) ?? [];
  // The search below relies on these being oldest first, since pop takes the last day not after
  // the report. A quarter that ends on a Sunday thus gets Friday's price if that was the last one.
  const closes = read(prices, parseClosePrices) ?? [];
  /** Of the last day that had one. */
  const closeOn = (date: string) => closes.filter((day) => day.date <= date).pop()?.close;
  // Reports with neither ratio nor price are dropped before the cut to seven, so they don't take
  // the place of older ones that have something to show.
  const institutionRows = periods
    .map(({ date, total }) => ({ date, ratio: total, close: closeOn(date) }))
    .filter(({ ratio, close }) => (ratio ?? close) !== undefined)
    .slice(-PERIODS);
  // The date is taken out because isKnown would count it as a figure. With no reports the rest is
  // an empty object, and the composition becomes null.
  const { date: _, ...newest } = periods[periods.length - 1] ?? { date: '' };
  return {
    overview,
    composition: isKnown(newest) ? newest : null,
    institutionRows,
    hasData: overview !== null || institutionRows.length > 0,
    partialFailure,
  };
}

const UNITS: Record<AppLanguage, Record<'tenThousand' | 'holders' | 'shares', string>> = {
  'zh-CN': { tenThousand: '万', holders: '户', shares: '股' },
  'en-US': { tenThousand: '(10K)', holders: 'Holders', shares: '(Shares)' },
};

/** 12.35万, or what is below ten thousand with its unit. */
function formatCount(value: number | undefined, language: AppLanguage, of: 'holders' | 'shares'): string {
  if (value === undefined) return NO_VALUE;
  // Decided before rounding, so an average of 9999.6 shares is written as 10000股 and not in ten
  // thousands.
  const isLarge = Math.abs(value) >= 10_000;
  // Holders below ten thousand are grouped, as in 1,234户, while shares are rounded to whole ones
  // without grouping: 1234.6 becomes 1235股.
  const isExact = isLarge || of === 'holders';
  const number = Math.abs(value) / (isLarge ? 10_000 : 1);
  const text = number.toLocaleString(language, {
    maximumFractionDigits: isExact ? 2 : 0,
    useGrouping: isExact,
  });
  return text + UNITS[language][isLarge ? 'tenThousand' : of];
}

export const formatHolderCount = (count: number | undefined, language: AppLanguage): string =>
  formatCount(count, language, 'holders');

/** A part of a share is of no interest. */
export const formatAverageHolding = (shares: number | undefined, language: AppLanguage): string =>
  formatCount(shares, language, 'shares');
