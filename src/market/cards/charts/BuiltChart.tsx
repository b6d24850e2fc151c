import { useMemo } from 'react';
import type { ChartOption } from '~/ui/charts/ChartOption';
import { type ThemeColours, useThemeColours } from '~/ui/charts/useThemeColours';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import './BuiltChart.css';

const OptionChart = lazyComponent(() => import('~/ui/charts/OptionChart').then((m) => m.OptionChart));

interface BuiltChartProps<Data> {
  data: Data;
  /** A function of the module, not made anew at each drawing. */
  build: (data: Data, colours: ThemeColours) => ChartOption;
  height: number;
  /** New data only changes values, and what a finger reads stays on the screen. Else it may bring other lines. */
  isLive?: boolean;
}

/** A canvas chart in the reader's colours, described anew only when its data changes. */
export function BuiltChart<Data>({ data, build, height, isLive = false }: BuiltChartProps<Data>) {
  const colours = useThemeColours();
  const option = useMemo(() => build(data, colours), [data, build, colours]);
  return (
    <div className="built-chart" style={{ minHeight: height }}>
      <LazyPart ifFails="line">
        <OptionChart option={option} height={height} notMerge={!isLive} />
      </LazyPart>
    </div>
  );
}
