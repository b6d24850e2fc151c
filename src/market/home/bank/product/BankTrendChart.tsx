/*
 * Draws a product's earnings and those of its type as two lines over a shared grid. bankTrendModel
 * does all the arithmetic and returns finished strings, which the component places in a fixed SVG
 * box; a null model brings up the empty message instead.
 */
import { useId } from 'react';
import './BankCharts.css';
import './BankDetailCard.css';
import type { BankNetPoint } from './loadBankNetTrend';

/**
 * The plot sits inside the 324 by 128 view box; the 44 units on the left leave room for the grid
 * labels.
 */
const LEFT = 44;
const WIDTH = 272;
const TOP = 10;
const HEIGHT = 106;
const BOTTOM = TOP + HEIGHT;
const STEPS = [0, 1, 2, 3, 4];

const pairOf = (x: number, y: number) => `${x.toFixed(1)},${y.toFixed(1)}`;

/** Lines and grid in the chart's box; null when there is no line to draw. */
export function bankTrendModel(all: readonly BankNetPoint[]) {
  // Days without either value take up no width, since x goes by place in this list and not by
  // date.
  const points = all.filter(({ product, benchmark }) => product !== null || benchmark !== null);
  if (points.length < 2) return null;
  // A null counts as 0 here, which can't widen the range because the next line includes 0 anyway.
  const values = points.flatMap(({ product, benchmark }) => [product ?? 0, benchmark ?? 0]);
  const [low, high] = [Math.min(0, ...values), Math.max(0, ...values)];
  // The least padding keeps the span above zero when all values are 0; dividing by it would
  // otherwise give NaN.
  const pad = Math.max((high - low) * 0.08, 0.05);
  const span = high - low + 2 * pad;
  const lineOf = (series: 'product' | 'benchmark') =>
    points.flatMap(({ [series]: value }, index) => {
      // At least two points are left by now, so the divisor is never 0.
      const x = LEFT + (index / (points.length - 1)) * WIDTH;
      // A null is skipped, so the line runs straight across the gap. With values from 0 to 10 the
      // padding is 0.8 and the span 11.6, which puts 5 at 116 - 5.8 / 11.6 * 106 = 63.
      return value === null ? [] : pairOf(x, BOTTOM - ((value - low + pad) / span) * HEIGHT);
    });
  const product = lineOf('product');
  const xOf = (pair: string) => pair.split(',')[0];
  return {
    product: product.join(' '),
    benchmark: lineOf('benchmark').join(' '),
    area:
      product.length > 1
        ? `${xOf(product[0])},${BOTTOM} ${product.join(' ')} ${xOf(product[product.length - 1])},${BOTTOM}`
        : '',
    grid: STEPS.map((step) => ({
      y: TOP + (HEIGHT * step) / 4,
      label: `${(high + pad - (span * step) / 4).toFixed(2)}%`,
    })),
    dates: [0, Math.floor(points.length / 2), points.length - 1].map((index) => points[index].date),
    productName: points.find(({ productName }) => productName)?.productName ?? '本产品',
    benchmarkName: points.find(({ benchmarkName }) => benchmarkName)?.benchmarkName ?? '同类理财指数',
  };
}

/** What a product has earned, beside others of its type. */
export function BankTrendChart({ points }: { points: readonly BankNetPoint[] }) {
  // Gives each chart its own gradient id, so that two on a page don't share one.
  const shade = useId();
  const model = bankTrendModel(points);
  if (!model) return <p className="bank-detail-card__empty">暂无业绩走势数据</p>;
  return (
    <div className="bank-chart">
      <svg viewBox="0 0 324 128" role="img" aria-label="产品与同类理财指数业绩走势">
        <linearGradient id={shade} className="bank-chart__shade" x2="0" y2="1">
          <stop offset="0" stopOpacity="0.28" />
          <stop offset="1" stopOpacity="0" />
        </linearGradient>
        {model.grid.map(({ y, label }) => (
          <g key={y}>
            <line x1={LEFT} x2={LEFT + WIDTH} y1={y} y2={y} />
            <text x="39" y={y} dy="3" textAnchor="end">
              {label}
            </text>
          </g>
        ))}
        {model.area && <polygon points={model.area} fill={`url(#${shade})`} />}
        <polyline className="bank-chart__benchmark" points={model.benchmark} />
        <polyline className="bank-chart__product" points={model.product} />
      </svg>
      <p className="bank-chart__dates">
        {model.dates.map((date, place) => (
          <span key={place}>{date}</span>
        ))}
      </p>
      <ul className="bank-chart__legend">
        <li>
          <i className="is-product" />
          {model.productName}
        </li>
        <li>
          <i className="is-benchmark" />
          {model.benchmarkName}
        </li>
      </ul>
    </div>
  );
}
