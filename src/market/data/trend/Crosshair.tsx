/*
 * Draws the lines, dot and label of a reading, keeping the label inside the drawing.
 */
import { VOLUME_BOTTOM, PRICE_TOP, WIDTH } from './chartPlot';
import type { Reading } from './readings';

interface CrosshairProps {
  x: number;
  reading: Reading;
  isKline: boolean;
}

/** Two lines through the point that is being read, and what it says. */
export function Crosshair({ x, reading: { y, text, tone }, isKline }: CrosshairProps) {
  // An estimate with 5 units of padding on each side: "12.34" gives 37.5.
  const width = 5.5 * text.length + 10;
  // With that width, the box stays between 2 and 320.5, even for a point at either edge.
  const left = Math.max(2, Math.min(WIDTH - width - 2, x - width / 2));
  const top = Math.max(2, y - 22);
  return (
    <g className="trend-chart-crosshair">
      <path d={`M${x} ${isKline ? 16 : PRICE_TOP}V${isKline ? 336 : VOLUME_BOTTOM}M0 ${y}H${WIDTH}`} />
      <rect x={left} y={top} width={width} height="16" rx="3" />
      <text className={`is-${tone}`} x={left + 5} y={top + 11}>
        {text}
      </text>
      <circle className={`is-${tone}`} cx={x} cy={y} r="3" />
    </g>
  );
}
