import './ChartReading.css';
import './DayLinesChart.css';
import { useChartPress } from './useChartPress';

type Values = readonly (number | null)[];

export interface DayLine {
  color: string;
  /** One for each day. Where it has none, the line goes on to the next one. */
  values: Values;
  isDashed?: boolean;
}

export interface DayReading {
  label: string;
  value: number;
  color: string;
}

interface DayLinesChartProps {
  label: string;
  days: readonly string[];
  /** The values at the bottom and at the top. */
  range: readonly [low: number, high: number];
  ticks: readonly { value: number; text: string }[];
  lines: readonly DayLine[];
  /** Filled between two lines. */
  band?: readonly [upper: Values, lower: Values];
  /** What a pressing finger reads; only days with something to read can be pressed. */
  read: (day: number) => readonly DayReading[];
  /** Writes what is read. */
  format?: (value: number) => string;
}

/** Fingers hide what they press. */
const READING_STAYS_MS = 800;
/** Further right there is room for the reading on the left. */
const READING_TURNS = 45;

const inHundredths = (value: number) => value.toFixed(2);
const percent = (value: number) => `${value.toFixed(2)}%`;

/** Lines over days that stand as far apart as each other, read by pressing. */
export function DayLinesChart({
  label,
  days,
  range,
  ticks,
  lines,
  band,
  read,
  format = inHundredths,
}: DayLinesChartProps) {
  const xOf = (day: number) => (days.length > 1 ? (day / (days.length - 1)) * 100 : 0);
  const yOf = (value: number) => (1 - (value - range[0]) / (range[1] - range[0] || 1)) * 100;
  const pointsOf = (values: Values) =>
    values.flatMap((value, day) => (value === null ? [] : `${xOf(day).toFixed(2)},${yOf(value).toFixed(2)}`));
  const readable = days.flatMap((_, day) => (read(day).length ? day : []));
  const { pressed, pressProps } = useChartPress(readable.map(xOf), READING_STAYS_MS);
  const day = pressed === null ? undefined : readable[pressed];
  const readings = day === undefined ? [] : read(day);
  const x = xOf(day ?? 0);
  const labelled = [...new Set([0, Math.round((days.length - 1) / 2), days.length - 1])];

  return (
    <div className="day-lines">
      <div className="day-lines__plot" role="img" aria-label={label} {...pressProps}>
        <svg viewBox="0 0 100 100" preserveAspectRatio="none" aria-hidden="true">
          {ticks.map(({ value }) => (
            <path key={value} className="day-lines__grid" d={`M0 ${yOf(value)}H100`} />
          ))}
          {band && (
            <polygon
              className="day-lines__band"
              points={[...pointsOf(band[0]), ...pointsOf(band[1]).reverse()].join(' ')}
            />
          )}
          {lines.map(({ color, values, isDashed }, place) => (
            <polyline
              key={place}
              points={pointsOf(values).join(' ')}
              stroke={color}
              strokeDasharray={isDashed ? '4 3' : undefined}
            />
          ))}
          {readings.length > 0 && <path className="day-lines__crosshair" d={`M${x} 0V100`} />}
        </svg>
        {ticks.map(({ value, text }) => (
          <span key={value} className="day-lines__tick" style={{ top: percent(yOf(value)) }}>
            {text}
          </span>
        ))}
        {readings.map(({ label: name, value, color }) => (
          <i key={name} style={{ left: percent(x), top: percent(yOf(value)), background: color }} />
        ))}
        {readings.length > 0 && (
          <div
            className="chart-reading day-lines__reading"
            role="status"
            style={x > READING_TURNS ? { right: percent(100 - x) } : { left: percent(x) }}
          >
            {days[day ?? 0]}
            {readings.map(({ label: name, value, color }) => (
              <b key={name} style={{ color }}>
                {name}: {format(value)}
              </b>
            ))}
          </div>
        )}
      </div>
      <div className="day-lines__days">
        {labelled.map((place) => (
          <span key={place}>{days[place]}</span>
        ))}
      </div>
    </div>
  );
}
