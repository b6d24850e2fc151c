/*
 * Draws a multiple as a solid line, with dashed level lines for its mean and one deviation to
 * either side. The days may be padded beyond the values, so the level lines run on where the
 * multiple has ended. Ticks are computed from the values and the levels together, and the
 * outermost ticks set the range.
 */
import { ChartLegend } from '../../charts/ChartLegend';
import { DayLinesChart } from '../../charts/DayLinesChart';
import { fillFourWeeks, formatValuationValue, type ValuationSeries, valuationTicks } from './valuation';

interface ValuationTrendChartProps {
  data: ValuationSeries;
  targetLabel: string;
}

const COLORS = { value: '#3b82f6', above: '#fb923c', mean: '#22d3ee', below: '#fbbf24' };

/** A multiple against its mean, and the band in which it usually is. */
export function ValuationTrendChart({ data, targetLabel }: ValuationTrendChartProps) {
  const { values, avg, std } = data;
  const days = fillFourWeeks(data.dates);
  // Both figures are needed, or no level is drawn. A mean of 20 and a deviation of 4 give lines at
  // 24, 20 and 16.
  const bands =
    avg === undefined || std === undefined
      ? []
      : [
          { label: '+1STDV', value: avg + std, color: COLORS.above },
          { label: 'AVG', value: avg, color: COLORS.mean },
          { label: '-1STDV', value: avg - std, color: COLORS.below },
        ];
  const ticks = valuationTicks([...values, ...bands.map(({ value }) => value)]);
  // Padded days have no value, so read gives nothing for them, not even the levels.
  return (
    <>
      <DayLinesChart
        label={`${targetLabel} 估值趋势图`}
        days={days}
        range={[ticks[0].value, ticks[ticks.length - 1].value]}
        ticks={ticks}
        lines={[
          ...bands.map(({ value, color }) => ({ color, values: days.map(() => value), isDashed: true })),
          { color: COLORS.value, values },
        ]}
        format={formatValuationValue}
        read={(day) =>
          day < values.length
            ? [{ label: targetLabel, value: values[day], color: COLORS.value }, ...bands]
            : []
        }
      />
      <ChartLegend items={[{ label: targetLabel, color: COLORS.value }, ...bands]} />
    </>
  );
}
