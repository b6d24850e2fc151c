import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import type { DistributionEntry } from '~/market/data/api/holdingAnalysis';
import type { ChartOption } from '~/ui/charts/ChartOption';
import { type ThemeColours, useThemeColours } from '~/ui/charts/useThemeColours';
import { TOOLTIP } from '~/ui/charts/chartStyle';
import { colourAt, percentOf, roundTo } from './chartStyle';
import { type AnalysisPart, HoldingsChart } from './HoldingsChart';

/** The ring's centre lies at 42 % of it. */
const HEIGHT = 220;

const centreText = (text: string, top: number, textStyle: object) => ({
  text,
  top,
  left: 'center',
  padding: 0,
  textStyle,
});

export function buildAllocationOption(
  entries: readonly DistributionEntry[],
  centreLabel: string,
  colours: ThemeColours,
): ChartOption {
  const rows = entries
    .map(([name, share]) => ({ name, share, percent: percentOf(share) }))
    .sort((a, b) => b.percent - a.percent);
  const total = rows.reduce((sum, { percent }) => sum + percent, 0);
  return {
    title: [
      centreText(`${total.toFixed(1)}%`, 74.4, { color: colours.text, fontSize: 18, fontWeight: 'bold' }),
      centreText(centreLabel, 98.4, { color: colours.text3, fontSize: 11, fontWeight: 'normal' }),
    ],
    tooltip: {
      ...TOOLTIP,
      trigger: 'item',
      formatter: ({ name, value, percent }: { name: string; value: number; percent: number }) =>
        `${name}\n仓位 ${value.toFixed(1)}%\n占比 ${percent.toFixed(1)}%`,
    },
    legend: {
      type: 'scroll',
      bottom: 0,
      left: 'center',
      width: '92%',
      icon: 'circle',
      itemWidth: 10,
      itemHeight: 10,
      textStyle: { color: colours.text2, fontSize: 11 },
      pageTextStyle: { color: colours.text2 },
      pageIconColor: colours.text2,
      pageIconInactiveColor: colours.line,
      formatter: (name: string) => `${name}  ${rows.find((row) => row.name === name)?.share ?? ''}`,
    },
    series: [
      {
        type: 'pie',
        radius: ['45%', '68%'],
        center: ['50%', '42%'],
        label: { show: false },
        labelLine: { show: false },
        itemStyle: { borderColor: colours.surface, borderWidth: 1 },
        data: rows.map(({ name, percent }, position) => ({
          name,
          value: roundTo(percent, 2),
          itemStyle: { color: colourAt(position) },
        })),
      },
    ],
  };
}

export function AllocationRingChart({ allocations }: { allocations: AnalysisPart<DistributionEntry[]> }) {
  const { t } = useTranslation();
  const colours = useThemeColours();
  const label = t('assetsHoldingsAllocationCenterLabel');
  const { data } = allocations;
  const option = useMemo(
    () => (data?.length ? buildAllocationOption(data, label, colours) : undefined),
    [data, label, colours],
  );
  return <HoldingsChart of={allocations} option={option} height={HEIGHT} variant="pie" />;
}
