import { dateLib } from '~/app/base/text/dateLib';

const FORMAT = 'YYYY-MM-DD';
const YEARS = 6;

const two = (value: number) => String(value).padStart(2, '0');
const range = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_, index) => two(first + index));

export const todayText = (): string => dateLib().format(FORMAT);

/** Today in place of a date that has gone by, or is none. */
export function notPast(date: string): string {
  const today = todayText();
  return dateLib(date, FORMAT, true).isValid() && date >= today ? date : today;
}

export interface DateParts {
  year: string;
  month: string;
  day: string;
}

/** What can be chosen from today on, and the nearest date to the one that was. */
export function dateColumns({ year, month, day }: DateParts, today: string) {
  const [thisYear, thisMonth, thisDay] = today.split('-').map(Number);
  const years = range(thisYear, thisYear + YEARS - 1);
  const months = range(Number(year) === thisYear ? thisMonth : 1, 12);
  const ownMonth = months.includes(month) ? month : months[0];
  const isThisMonth = Number(year) === thisYear && Number(ownMonth) === thisMonth;
  const days = range(isThisMonth ? thisDay : 1, new Date(Number(year), Number(ownMonth), 0).getDate());
  const nearestDay = day > days[days.length - 1] ? days[days.length - 1] : days[0];
  const chosen: DateParts = { year, month: ownMonth, day: days.includes(day) ? day : nearestDay };
  return { years, months, days, chosen };
}
