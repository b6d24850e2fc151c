import './MonthGrid.css';

/** Stands above the days of weeks. Each day has a name of its own for screen readers. */
export const WeekdayRow = ({ names }: { names: readonly string[] }) => (
  <div className="orvex-month-week" aria-hidden>
    {names.map((name) => (
      <div key={name} className="orvex-month-day orvex-month-weekday">
        {name}
      </div>
    ))}
  </div>
);
