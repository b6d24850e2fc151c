/*
 * Draws the institutions' share as bars against the left axis and the closing price as a line
 * against the right one. build makes the whole chart option from the rows and the theme's colours,
 * and BuiltChart is given both. Bars, points, dates and tooltips are matched by their place in the
 * rows, which therefore have to come in order of time.
 */
import { translate } from '~/i18n/translate';
import { PLOT } from '~/ui/charts/chartStyle';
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
} from '../../charts/chartParts';
import type { InstitutionRow } from './shareholders';

type Rows = readonly InstitutionRow[];

const HEIGHT = 230;

function build(rows: Rows, colours: ThemeColours): ChartOption {
  const named = (word: string) => translate(`assetsStockDetailShareholder${word}`);
  // Gives one entry for each row, also where the ratio is missing. Leaving one out would move the
  // later bars under the wrong dates.
  const ratios = rows.map(({ ratio }) => orGap(ratio));
  const closes = rows.map(({ close }) => orGap(close));
  // Both axes are scaled in one call, and only the left one draws lines across the plot.
  const { left, right } = dualAxisScale(ratios, closes, 6);
  const inCurrency = (value: number) => stepText(right)(value) + named('Currency');
  const dates = threeDates(
    rows.map(({ date }) => date),
    colours,
  );
  // A series finds its axis by place: the bars take the first by default and the line names the
  // second with yAxisIndex 1, so the order of yAxis matters. With connectNulls the line runs on
  // across a quarter without a price. The points are filled with the surface colour and edged in
  // the line's, which makes them look like rings.
  return {
    animation: false,
    grid: { ...PLOT, top: 12, left: 8, right: 8, bottom: 52 },
    legend: legendBelow(colours),
    tooltip: dayTooltip(rows, ({ date, ratio, close }) => [
      `${named('Time')}:${date}`,
      `${named('InstitutionRatio')}:${figureText(ratio)}`,
      `${named('Close')}:${figureText(close)}`,
    ]),
    // Below the middle of its bar each date has room for all of it.
    xAxis: { ...dates, axisLabel: { ...dates.axisLabel, alignMinLabel: 'center', alignMaxLabel: 'center' } },
    yAxis: [
      valueAxis({ scale: left, hasLines: true, label: (value) => `${value.toFixed(1)}%` }, colours),
      valueAxis({ scale: right, label: inCurrency }, colours),
    ],
    series: [
      {
        type: 'bar',
        name: named('InstitutionRatio'),
        data: ratios,
        barMaxWidth: 18,
        itemStyle: { color: FIRST, borderRadius: [2, 2, 0, 0] },
      },
      {
        ...plainLine(named('Close'), SECOND, closes),
        yAxisIndex: 1,
        connectNulls: true,
        showSymbol: true,
        symbol: 'circle',
        symbolSize: 5,
        itemStyle: { color: colours.surface, borderColor: SECOND, borderWidth: 2 },
      },
    ],
  };
}

/** How much institutions held at the end of each quarter, beside the price. */
export const InstitutionHoldingChart = ({ rows }: { rows: Rows }) => (
  <BuiltChart data={rows} build={build} height={HEIGHT} />
);
