import { useTextScale } from '../useTextScale';
import './MonthGrid.css';

/** A seventh of the narrowest screen has room for this much larger names. */
const MAX_SCALE = 1.5;

/** Stands above the days of weeks. Each day has a name of its own for screen readers. */
export function WeekdayRow({ names }: { names: readonly string[] }) {
  const scale = useTextScale();
  const fontSize = `calc(var(--orvex-size-caption) * ${Math.min(scale, MAX_SCALE) / scale})`;
  return (
    <div className="orvex-month-week" style={{ fontSize }} aria-hidden>
      {names.map((name) => (
        <div key={name} className="orvex-month-day orvex-month-weekday">
          {name}
        </div>
      ))}
    </div>
  );
}
