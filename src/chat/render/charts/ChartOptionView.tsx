import { useMemo } from 'react';
import { buildChartOption } from './option/buildChartOption';
import { OptionChart, type OptionChartProps } from './option/OptionChart';

/** A chart that stands in an answer's text. */
export function ChartOptionView({ option, ...chart }: OptionChartProps) {
  const built = useMemo(() => buildChartOption(option), [option]);
  return <OptionChart {...chart} option={built} />;
}
