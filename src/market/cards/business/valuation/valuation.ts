/*
 * Parses the columns of a valuation reply into dated series and prepares days, ticks and texts for
 * their chart. Parsing picks the column of a multiple, drops unreadable values along with their
 * dates, and takes mean and deviation from the column or computes them. The other functions are
 * independent of it and work on plain lists of dates or numbers.
 */
import { type Fields, listOf } from '~/app/base/records/read';
import { parseReportNumber } from '~/market/data/api/reportValues';
import { reportDay } from '../parts/commandFindings';

/**
 * The first word is the column name in the reply, the second the label. Callers pass the place in
 * this list as the target, so the order matters.
 */
export const VALUATION_TARGETS = [
  ['pe', 'PE(TTM)'],
  ['pb', 'PB(LF)'],
  ['ps', 'PS(TTM)'],
  ['pcf', 'PCF(TTM)'],
] as const;

export interface ValuationSeries {
  dates: string[];
  /** As many as there are dates. */
  values: number[];
  avg?: number;
  std?: number;
}

/**
 * Text counts as missing here, even if it spells a number.
 */
const finite = (value: unknown): number | undefined =>
  typeof value === 'number' ? parseReportNumber(value) : undefined;

/**
 * Divides by the full count: 1 and 3 give a mean of 2 and a deviation of 1. No values give neither
 * figure.
 */
function meanAndDeviation(values: readonly number[]): [avg?: number, std?: number] {
  if (!values.length) return [];
  const mean = values.reduce((sum, value) => sum + value, 0) / values.length;
  return [mean, Math.sqrt(values.reduce((sum, value) => sum + (value - mean) ** 2, 0) / values.length)];
}

/** One multiple over time. Mainland columns begin with its mean and how far it strays. */
export function parseValuationSeries(data: Fields, target: number, isOverseas: boolean): ValuationSeries {
  const [name] = VALUATION_TARGETS[target] ?? VALUATION_TARGETS[0];
  const firstOf = (...names: string[]) => listOf(names.map((each) => data[each]).find(Array.isArray));
  const own = firstOf(name);
  // An overseas reply falls back to the averages only when the multiple's own column is missing or
  // empty. Averages have no leading figures and bring their own date columns.
  const isAverage = isOverseas && !own.length;
  const column = isAverage ? firstOf(`${name}Avg`) : own;
  const days = isAverage ? firstOf('endDate', 'startDate') : firstOf('date', 'dates');
  const heads = isAverage ? 0 : 2;

  // The date column is read with the same offset as the values. A column of 20, 4, 18, 22 has mean
  // 20 and deviation 4, and its values 18 and 22 belong to days[2] and days[3].
  const points = column.slice(heads).flatMap((value, place) => {
    const number = finite(value);
    return number === undefined ? [] : { value: number, date: reportDay(days[place + heads]) };
  });
  const values = points.map(({ value }) => value);
  const [mean, deviation] = meanAndDeviation(values);
  return {
    dates: points.map(({ date }) => date),
    values,
    avg: (isAverage ? undefined : finite(column[0])) ?? mean,
    std: (isAverage ? undefined : finite(column[1])) ?? deviation,
  };
}

const DAY_MS = 86_400_000;
const LEAST_DAYS = 28;

/** A few days alone would look like years: empty ones fill up four weeks. */
export function fillFourWeeks(dates: readonly string[]): readonly string[] {
  // A first and last day four days apart get 24 more. Without dates the difference is NaN, which
  // fails the test below, so the list comes back as it is.
  const [first, last] = [Date.parse(dates[0]), Date.parse(dates[dates.length - 1])];
  const missing = LEAST_DAYS - Math.round((last - first) / DAY_MS);
  if (!(missing > 0)) return dates;
  const more = Array.from({ length: missing }, (_, day) =>
    new Date(last + (day + 1) * DAY_MS).toISOString().slice(0, 10),
  );
  return [...dates, ...more];
}

const STEPS = [1, 2, 2.5, 5, 10];

/**
 * The tolerance absorbs floating-point noise, as in 0.1 + 0.2.
 */
const isWhole = (value: number) => Math.abs(value - Math.round(value)) < 1e-6;
const isInTenths = (value: number) => isWhole(10 * value);

/** 12.5, but 12.53. */
export const formatValuationValue = (value: number): string => value.toFixed(isInTenths(value) ? 1 : 2);

/** Round ticks below, around and above all values. */
export function valuationTicks(values: readonly number[]): { value: number; text: string }[] {
  // Needs at least one value. Values from 10 to 20 get a margin of 0.8, so raw is 2.9 and the
  // nearest step 2.5; the ticks run from 7.5 to 22.5, all with one decimal.
  const [lowest, highest] = [Math.min(...values), Math.max(...values)];
  const margin = Math.max(0.08 * (highest - lowest || 1), 0.05);
  const [low, high] = [lowest - margin, highest + margin];
  const raw = (high - low) / 4;
  const magnitude = 10 ** Math.floor(Math.log10(raw));
  const distance = (step: number) => Math.abs(step - raw / magnitude);
  const step = STEPS.reduce((best, each) => (distance(each) < distance(best) ? each : best)) * magnitude;
  const min = Math.floor(low / step) * step;
  const ticks = Array.from(
    { length: Math.round((Math.ceil(high / step) * step - min) / step) + 1 },
    (_, place) => min + step * place,
  );
  const digits = ticks.every(isWhole) ? 0 : ticks.every(isInTenths) ? 1 : 2;
  return ticks.map((value) => ({ value, text: value.toFixed(digits) }));
}
