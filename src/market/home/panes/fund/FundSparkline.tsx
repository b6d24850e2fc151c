/*
 * Draws a fund's values as a small line with a filled area below, spread evenly over the width.
 */
import { plotSparkline } from '~/market/data/trend/plotSparkline';
import './FundSparkline.css';

const [WIDTH, HEIGHT] = [100, 26];

/** How a fund has done; it rises when it ends no lower than it began. */
export function FundSparkline({ values }: { values: readonly number[] }) {
  // One value compares with itself and counts as rising; an empty list compares undefined with
  // undefined, which is false.
  const isRising = values[values.length - 1] >= values[0];
  // A single value goes to the middle, as 0 / 0 would give NaN.
  const places = values.map((price, index) => ({
    part: values.length === 1 ? 0.5 : index / (values.length - 1),
    price,
  }));
  const line = plotSparkline(places, { width: WIDTH, height: HEIGHT }).join(' ');
  const end = values.length === 1 ? WIDTH / 2 : WIDTH;
  return (
    <svg
      className={`fund-sparkline ${isRising ? 'is-rising' : ''}`}
      viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
      preserveAspectRatio="none"
      aria-hidden
    >
      {line && (
        <>
          <polygon points={`${line} ${end},${HEIGHT} 0,${HEIGHT}`} />
          <polyline points={line} />
        </>
      )}
    </svg>
  );
}
