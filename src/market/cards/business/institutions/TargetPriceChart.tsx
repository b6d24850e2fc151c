/*
 * Plots the highest, lowest and consensus target prices with the closing price, and fills a band
 * between highest and lowest. One table of series drives the value range, the lines, the reading
 * for a day and the legend, so a series without a single figure vanishes from the last three
 * together.
 */
import { useTranslation } from 'react-i18next';
import { ChartLegend } from '../../charts/ChartLegend';
import { DayLinesChart } from '../../charts/DayLinesChart';
import type { TargetPricePoint } from './institutionView';
import './InstitutionViewSection.css';

const SERIES = [
  { key: 'max', color: '#3b82f6', label: 'Max', name: '预测最高' },
  { key: 'min', color: '#22d3ee', label: 'Min', name: '预测最低' },
  { key: 'consensus', color: 'var(--orvex-text-2)', label: 'Consensus', name: '一致目标价' },
  { key: 'close', color: '#fbbf24', label: 'Close', name: '收盘价' },
] as const;

/**
 * Above 1000 ticks are whole numbers, otherwise they go to the nearest half: 12.3 gives 12.5 and
 * 12.2 gives 12.0.
 */
const tickText = (value: number) =>
  Math.abs(value) > 1000 ? String(Math.round(value)) : (Math.round(value * 2) / 2).toFixed(1);

/** How the prices that institutions expect have moved, beside the real one. */
export function TargetPriceChart({ points }: { points: readonly TargetPricePoint[] }) {
  const { t } = useTranslation();
  // Must come before the range is worked out, as the minimum of no values is Infinity.
  if (!points.length)
    return <p className="institution-view__note">{t('assetsStockDetailInstitutionTargetEmpty')}</p>;

  // A missing close turns into an empty list and disappears here; left as undefined it would make
  // both ends NaN.
  const values = points.flatMap((point) => SERIES.flatMap(({ key }) => point[key] ?? []));
  const [lowest, highest] = [Math.min(...values), Math.max(...values)];
  // Prices from 10 to 20 get a margin of 1 and a range from 9 to 21. The floor of 0.01 keeps the
  // range from shrinking to nothing when all prices are equal.
  const margin = Math.max((highest - lowest) * 0.1, 0.01);
  const [low, high] = [lowest - margin, highest + margin];
  const shown = SERIES.filter(({ key }) => points.some((point) => point[key] !== undefined));
  return (
    <>
      <DayLinesChart
        label="目标价变动图"
        days={points.map(({ date }) => date)}
        range={[low, high]}
        ticks={[high, (high + low) / 2, low].map((value) => ({ value, text: tickText(value) }))}
        band={[points.map(({ max }) => max), points.map(({ min }) => min)]}
        lines={shown.map(({ key, color }) => ({ color, values: points.map((point) => point[key] ?? null) }))}
        read={(day) =>
          shown.flatMap(({ key, color, name }) => {
            const value = points[day][key];
            return value === undefined ? [] : { label: name, value, color };
          })
        }
      />
      <ChartLegend
        items={shown.map(({ label, color }) => ({
          label: t(`assetsStockDetailInstitutionTarget${label}`),
          color,
        }))}
      />
    </>
  );
}
