import { useMemo } from 'react';
import './ChipChart.css';
import { CHIP_AGES, type ChipBucket, type ChipChartResult } from './chipDistribution';

const [WIDTH, HEIGHT] = [360, 180];
/** What lies right of it holds the prices. */
const PLOT_WIDTH = 318;

const [PROFIT, LOSS] = ['#dc2626', '#16a34a'];
/** From the newest chips, which lie lowest, to the oldest. */
const AGE_COLOURS = ['#E9F25F', '#FDC139', '#FC8039', '#DB5222'];

/** At the peak, and a tenth above and below it. */
export const CHIP_GUIDES = [
  { label: 'BorderTop', share: 1.1, colour: '#4672F6' },
  { label: 'Peak', share: 1, colour: '#FA7A20' },
  { label: 'BorderBottom', share: 0.9, colour: '#78cbe4' },
] as const;

interface Bar {
  width: number;
  top: number;
  bottom: number;
}

/** Around bars that lie on one another, the highest price first. */
function outlineOf(bars: readonly Bar[]): string {
  const edge = bars.map(({ width, bottom }) => `H${width.toFixed(2)}V${bottom.toFixed(2)}`);
  return bars.length ? `M0 ${bars[0].top.toFixed(2)}${edge.join('')}H0Z` : '';
}

/** A bar for each bucket, the lowest price at the bottom. */
function barsOf(buckets: readonly ChipBucket[], amountOf: (bucket: ChipBucket) => number): Bar[] {
  const size = HEIGHT / buckets.length;
  const widest = buckets.reduce((most, { width }) => Math.max(most, width), 0);
  return buckets.map((bucket, place) => {
    const top = HEIGHT - (place + 1) * size;
    const width = widest ? Math.max(0, (amountOf(bucket) / widest) * PLOT_WIDTH) : 0;
    return { width, top, bottom: top + Math.max(0.5, size) };
  });
}

/** Chips in profit below the last close, and those at a loss from there on. */
function resultOutlines({ buckets, sepIndex }: ChipChartResult) {
  const bars = barsOf(buckets, ({ width }) => width);
  return [
    { colour: PROFIT, path: outlineOf(bars.slice(0, sepIndex).reverse()) },
    { colour: LOSS, path: outlineOf(bars.slice(sepIndex).reverse()) },
  ];
}

/** One over the other: each age reaches as far as its own chips and all older ones. */
function ageOutlines({ buckets }: ChipChartResult) {
  return CHIP_AGES.map((age, place) => {
    const reach = (bucket: ChipBucket) =>
      bucket[age] > 0 ? CHIP_AGES.slice(place).reduce((sum, older) => sum + bucket[older], 0) : 0;
    const isHeld = buckets.some((bucket) => bucket[age] > 0);
    return { colour: AGE_COLOURS[place], path: isHeld ? outlineOf(barsOf(buckets, reach).reverse()) : '' };
  });
}

interface ChipChartProps {
  result: ChipChartResult;
  mode: 'stat' | 'analyze';
  label: string;
  priceDigits?: number;
}

/** The price goes up, the amount of chips to the right. */
export function ChipChart({ result, mode, label, priceDigits = 2 }: ChipChartProps) {
  const { buckets, chipMaxIndex, chipMaxPrice, scaleFloat } = result;
  // Making one takes longer than laying all chips.
  const prices = useMemo(() => {
    const digits = { minimumFractionDigits: priceDigits, maximumFractionDigits: priceDigits };
    return new Intl.NumberFormat('en-US', digits);
  }, [priceDigits]);
  const outlines = mode === 'stat' ? resultOutlines(result) : ageOutlines(result);
  const guides = CHIP_GUIDES.map(({ share, colour }) => {
    const bucket = Math.trunc(chipMaxIndex + (share - 1) * chipMaxPrice * scaleFloat);
    return { colour, bucket, price: share * chipMaxPrice, y: HEIGHT - (bucket / buckets.length) * HEIGHT };
  }).filter(({ bucket }) => bucket >= 0 && bucket < buckets.length);
  return (
    <svg className="chip-chart" viewBox={`0 0 ${WIDTH} ${HEIGHT}`} role="img" aria-label={label}>
      <path className="chip-chart__grid" d={`M0 0H${PLOT_WIDTH}M0 ${HEIGHT}H${PLOT_WIDTH}`} />
      {outlines.map(({ colour, path }) => path && <path key={colour} d={path} fill={colour} />)}
      {guides.map(({ colour, price, y }) => (
        <g key={colour}>
          <path d={`M0 ${y.toFixed(2)}H${PLOT_WIDTH}`} stroke={colour} />
          <text x={PLOT_WIDTH + 4} y={y} dy="0.32em">
            {prices.format(price)}
          </text>
        </g>
      ))}
    </svg>
  );
}
