export interface SparklineBox {
  width: number;
  height: number;
  /** Free above the highest and below the lowest price. */
  margin?: number;
  /** Above, where it differs. */
  marginTop?: number;
  /** Of the coordinates. */
  decimals?: number;
  /** How much equal prices are taken to span. */
  spanOfEqual?: (price: number) => number;
}

interface SparklinePoint {
  /** How far along the box, from 0 to 1: each chart tells time in its own way. */
  part: number;
  price: number;
}

/** Where the prices lie in the box of a small line, as pairs "x,y". The lowest and the highest touch its margins. */
export function plotSparkline(
  points: readonly SparklinePoint[],
  { width, height, margin = 0, marginTop = margin, decimals = 1, spanOfEqual = () => 1 }: SparklineBox,
): string[] {
  const prices = points.map(({ price }) => price);
  const high = Math.max(...prices);
  const low = Math.min(...prices);
  const span = high - low || spanOfEqual(high);
  return points.map(({ part, price }) => {
    const x = width * part;
    const y = height - margin - ((price - low) / span) * (height - margin - marginTop);
    return `${x.toFixed(decimals)},${y.toFixed(decimals)}`;
  });
}
