/*
 * Draws the amounts by order size as coloured slices with percentages, and writes the net inflow
 * in the middle. The slices are listed in a fixed order and given to layPie, which returns the
 * paths, lines and text places drawn here. Without slices an empty circle takes their place.
 */
import { useTranslation } from 'react-i18next';
import { RingCentre } from '~/market/cards/charts/RingCentre';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { type CapitalFlow, ORDER_SIZES, sumFlow } from './capitalFlow';
import './CapitalPie.css';
import { layPie } from './layPie';

/** From the largest orders to the smallest. */
const IN_COLOURS = ['#7f1d1d', '#dc2626', '#f87171', '#fca5a5'];
/**
 * Matched by place with ORDER_SIZES. Colours also serve as React keys, so none may occur twice in
 * the two lists.
 */
const OUT_COLOURS = ['#14532d', '#16a34a', '#4ade80', '#86efac'];

/** In ten thousands, grouped. */
export function formatWan(amount: number | undefined): string {
  // A small outflow such as -3,000 rounds to negative zero, which would read "-0"; the fallback
  // makes it a plain 0. An amount of 12,345,678 reads 1,235.
  return amount === undefined ? NO_VALUE : (Math.round(amount / 1e4) || 0).toLocaleString('en-US');
}

/** What came in on the left, what went out on the right, and what is left of it in the middle. */
export function CapitalPie({ data }: { data: CapitalFlow }) {
  const { t } = useTranslation();
  const { inflow, outflow, net } = sumFlow(data);
  // Outflows run from large to small and inflows back from small to large, so the smallest slices
  // are neighbours in the list and the largest stand at its ends.
  const slices = layPie([
    ...ORDER_SIZES.map((size, place) => ({ value: data[size].out ?? 0, colour: OUT_COLOURS[place] })),
    ...ORDER_SIZES.map((size, place) => ({ value: data[size].in ?? 0, colour: IN_COLOURS[place] })).reverse(),
  ]);
  // With no flow at all the middle shows NO_VALUE, which keeps it apart from a net of 0 after real
  // trades.
  return (
    <figure className="capital-pie">
      <figcaption>{t('assetsStockDetailCapitalUnitWan')}</figcaption>
      <svg viewBox="0 0 340 240" role="img" aria-label={t('assetsStockDetailCapitalTitle')}>
        {slices.length === 0 && <circle className="capital-pie__empty" cx="170" cy="120" r="80" />}
        {slices.map(({ colour, path, line, text }) => (
          <g key={colour}>
            <path d={path} fill={colour} />
            <polyline points={line} stroke={colour} />
            <text className="orvex-assets-stock-detail__capital-pie-percent" dy="0.35em" {...text.place}>
              {text.percent}
            </text>
          </g>
        ))}
      </svg>
      <RingCentre
        title={t('assetsStockDetailCapitalNetIn')}
        value={inflow + outflow > 0 ? formatWan(net) : NO_VALUE}
      />
    </figure>
  );
}
