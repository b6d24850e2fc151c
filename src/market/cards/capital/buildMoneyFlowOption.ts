/*
 * Builds the chart option for daily flows and closing prices. One unit is chosen for all flows
 * from the largest of them, and bars, axis labels and tooltip share it. Flows use the left axis
 * and closes the right one, with both scales worked out together by dualAxisScale.
 */
import { translate } from '~/i18n/translate';
import { dualAxisScale } from '~/market/cards/charts/axisScale';
import {
  dayTooltip,
  figureText,
  flowBar,
  orGap,
  plainLine,
  valueAxis,
} from '~/market/cards/charts/chartParts';
import type { ChartOption } from '~/ui/charts/ChartOption';
import { PLOT } from '~/ui/charts/chartStyle';
import type { ThemeColours } from '~/ui/charts/useThemeColours';
import type { MoneyFlowRow } from './moneyFlow';

/** Below the chart: the first day, the last one and three between them. */
const namedDays = (count: number) =>
  [0, 1, 2, 3, 4].map((quarter) => Math.round((quarter * (count - 1)) / 4));

/** A bar for what came in or went out each day, and the closing price as a line. */
export function buildMoneyFlowOption(rows: readonly MoneyFlowRow[], colours: ThemeColours): ChartOption {
  // The floor of 1 also covers an empty list, for which the maximum would be -Infinity.
  const most = Math.max(1, ...rows.map(({ netFlow }) => Math.abs(netFlow)));
  // A largest flow of 50,000,000 is drawn as 5000 in 万, and one of 250,000,000 as 2.5 in 亿.
  // Exactly 1e8 already takes the larger unit.
  const [divisor, digits, unit] = most < 1e8 ? [1e4, 0, '万'] : [1e8, 2, '亿'];
  const amount = (value: number) => figureText(value, unit, digits);
  const yuan = (price: number | undefined) => figureText(price, '元');
  const flows = rows.map(({ netFlow }) => netFlow / divisor);
  const closes = rows.map(({ close }) => orGap(close));
  // Of 20 days, those at 0, 5, 10, 14 and 19 are named. Very short lists repeat an index, which
  // does no harm as it is only looked up.
  const named = namedDays(rows.length);
  const words = 'assetsStockDetailMoneyFlow';
  const [inflowWord, closeWord] = [translate(`${words}LegendInflow`), translate(`${words}LegendClose`)];
  // Without zero on it, the smallest bar would vanish.
  const { left, right } = dualAxisScale([0, ...flows], closes, 3);

  // The line bridges days without a close, and the price axis is hidden when no day has one. Flow
  // axis labels get values that are already divided, while the tooltip starts from the raw row and
  // divides there.
  return {
    animation: false,
    grid: { ...PLOT, top: 16, left: 8, right: 8, bottom: 8 },
    tooltip: dayTooltip(rows, ({ date, netFlow, close }) => [
      `${translate(`${words}TooltipDate`)}: ${date}`,
      `${inflowWord}: ${netFlow >= 0 ? '+' : ''}${amount(netFlow / divisor)}`,
      `${closeWord}: ${yuan(close)}`,
    ]),
    xAxis: {
      type: 'category',
      data: rows.map(({ date }) => date),
      axisTick: { show: false },
      axisLine: { lineStyle: { color: colours.line } },
      axisLabel: { color: colours.text3, fontSize: 11, interval: (index: number) => named.includes(index) },
    },
    yAxis: [
      valueAxis(
        { scale: left, label: (value) => (value === 0 ? '0' : amount(value)), hasLines: true },
        colours,
      ),
      { ...valueAxis({ scale: right, label: yuan }, colours), show: closes.some((close) => close !== null) },
    ],
    series: [
      { type: 'bar', name: inflowWord, barMinWidth: 4, barMaxWidth: 20, data: flows.map(flowBar) },
      {
        ...plainLine(closeWord, colours.text2, closes),
        yAxisIndex: 1,
        connectNulls: true,
        lineStyle: { color: colours.text2, width: 1 },
      },
    ],
  };
}
