import dayjs from 'dayjs';
import type { BankNetPoint } from './loadBankNetTrend';

export type CalendarView = 'day' | 'month' | 'year';

/** A day on which a product had a value, in per cent since its start. */
export interface ReturnDay {
  date: string;
  value: number;
  /** Of the day before it in the list. */
  before: number;
}

export interface CalendarCell {
  label: string;
  /** Null on days without a change. */
  change: number | null;
  isToday?: boolean;
  /** Nothing can be said about it yet. */
  isFuture?: boolean;
}

interface CalendarPeriod {
  heading: string;
  cells: CalendarCell[];
  /** Everything that the cells show. */
  total: number | null;
  /** Weekdays before the first cell. */
  offset: number;
}

export const WINDOW = 4;

export const returnDays = (points: readonly BankNetPoint[]): ReturnDay[] =>
  points
    .flatMap(({ date, product }) => (product === null ? [] : { date, value: product }))
    .map((day, index, days) => ({ ...day, before: index ? days[index - 1].value : 0 }));

/** What came together over days that follow each other; null without any. */
const changeOver = (days: readonly ReturnDay[]): number | null =>
  days.length ? days[days.length - 1].value - days[0].before : null;

export const yearsOf = (days: readonly ReturnDay[]): string[] => [
  ...new Set(days.map(({ date }) => date.slice(0, 4))),
];

/** The month of the latest value, day by day. */
export function dayPeriod(days: readonly ReturnDay[], today: string): CalendarPeriod {
  const latest = days[days.length - 1].date;
  const month = dayjs(latest).startOf('month');
  const inMonth = days.filter(({ date }) => date.startsWith(latest.slice(0, 7)));
  return {
    heading: `${month.year()}年${month.month() + 1}月`,
    offset: month.day(),
    total: changeOver(inMonth.filter(({ date }) => date <= today)),
    cells: Array.from({ length: month.daysInMonth() }, (_, index) => {
      const date = month.add(index, 'day').format('YYYY-MM-DD');
      const isToday = date === today;
      return {
        label: isToday ? '今' : String(index + 1),
        change: changeOver(inMonth.filter((day) => day.date === date)),
        isToday,
        isFuture: date > today,
      };
    }),
  };
}

/** A year month by month, as far as there are values. */
export function monthPeriod(days: readonly ReturnDay[], year: string, today: string): CalendarPeriod {
  const latest = days[days.length - 1].date;
  const inYear = days.filter(({ date }) => date.startsWith(year));
  return {
    heading: `${year}年`,
    offset: 0,
    total: changeOver(inYear),
    cells: Array.from({ length: latest.startsWith(year) ? Number(latest.slice(5, 7)) : 12 }, (_, index) => {
      const month = `${year}-${String(index + 1).padStart(2, '0')}`;
      return {
        label: today.startsWith(month) ? '本月' : `${index + 1}月`,
        change: changeOver(inYear.filter(({ date }) => date.startsWith(month))),
      };
    }),
  };
}

/** Four years, from that place of the list on. */
export function yearPeriod(days: readonly ReturnDay[], start: number, today: string): CalendarPeriod {
  const years = yearsOf(days).slice(start, start + WINDOW);
  const daysOf = (year: string) => days.filter(({ date }) => date.startsWith(year));
  return {
    heading: `${years[0]}年-${years[years.length - 1]}年`,
    offset: 0,
    total: changeOver(years.flatMap(daysOf)),
    cells: years.map((year) => ({
      label: today.startsWith(year) ? '今年' : year,
      change: changeOver(daysOf(year)),
    })),
  };
}

/** A change as it is, or as the yuan that it earned on ten thousand. */
export function changeText(change: number | null, isAmount: boolean, otherwise = '0.00'): string {
  if (change === null) return otherwise;
  return `${change > 0 ? '+' : ''}${(isAmount ? change * 100 : change).toFixed(2)}${isAmount ? '' : '%'}`;
}
