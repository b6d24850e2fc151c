import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { type DividendRecord, formatLocaleNumber } from './companyResults';
import './DividendChart.css';

const MOST = 6;
const WIDTH = 312;
const LEFT = 4;
const GROUND = 152;
const HEIGHT = 130;
const GRID = [22, 54.5, 87, 119.5];

export const formatPercent2 = (value: number | undefined): string =>
  value === undefined ? NO_VALUE : `${value.toFixed(2)}%`;

interface DividendChartProps {
  label: string;
  rows: readonly DividendRecord[];
  brandColor?: string;
  lineColor?: string;
}

/** The last dividends as bars, and what part of the profits they were as a line. */
export function DividendChart({
  label,
  rows,
  brandColor = '#0596b3',
  lineColor = '#ff6b1a',
}: DividendChartProps) {
  const shown = rows
    .filter(({ perShare, payoutRatio }) => perShare !== undefined || payoutRatio !== undefined)
    .slice(-MOST);
  if (!shown.length) return null;
  const most = Math.max(1, ...shown.map(({ perShare = 0 }) => perShare));
  const mostRatio = Math.max(100, ...shown.map(({ payoutRatio = 0 }) => payoutRatio));
  const width = Math.min(44, Math.max(22, (WIDTH / shown.length) * 0.4));
  // The outermost bars would stick out by half otherwise.
  const edge = LEFT + width / 2;
  const xOf = (place: number) =>
    shown.length === 1 ? 160 : edge + (place * (WIDTH - width)) / (shown.length - 1);
  const points = shown.flatMap(({ payoutRatio }, place) =>
    payoutRatio === undefined ? [] : { x: xOf(place), y: GROUND - (payoutRatio / mostRatio) * HEIGHT },
  );
  return (
    <figure className="dividend-chart">
      <svg viewBox="0 0 320 180" role="img" aria-label={label}>
        {GRID.map((y) => (
          <line key={y} className="dividend-chart__grid" x1="0" x2="320" y1={y} y2={y} />
        ))}
        <line className="dividend-chart__grid" x1="0" x2="320" y1={GROUND} y2={GROUND} />
        {shown.map(({ date, perShare }, place) => {
          const height = ((perShare ?? 0) / most) * HEIGHT;
          return (
            <g key={place}>
              <rect
                x={xOf(place) - width / 2}
                y={GROUND - height}
                width={width}
                height={height}
                rx="3"
                fill={brandColor}
              />
              {perShare !== undefined && (
                <text x={xOf(place)} y={Math.max(12, GROUND - height - 6)}>
                  {formatLocaleNumber(perShare)}
                </text>
              )}
              <text x={xOf(place)} y="174">
                {date.slice(0, 4) || place + 1}
              </text>
            </g>
          );
        })}
        <polyline
          points={points.map(({ x, y }) => `${x},${y}`).join(' ')}
          fill="none"
          stroke={lineColor}
          strokeWidth="1.5"
        />
        {points.map(({ x, y }) => (
          <circle key={x} cx={x} cy={y} r="3" fill={lineColor} />
        ))}
      </svg>
      <figcaption>
        <i style={{ background: brandColor }} />
        每股分红
        <i style={{ background: lineColor }} />
        派息率({formatPercent2(shown[shown.length - 1].payoutRatio)})
      </figcaption>
    </figure>
  );
}
