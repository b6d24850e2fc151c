import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { HoldingRecord } from '~/market/data/api/holdingRecords';
import type { ChartOption } from '~/ui/charts/ChartOption';
import { TOOLTIP } from '~/ui/charts/chartStyle';
import { colourAt, percentOf } from './chartStyle';
import { type AnalysisPart, HoldingsChart } from './HoldingsChart';

const MOST = 10;

interface Item {
  name: string;
  value: number;
}

/** Undefined when nothing has a weight. */
export function buildTopPositionsOption(
  holdings: readonly Pick<HoldingRecord, 'name' | 'weight'>[],
  weightWord: string,
): ChartOption | undefined {
  const items = holdings
    .map(({ name, weight }) => ({ name, value: percentOf(weight) }))
    .filter(({ value }) => value > 0)
    .sort((a, b) => b.value - a.value)
    .slice(0, MOST);
  if (!items.length) return undefined;
  return {
    tooltip: {
      ...TOOLTIP,
      formatter: ({ name, value }: Item) => `${name}\n${weightWord} ${value.toFixed(2)}%`,
    },
    series: [
      {
        type: 'treemap',
        top: 4,
        right: 0,
        bottom: 4,
        left: 0,
        roam: false,
        nodeClick: false,
        breadcrumb: { show: false },
        itemStyle: { borderWidth: 0, gapWidth: 1 },
        label: {
          formatter: ({ name, value }: Item) => `${name}\n${value.toFixed(1)}%`,
          color: 'rgba(255, 255, 255, 0.9)',
          fontSize: 12,
          fontWeight: 600,
          lineHeight: 16,
          padding: 2,
          overflow: 'break',
        },
        data: items.map((item, position) => ({ ...item, itemStyle: { color: colourAt(position) } })),
      },
    ],
  };
}

export function TopPositionsTreemap({ holdings }: { holdings: AnalysisPart<HoldingRecord[]> }) {
  const { t } = useTranslation();
  const word = t('assetsHoldingsWeight');
  const { data } = holdings;
  const option = useMemo(() => data && buildTopPositionsOption(data, word), [data, word]);
  return <HoldingsChart of={holdings} option={option} height={200} />;
}
