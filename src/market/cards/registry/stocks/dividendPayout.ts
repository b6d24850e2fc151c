import dayjs from 'dayjs';
import { textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { normalizeReportDate, parseReportNumber } from '~/market/data/api/reportValues';
import { commandCode } from '~/market/data/client/commandCode';
import { postCompanyCommand } from './postCompanyCommand';
import { cloudRows } from '../replyRows';

export interface DividendPayout {
  /** 2024-06-20; "" without one. */
  exRightsDate: string;
  cashDate: string;
  dividendPerShare: number;
  currency: string;
}

/** The service writes 0 and 65535 for dates that it doesn't know. */
const dateOf = (value: unknown) => {
  const number = Number(value);
  const date = number === 65535 || number <= 0 ? '' : normalizeReportDate(value);
  return /^\d{4}-\d\d-\d\d$/.test(date) ? date : '';
};

const NO_RECORDS = /reporterrorcode\s*:\s*2031\b|表无记录/i;
const MOST = 5;

/** The latest payouts, newest first. */
export function parseDividends(reply: unknown): DividendPayout[] {
  const rows = cloudRows(reply, {
    prefix: 'DIVIDEND_PAYOUT',
    isEmpty: ({ Exception }) => NO_RECORDS.test(textOf(Exception)),
  });
  const whenOf = ({ exRightsDate, cashDate }: DividendPayout) => exRightsDate || cashDate;
  return rows
    .flatMap((cell): DividendPayout[] => {
      const dividendPerShare = parseReportNumber(cell('dividendsPerShare'));
      if (dividendPerShare === undefined) return [];
      return [
        {
          exRightsDate: dateOf(cell('ExRightsDate')),
          cashDate: dateOf(cell('cashDVDDisDate')),
          dividendPerShare,
          currency: textOf(cell('currency')) || textOf(cell('originalCurrency')) || 'HKD',
        },
      ];
    })
    .sort((one, other) => (whenOf(one) === whenOf(other) ? 0 : whenOf(one) > whenOf(other) ? -1 : 1))
    .slice(0, MOST);
}

export const dividends = forAccount(
  (zoltCode: string) => async (signal) => {
    const ZoltCode = commandCode(zoltCode);
    if (!ZoltCode.endsWith('.HK')) throw new Error('UNSUPPORTED_DIVIDEND_PAYOUT_MARKET');
    return parseDividends(
      await postCompanyCommand(
        'HKKv9.Dividend',
        {
          CommandID: 'Cloud:HKKv9:Dividend',
          ZoltCode,
          StartDate: dayjs().subtract(5, 'year').format('YYYYMMDD'),
          EndDate: dayjs().add(1, 'year').format('YYYYMMDD'),
          Dividend: 959,
          ShowCurrency: 'HKD',
          RateFlag: '0',
        },
        signal,
      ),
    );
  },
  { isOfToday: true },
);

export interface DividendAxis {
  min: number;
  max: number;
  ticks: number[];
}

/** Air around the values, so that no bar fills the chart and no line touches its edge. */
function widened(low: number, high: number): [number, number] {
  const span = high - low;
  if (!span) {
    const air = Math.max(Math.abs(high) / 10, 1);
    return [low - air, high + air];
  }
  if (low > 0 && high < 1) return [low - span / 8, high + span / 8];
  if (low >= 0 && low - span / 10 < 0) return [0, high * 1.1];
  if (low < 0 && high > 0) return [low + low / 30, high + high / 30];
  const min = low - span / 30;
  return [min, high + (high - min) / 30];
}

const clean = (number: number) => Number(number.toPrecision(12));

export function dividendAxis(values: readonly number[], tickCount = 6): DividendAxis {
  const finite = values.filter(Number.isFinite);
  const [low, high] = finite.length ? [Math.min(...finite), Math.max(...finite)] : [0, 1];
  const [a, b] = widened(low, high);
  const intervals = Math.max(1, tickCount - 1);
  const axis = (min: number, step: number): DividendAxis => ({
    min: clean(min),
    max: clean(min + step * intervals),
    ticks: Array.from({ length: tickCount }, (_, index) => clean(min + step * index)),
  });
  if (a < 0 && b > 0) {
    const below = Math.min(intervals - 1, Math.max(1, Math.round((-a / (b - a)) * intervals)));
    const raw = Math.max(-a / below, b / (intervals - below));
    const step = raw > 1 ? Math.ceil(raw) : roundedUp(raw);
    return axis(-step * below, step);
  }
  const min = Math.floor(a);
  const raw = (Math.ceil(b) - min) / intervals;
  return axis(min, raw > 1 ? Math.ceil(raw) : roundedUp(raw));
}

/** To one significant digit: rounded down, the highest value would lie outside. */
function roundedUp(raw: number): number {
  const unit = 10 ** Math.floor(Math.log10(raw));
  return clean(Math.ceil(clean(raw / unit)) * unit);
}

/** Against the payout before, in per cent; null for the first, and after one of nothing. */
export const changesOf = (records: readonly DividendPayout[]): (number | null)[] =>
  records.map(({ dividendPerShare }, index) => {
    const before = records[index - 1]?.dividendPerShare;
    return before ? ((dividendPerShare - before) / before) * 100 : null;
  });
