/*
 * Draws items as a ring on a canvas chart that loads lazily, with a title and a value laid over
 * its middle. Items keep their order in the chart's data, so the index of a touched piece leads
 * back to the caller's item and to its colour.
 */
import { TOOLTIP } from '~/ui/charts/chartStyle';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { RingCentre } from './RingCentre';
import './RingChart.css';

const OptionChart = lazyComponent(() => import('~/ui/charts/OptionChart').then((m) => m.OptionChart));

/**
 * Used by place and then again from the start: an eighth item has the first colour.
 */
export const RING_COLORS = ['#3F70EF', '#FF7A1A', '#32C2D8', '#F2C500', '#9B6BE8', '#41AD78', '#EF5B7D'];

interface RingChartProps {
  label: string;
  items: readonly { name: string; value: number }[];
  /** Two lines within the ring. */
  centre: { title: string; value: string };
  /** Told of the piece under a finger. */
  describe: (index: number) => string;
  colors?: readonly string[];
}

/** The parts of a whole, which stands in the middle. */
export function RingChart({ label, items, centre, describe, colors = RING_COLORS }: RingChartProps) {
  const option = {
    animation: false,
    tooltip: {
      ...TOOLTIP,
      trigger: 'item',
      // `dataIndex` is the place in `items`, since the data below is mapped one to one.
      formatter: ({ dataIndex }: { dataIndex: number }) => describe(dataIndex),
    },
    series: [
      {
        type: 'pie',
        radius: ['63%', '82%'],
        center: ['50%', '50%'],
        minAngle: 1,
        label: { show: false },
        labelLine: { show: false },
        data: items.map(({ name, value }, index) => ({
          name,
          value,
          itemStyle: { color: colors[index % colors.length] },
        })),
      },
    ],
  };
  // The centre stands outside the lazy part, so it can be read before the canvas has loaded.
  return (
    <div className="ring-chart" role="img" aria-label={label}>
      <LazyPart ifFails="line">
        <OptionChart option={option} height={180} notMerge />
      </LazyPart>
      <RingCentre {...centre} />
    </div>
  );
}
