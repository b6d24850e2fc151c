/*
 * Draws a minute chart in two parts, split by how often they change. `MinuteLayers` holds the
 * frame, the finished pieces and the texts, and is skipped by `memo` while its props stay the
 * same; `LastMinute` draws the newest piece and its dot. Both fill their areas with the gradient
 * named by `shade`, which `MinuteLayers` alone defines, so `LastMinute` needs it in the same
 * document.
 */
import { Fragment, memo } from 'react';
import {
  PRICE_BOTTOM,
  PRICE_HEIGHT,
  PRICE_TOP,
  VOLUME_BOTTOM,
  VOLUME_HEIGHT,
  VOLUME_TOP,
  WIDTH,
} from './chartPlot';
import type { MinuteChartModel, MinuteStrokes } from './minuteModel';
import './TrendChart.css';
import { VolumeTicks } from './VolumeTicks';

/**
 * Members are passed one by one because `memo` compares each prop by identity: a new model object
 * that carries the same members then causes no new drawing.
 */
interface MinuteLayersProps extends Pick<
  MinuteChartModel,
  'finished' | 'ticks' | 'volumeTicks' | 'axisTimeLabels'
> {
  /** What this chart alone calls its shade: a namesake in a hidden chart draws nothing. */
  shade: string;
  /**
   * Decimals of the prices; the change rates beside them keep two whatever this says.
   */
  precision: number;
  inShares: boolean;
}

/**
 * Quarters of the 360 units, drawn through both the price and the volume band.
 */
const UPRIGHTS = [90, 180, 270];
/** Texts stand inside the plot, those of the ends also away from its edge. */
const inset = { start: 2, middle: 0, end: -2 };

/**
 * Takes no props and reads only constants, so a new drawing of the parent never reaches it.
 */
const Frame = memo(function Frame() {
  return (
    <g className="trend-chart-grid">
      <rect y={PRICE_TOP} width={WIDTH} height={PRICE_HEIGHT} />
      <rect y={VOLUME_TOP} width={WIDTH} height={VOLUME_HEIGHT} />
      <path
        d={[
          ...[0.25, 0.5, 0.75].map((part) => `M0 ${PRICE_TOP + PRICE_HEIGHT * part}h${WIDTH}`),
          ...UPRIGHTS.map((x) => `M${x} ${PRICE_TOP}V${PRICE_BOTTOM}M${x} ${VOLUME_TOP}V${VOLUME_BOTTOM}`),
          `M0 312h${WIDTH}`,
        ].join('')}
      />
    </g>
  );
});

/**
 * Compares `strokes` by identity, so a piece must be replaced rather than changed in place to be
 * drawn again. The area comes first, or its tint would cover the lines.
 */
const Strokes = memo(function Strokes({ strokes, shade }: { strokes: MinuteStrokes; shade: string }) {
  const { line, maLine, area, volumeBars } = strokes;
  return (
    <>
      <path className="trend-chart-area" d={area} fill={`url(#${shade})`} />
      <path className="trend-chart-average" d={maLine} />
      <path className="trend-chart-price" d={line} />
      <path className="is-up" d={volumeBars.up} />
      <path className="is-down" d={volumeBars.down} />
      <path className="is-flat" d={volumeBars.flat} />
    </>
  );
});

/** The price line of minutes, with its average, above their volume; all but the last one. */
export const MinuteLayers = memo(function MinuteLayers({
  shade,
  finished,
  ticks,
  volumeTicks,
  axisTimeLabels,
  precision,
  inShares,
}: MinuteLayersProps) {
  // The gradient is measured in units of the drawing, from 8 to 242, so that all pieces share one
  // shade. Measured by each piece's own box, it would start anew at every joint.
  return (
    <>
      <defs>
        <linearGradient
          id={shade}
          gradientUnits="userSpaceOnUse"
          x1="0"
          x2="0"
          y1={PRICE_TOP}
          y2={PRICE_BOTTOM}
        >
          <stop offset="0" stopColor="#006EFF" stopOpacity="0.12" />
          <stop offset="1" stopColor="#006EFF" stopOpacity="0.02" />
        </linearGradient>
      </defs>
      <Frame />
      {finished.map((strokes, piece) => (
        <Strokes key={piece} strokes={strokes} shade={shade} />
      ))}
      {ticks.map(({ y, value, changeRate, tone }, index) => {
        // The first text hangs below its line and the others stand above theirs: a first tick at 8
        // is written at 18, a later one at 125 at 122.
        const row = y + (index === 0 ? 10 : -3);
        return (
          <Fragment key={y}>
            <text className={`is-${tone}`} x="5" y={row}>
              {value.toFixed(precision)}
            </text>
            <text className={`is-${tone}`} x="355" y={row} textAnchor="end">
              {`${changeRate >= 0 ? '+' : ''}${changeRate.toFixed(2)}%`}
            </text>
          </Fragment>
        );
      })}
      <VolumeTicks ticks={volumeTicks} inShares={inShares} />
      {axisTimeLabels.map(({ x, text, anchor }) => (
        <text key={anchor + text} x={x + inset[anchor]} y="260" textAnchor={anchor}>
          {text}
        </text>
      ))}
    </>
  );
});

/** What moves with every push. */
export function LastMinute({
  model: { mapped, last: strokes },
  shade,
}: {
  model: MinuteChartModel;
  shade: string;
}) {
  // Undefined for an empty day, in which case nothing is drawn.
  const last = mapped[mapped.length - 1];
  return (
    last && (
      <>
        <Strokes strokes={strokes} shade={shade} />
        <circle className="trend-chart-dot" cx={last.x} cy={last.y} r="3.5" />
      </>
    )
  );
}
