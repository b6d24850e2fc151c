import { memo } from 'react';
import { closeSparkline } from './buildIndexSparkline';
import { SPARKLINE_HEIGHT, SPARKLINE_WIDTH } from './buildMinuteLine';
import type { Tone } from './chartPlot';
import './Sparkline.css';

interface SparklineProps {
  /** As `buildIndexSparkline` gives it. */
  line: string;
  trend: Tone;
}

const Stroke = ({ line }: { line: string }) => (
  <>
    <polygon points={closeSparkline(line)} />
    <polyline points={line} />
  </>
);

/** A small line over a tinted area, as wide as its place. Beside figures that say the same, so it is silent. */
export const Sparkline = memo(function Sparkline({ line, trend }: SparklineProps) {
  // The last piece is drawn apart: while only the last price moves, the rest keeps its elements as they are.
  const end = line.lastIndexOf(' ');
  const finished = line.slice(0, Math.max(0, end));
  const last = line.slice(finished.lastIndexOf(' ') + 1);
  return (
    <svg
      className={`orvex-sparkline is-${trend}`}
      viewBox={`0 0 ${SPARKLINE_WIDTH} ${SPARKLINE_HEIGHT}`}
      preserveAspectRatio="none"
      aria-hidden
    >
      {finished && <Stroke line={finished} />}
      <Stroke line={last} />
    </svg>
  );
});
