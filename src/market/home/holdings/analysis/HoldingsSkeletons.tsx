import '~/ui/load/Placeholder.css';
import './HoldingsSkeletons.css';

/** In per cent of the height. */
const BARS = [60, 80, 45, 90, 70, 55];

/** The shape of a chart that is on its way: a ring, bars, or a plain block. */
export function HoldingsChartSkeleton({ variant = 'default' }: { variant?: 'pie' | 'bar' | 'default' }) {
  const heights = variant === 'bar' ? BARS : [100];
  return (
    <div className={`holdings-chart-skeleton is-${variant}`} aria-hidden="true">
      {heights.map((height) => (
        <span key={height} className="placeholder__piece" style={{ height: `${height}%` }} />
      ))}
    </div>
  );
}

const pieces = (count: number, className: string) =>
  Array.from({ length: count }, (_, position) => (
    <div key={position} className={className} aria-hidden="true">
      <span className="placeholder__piece" />
      <span className="placeholder__piece" />
    </div>
  ));

export const HoldingsMetricsSkeleton = () => pieces(4, 'holdings-metric-skeleton');

export const HoldingsRowSkeleton = () => pieces(3, 'holdings-row-skeleton');
