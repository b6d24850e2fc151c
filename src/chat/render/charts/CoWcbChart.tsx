import { useMemo } from 'react';
import { type ChartOption, partOf, safeChartOption } from '~/ui/charts/ChartOption';
import { registerTheme } from '~/ui/charts/chartLibrary';
import { OptionChart } from '~/ui/charts/OptionChart';
import { chartTheme, chartThemeKeys } from './chartThemes';

const STANDARD = 'zolt.standard';

const themes = chartThemeKeys.map((key) => {
  const name = key.replace(/^\.\/|\.theme\.json$/g, '');
  registerTheme(name, chartTheme(key));
  return name;
});

interface CoWcbChartProps {
  title?: string;
  /** One of the catalogue's. */
  theme?: string;
  option?: ChartOption;
}

/** Room for title, axes and legend on a phone, where the agent leaves it open. */
function arranged({ title, option }: CoWcbChartProps): ChartOption {
  const safe = safeChartOption(option ?? {});
  return {
    ...safe,
    title: { text: title, top: 8, left: 'center', textStyle: { fontSize: 14 }, ...partOf(safe.title) },
    grid: { top: 60, left: 16, right: 16, bottom: 48, containLabel: true, ...partOf(safe.grid) },
    legend: { type: 'scroll', bottom: 8, ...partOf(safe.legend) },
  };
}

/** A finance chart in the colours that the agent asks for. */
export function CoWcbChart({ title, theme = STANDARD, option }: CoWcbChartProps) {
  const shown = useMemo(() => arranged({ title, option }), [title, option]);
  return <OptionChart option={shown} theme={themes.includes(theme) ? theme : STANDARD} isOnPaper />;
}
