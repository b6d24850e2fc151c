import { useMemo } from 'react';
import { OptionChart, type OptionChartProps } from '~/ui/charts/OptionChart';
import { buildChartOption } from './buildChartOption';

/** A chart that stands in an answer's text. */
export function ChartOptionView({ option, ...chart }: OptionChartProps) {
  const built = useMemo(() => buildChartOption(option), [option]);
  return <OptionChart {...chart} option={built} isOnPaper />;
}
