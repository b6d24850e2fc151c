/*
 * Draws two lines over the same days: the part of all shares that is held, in per cent on the left
 * axis, and the closing price on the right one. The component only hands its rows to BuiltChart,
 * together with a build function that turns rows and theme colours into one chart option. Both
 * axis scales come from a single call, so they are worked out as a pair.
 */
import { translate } from '~/i18n/translate';
import type { ChartOption } from '~/ui/charts/ChartOption';
import type { ThemeColours } from '~/ui/charts/useThemeColours';
import { dualAxisScale } from '../../charts/axisScale';
import { BuiltChart } from '../../charts/BuiltChart';
import {
  dayTooltip,
  figureText,
  FIRST,
  legendBelow,
  orGap,
  plainLine,
  SECOND,
  stepText,
  threeDates,
  valueAxis,
  withoutYear,
} from '../../charts/chartParts';
import type { ConnectHoldingRow } from './connectHoldings';

type Rows = readonly ConnectHoldingRow[];

const HEIGHT = 280;

function build(rows: Rows, colours: ThemeColours): ChartOption {
  const named = (word: string) => translate(`assetsStockDetailShSzHkStockHolding${word}`);
  const ratios = rows.map(({ computeRatio }) => orGap(computeRatio));
  const closes = rows.map(({ close }) => orGap(close));
  // Serves the scales alone: [null, 0, 2.5] leaves [2.5]. The two lines get the unfiltered arrays,
  // because dropping an entry there would shift the later figures to the wrong day.
  const above = (values: typeof ratios) => values.filter((value) => value !== null && value > 0);
  const { left, right } = dualAxisScale(above(ratios), above(closes), 5);
  return {
    animation: false,
    grid: { top: 18, left: 54, right: 54, bottom: 46 },
    legend: legendBelow(colours),
    tooltip: dayTooltip(rows, ({ date, computeRatio, close }) => [
      `${named('TooltipTime')}:${date}`,
      `${named('Ratio')}:${figureText(computeRatio, '%')}`,
      `${named('Close')}:${figureText(close)}`,
    ]),
    xAxis: threeDates(
      rows.map(({ date }) => date),
      colours,
      withoutYear,
    ),
    yAxis: [
      valueAxis({ scale: left, hasLines: true, label: (value) => `${value.toFixed(2)}%` }, colours),
      valueAxis({ scale: right, label: (value) => `${stepText(right)(value)}元` }, colours),
    ],
    series: [
      plainLine(named('Ratio'), FIRST, ratios),
      { ...plainLine(named('Close'), SECOND, closes), yAxisIndex: 1 },
    ],
  };
}

/** What part of all shares is held, beside the price. */
export const ConnectHoldingsChart = ({ rows }: { rows: Rows }) => (
  <BuiltChart data={rows} build={build} height={HEIGHT} />
);
