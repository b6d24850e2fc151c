import { listOf, recordOf, textOf } from '~/app/base/records/read';
import { cellNumber, normalizeCode, normalizeCodes } from '~/market/data/quotes/quoteCells';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

// Currencies against the renminbi, as one thinks of them: what the foreign money costs.

export const FOREX_PAIRS = [
  'USDCNY.EX',
  'EURCNY.EX',
  'GBPCNY.EX',
  'HKDCNY.EX',
  'CNYMOP.EX',
  'CADCNY.EX',
  'JPYCNY.EX',
  'CNYKRW.EX',
  'AUDCNY.EX',
  'SGDCNY.EX',
  'CNYMYR.EX',
  'CNYTHB.EX',
];

/** The market quotes these the other way round. So many units of the foreign money are one step. */
const INVERTED: Partial<Record<string, number>> = {
  'CNYMOP.EX': 1,
  'CNYMYR.EX': 1,
  'CNYTHB.EX': 1,
  'CNYKRW.EX': 100,
};

const period = (key: string, days: number) => ({
  key,
  days,
  labelKey: `assetsForexPeriod${key.toUpperCase()}`,
});

export const forexPeriods = [
  period('1m', 20),
  period('6m', 120),
  period('1y', 250),
  period('3y', 750),
  period('5y', 1250),
];
export const USUAL_PERIOD = forexPeriods[2];

export const isForexCode = (code: unknown): boolean => /^[A-Z0-9]+\.EX$/.test(normalizeCode(code));

/** How much foreign money the shown rate buys; undefined for pairs that are shown as the market quotes them. */
export const invertedUnits = (code: unknown): number | undefined => INVERTED[normalizeCode(code)];

export const isInverted = (code: unknown): boolean => invertedUnits(code) !== undefined;

export function forexDisplayRate(code: unknown, value: unknown): number | null {
  const rate = cellNumber(value);
  if (rate === null || rate <= 0) return null;
  const units = invertedUnits(code);
  return units ? units / rate : rate;
}

/** 0.01 is one per cent. */
export function forexDisplayChange(code: unknown, ratio: unknown): number | null {
  const change = cellNumber(ratio);
  if (change === null || !isInverted(code)) return change;
  return change === -1 ? null : 1 / (1 + change) - 1;
}

/** Those that follow in the list, which begins again after its end. */
export function relatedForexPairs(codes: readonly unknown[], current: unknown, count = 3): string[] {
  const pairs = normalizeCodes(codes).filter(isForexCode);
  const place = pairs.indexOf(normalizeCode(current));
  const wanted = Math.min(Math.max(0, Math.trunc(count) || 0), pairs.length - (place < 0 ? 0 : 1));
  return Array.from({ length: wanted }, (_, step) => pairs[(place + 1 + step) % pairs.length]);
}

export interface ForexPoint {
  /** "2024-01-05". */
  date: string;
  value: number;
}

function dateOf(value: unknown): string {
  const text = textOf(value);
  const [, year, month, day] = /^(\d{4})[-/.]?(\d{2})[-/.]?(\d{2})/.exec(text) ?? [];
  if (year) return `${year}-${month}-${day}`;
  const date = new Date(Date.UTC(1899, 11, 30 + (text ? Math.floor(Number(text)) : Number.NaN)));
  return Number.isNaN(date.getTime()) ? '' : date.toISOString().slice(0, 10);
}

/** What a table of columns says about a pair; days without a rate are left out. */
export function parseColumnSeries(reply: unknown, code: unknown): ForexPoint[] {
  const { Data, data, Results } = recordOf(reply);
  const columns = [reply, Data, data, listOf(Results)[0]]
    .map((place) => listOf(recordOf(place).columns ?? place))
    .find(({ length }) => length);
  const [dates = [], second = [], third = []] = (columns ?? []).map((column) =>
    listOf(recordOf(column).values),
  );
  const values = third.length ? third : second;
  return dates.flatMap((written, row) => {
    const [date, value] = [dateOf(written), forexDisplayRate(code, values[row])];
    return date && value !== null ? { date, value } : [];
  });
}

/** The last digits of a rate are drawn smaller. */
export function splitPriceTail(value: unknown, decimals = 2): { main: string; tail: string } {
  if (typeof value !== 'number' || !Number.isFinite(value)) return { main: NO_VALUE, tail: '' };
  const digits = Number.isInteger(decimals) && decimals >= 0 ? decimals : 2;
  const text = value.toFixed(digits);
  return digits <= 2 ? { main: text, tail: '' } : { main: text.slice(0, -2), tail: text.slice(-2) };
}
