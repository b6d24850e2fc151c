import { memo, type ReactNode, useId } from 'react';
import { useChartTouch } from '~/market/data/trend/useChartTouch';
import type { PlotAxis } from './fundPerformance';
import './FundPlot.css';

const WIDTH = 360;
const TOP = 24;
const BOTTOM = 230;
const BOX = { width: 132, height: 58, away: 12 };

interface PlotTick {
  value: number;
  label: string;
  /** At the right edge. */
  change?: string;
  isSolid: boolean;
}

export interface FundPlotData {
  label: string;
  left: number;
  right: number;
  axis: PlotAxis;
  ticks: readonly PlotTick[];
  /** The fund's own, with an area under it. */
  values: readonly number[];
  /** The line to compare it with, by the same places. */
  others?: readonly number[];
  dates: readonly string[];
  /** Stands in the middle in place of lines. */
  message?: string;
  /** The date, then what each line says there. */
  read: (place: number) => readonly string[];
}

const widthOf = ({ left, right }: FundPlotData) => WIDTH - left - right;

const yOf = (value: number, { min, max }: PlotAxis) =>
  max > min ? TOP + ((max - value) / (max - min)) * (BOTTOM - TOP) : (TOP + BOTTOM) / 2;

const xOf = (place: number, count: number, data: FundPlotData) =>
  data.left + (count > 1 ? (widthOf(data) * place) / (count - 1) : 0);

/** More points than the screen has would only cost time. */
const MOST_POINTS = 1200;

function pathOf(values: readonly number[], data: FundPlotData): string {
  const step = Math.max(1, Math.ceil(values.length / MOST_POINTS));
  let path = '';
  values.forEach((value, place) => {
    if (place % step && place !== values.length - 1) return;
    const point = `${xOf(place, values.length, data).toFixed(1)} ${yOf(value, data.axis).toFixed(1)}`;
    path += `${path ? 'L' : 'M'}${point}`;
  });
  return path;
}

/** Everything that a moving finger leaves as it is: built once for each set of data. */
const Lines = memo(function Lines({ data }: { data: FundPlotData }) {
  const shade = useId();
  const { left, axis, ticks, values, others = [], dates, message } = data;
  const end = left + widthOf(data);
  const own = pathOf(values, data);
  return (
    <>
      <defs>
        <linearGradient id={shade} x2="0" y2="1">
          <stop offset="0" stopColor="#e44958" stopOpacity="0.26" />
          <stop offset="0.7" stopColor="#e44958" stopOpacity="0.08" />
          <stop offset="1" stopColor="#e44958" stopOpacity="0.01" />
        </linearGradient>
      </defs>
      {ticks.map(({ value, label, change, isSolid }) => {
        const y = yOf(value, axis);
        return (
          <g key={value}>
            <line
              className={isSolid ? 'fund-plot__ground' : 'fund-plot__grid'}
              x1={left}
              x2={end}
              y1={y}
              y2={y}
            />
            <text x={left - 4} y={y + 3} textAnchor="end">
              {label}
            </text>
            {change && (
              <text x={end + 4} y={y + 3}>
                {change}
              </text>
            )}
          </g>
        );
      })}
      {own && <path fill={`url(#${shade})`} d={`${own}V${BOTTOM}H${left}Z`} />}
      {others.length > 0 && <path className="fund-plot__other" d={pathOf(others, data)} />}
      {own && <path className="fund-plot__own" d={own} />}
      {dates.map((date, place) => (
        <text
          key={place}
          x={left + (widthOf(data) * place) / 2}
          y="246"
          textAnchor={(['start', 'middle', 'end'] as const)[place]}
        >
          {date}
        </text>
      ))}
      {message && (
        <text className="fund-plot__message" x={left + widthOf(data) / 2} y="127" textAnchor="middle">
          {message}
        </text>
      )}
    </>
  );
});

function Reading({ data, at }: { data: FundPlotData; at: number }) {
  const { left, axis, values, others = [] } = data;
  const share = Math.min(1, Math.max(0, (at - left) / widthOf(data)));
  const place = Math.round(share * (values.length - 1));
  const x = xOf(place, values.length, data);
  const fits = x + BOX.away + BOX.width <= 358;
  const boxX = fits ? x + BOX.away : x - BOX.away - BOX.width;
  return (
    <g className="fund-plot__reading">
      <line x1={x} x2={x} y1={TOP} y2={BOTTOM} />
      <circle className="fund-plot__own-dot" cx={x} cy={yOf(values[place], axis)} r="3" />
      {others[place] !== undefined && <circle cx={x} cy={yOf(others[place], axis)} r="2.5" />}
      <rect x={boxX} y="30" width={BOX.width} height={BOX.height} rx="4" />
      {data.read(place).map((text, row) => (
        <text key={row} className={row ? 'fund-plot__told' : undefined} x={boxX + 8} y={46 + row * 16}>
          {text}
        </text>
      ))}
    </g>
  );
}

/** A fund's line over time; a long press reads a day. */
export function FundPlot({ data, children }: { data: FundPlotData; children?: ReactNode }) {
  const { ref, point, swallowClick } = useChartTouch(null);
  return (
    <div className="fund-plot" onClickCapture={swallowClick}>
      <svg ref={ref} viewBox={`0 0 ${WIDTH} 256`} role="img" aria-label={data.label}>
        <Lines data={data} />
      </svg>
      {point && data.values.length > 1 && (
        // Apart from the lines, which would else be painted anew under the moving finger.
        <svg className="fund-plot__over" viewBox={`0 0 ${WIDTH} 256`} aria-hidden>
          <Reading data={data} at={point.x} />
        </svg>
      )}
      {children}
    </div>
  );
}
