/*
 * Draws two plots one above the other with the same dates: price and short ratio above, short
 * volume below. build works out the tops of the axes first, as both the scales and the labels need
 * them. The three series find their plot and scale by the place of their axes, so the axes can't
 * be reordered without changing those numbers. The volumes are drawn in ten thousands of shares,
 * and the tooltip divides the row's volume in the same way.
 */
import { translate } from '~/i18n/translate';
import type { ChartOption } from '~/ui/charts/ChartOption';
import type { ThemeColours } from '~/ui/charts/useThemeColours';
import { BuiltChart } from '../../charts/BuiltChart';
import {
  dayTooltip,
  figureText,
  legendBelow,
  plainLine,
  SECOND,
  stepText,
  threeDates,
  valueAxis,
} from '../../charts/chartParts';
import { shortCloseAxisScale, type ShortSellingRow } from './shortSelling';

type Rows = readonly ShortSellingRow[];

/**
 * Goes with the two plots: the upper ends at 18 + 190 = 208, the lower runs from 228 to 304, and
 * the 32 left over are for the legend. Change them together.
 */
const HEIGHT = 336;
const SIDES = { left: 48, right: 48 };
const SHADE = 'rgba(70, 114, 246, 0.55)';

function build(rows: Rows, colours: ThemeColours): ChartOption {
  const named = (word: string) => translate(`assetsStockDetailShortSelling${word}`);
  const closes = rows.map(({ close }) => close);
  const closeScale = shortCloseAxisScale(closes);
  const volumes = rows.map(({ shortVolume }) => shortVolume / 10_000);
  // Without rows Math.max gives -Infinity, which fails the tests for more than zero below, so both
  // tops become 1.
  const [mostRatio, mostVolume] = [
    Math.max(...rows.map(({ shortRatio }) => shortRatio)),
    Math.max(...volumes),
  ];
  // Leaves a tenth of room above the highest ratio: 20 gives a top of 22 and steps of 5.5. When
  // all ratios are zero, a top of 1 keeps the axis from having no height.
  const ratioTop = mostRatio > 0 ? Number((mostRatio * 1.1).toFixed(2)) : 1;
  // Not rounded, since the label of this axis is only written where a tick equals the top exactly.
  // The top of 1 that stands in for no volume gets no label.
  const volumeTop = mostVolume > 0 ? mostVolume : 1;
  const dates = threeDates(
    rows.map(({ date }) => date),
    colours,
  );
  // The linked pointer marks the same day in both plots. The lower plot hides its date labels, as
  // the upper one has them already.
  return {
    animation: false,
    grid: [
      { ...SIDES, top: 18, height: 190 },
      { ...SIDES, top: 228, height: 76 },
    ],
    axisPointer: { link: [{ xAxisIndex: 'all' }] },
    legend: legendBelow(colours),
    tooltip: dayTooltip(rows, ({ date, close, shortRatio, shortVolume }) => [
      `${named('TooltipTime')}:${date}`,
      `${named('Close')}:${figureText(close)}`,
      `${named('Ratio')}:${figureText(shortRatio, '%')}`,
      `${named('Volume')}:${figureText(shortVolume / 10_000, '万股')}`,
    ]),
    xAxis: [dates, { ...dates, gridIndex: 1, axisLabel: { show: false } }],
    yAxis: [
      valueAxis(
        { scale: closeScale, hasLines: true, label: (value) => `${stepText(closeScale)(value)}元` },
        colours,
      ),
      valueAxis(
        {
          scale: { min: 0, max: ratioTop, interval: Number((ratioTop / 4).toFixed(2)) },
          label: (value) => `${value.toFixed(0)}%`,
        },
        colours,
      ),
      {
        ...valueAxis(
          {
            scale: { min: 0, max: volumeTop, interval: volumeTop / 2 },
            hasLines: true,
            // Only the largest one tells how much a bar is.
            label: (value) => (value === volumeTop && mostVolume > 0 ? value.toFixed(2) : ''),
          },
          colours,
        ),
        gridIndex: 1,
      },
    ],
    series: [
      {
        ...plainLine(named('Close'), SHADE, closes),
        lineStyle: { color: SHADE, width: 1 },
        areaStyle: { color: SHADE, origin: 'start' },
      },
      {
        ...plainLine(
          named('Ratio'),
          SECOND,
          rows.map(({ shortRatio }) => shortRatio),
        ),
        yAxisIndex: 1,
      },
      {
        type: 'bar',
        name: named('Volume'),
        data: volumes,
        barMaxWidth: 4,
        color: '#2bc1de',
        xAxisIndex: 1,
        yAxisIndex: 2,
      },
    ],
  };
}

/** Price and part sold short above, and the shares below. */
export const ShortSellingChart = ({ rows }: { rows: Rows }) => (
  <BuiltChart data={rows} build={build} height={HEIGHT} />
);
