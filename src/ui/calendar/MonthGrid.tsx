import type { ReactNode } from 'react';
import './MonthGrid.css';
import { monthWeeks } from './monthWeeks';

interface MonthGridProps {
  /** "YYYY-MM" */
  month: string;
  /** What stands for a day; `isOutside` for those of the months beside it. */
  children: (date: string, isOutside: boolean) => ReactNode;
}

/** The days of a month, a row for each week. */
export const MonthGrid = ({ month, children }: MonthGridProps) => (
  <div>
    {monthWeeks(month).map((week) => (
      <div key={week[0]} className="orvex-month-week" data-week={week[0]}>
        {week.map((date) => (
          <div key={date} className="orvex-month-day">
            {children(date, !date.startsWith(month))}
          </div>
        ))}
      </div>
    ))}
  </div>
);
