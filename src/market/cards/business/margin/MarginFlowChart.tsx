/*
 * Draws two plots over the same days: closing price and balance as lines above, the daily net
 * change as bars below. The active tab decides whether the financing or the securities figures of
 * each row are used. The build function first scales the figures to readable units, then finds out
 * which of the three have any value, and fits axes, legend, tooltip and heights to that. Series
 * and axes are all kept even when empty, so the indexes that tie them together stay fixed.
 */
import { useMemo } from 'react';
import { translate } from '~/i18n/translate';
import { getAppLanguage } from '~/i18n/appLanguage';
import type { ChartOption } from '~/ui/charts/ChartOption';
import type { ThemeColours } from '~/ui/charts/useThemeColours';
import { dualAxisScale, niceAxisScale } from '../../charts/axisScale';
import { BuiltChart } from '../../charts/BuiltChart';
import {
  dayTooltip,
  figureText,
  FIRST,
  flowBar,
  INWARD,
  legendBelow,
  orGap,
  plainLine,
  SECOND,
  threeDates,
  valueAxis,
  withoutYear,
} from '../../charts/chartParts';
import { marginAxisUnit } from './marginAmounts';
import type { MarginMode, MarginRow } from './marginFinancing';

interface MarginFlowChartProps {
  rows: readonly MarginRow[];
  activeTab: MarginMode;
}

const HEIGHT = 340;
/** Both plots begin at the same place: a day stands below itself. */
const SIDES = { left: 54, right: 54, outerBoundsMode: 'none' };

/** Steps of 0.015 need three decimals, else they look unequal. */
const number = (value: number) => value.toLocaleString(getAppLanguage(), { maximumFractionDigits: 3 });

/**
 * Runs with the data and colours that BuiltChart supplies, and uses translate rather than a hook,
 * since it is a plain function and not a component.
 */
function build({ rows, activeTab }: MarginFlowChartProps, colours: ThemeColours): ChartOption {
  const isSecurities = activeTab === 'securities';
  const named = (word: string) => translate(`assetsStockDetailMargin${word}`);
  const kind = isSecurities ? 'Securities' : 'Financing';
  const names = { close: named('Close'), balance: named(`${kind}Balance`), net: named(`${kind}Net`) };

  const owed = rows.map(({ securitiesMoney, financingMoney }) =>
    isSecurities ? securitiesMoney : financingMoney,
  );
  // For securities this is a number of shares and not of money, which is why the share unit is
  // passed along for the net axis below.
  const flows = rows.map(({ netSell, netBoughtMoney }) => (isSecurities ? netSell : netBoughtMoney));
  const inBalance = marginAxisUnit(owed, getAppLanguage());
  const inNet = marginAxisUnit(flows, getAppLanguage(), isSecurities ? named('ShareUnit') : '');
  // From here on balance and net are already divided. Axis labels, lines and tooltip all read
  // these days, so the unit text fits the number in each of them; dividing again later would make
  // the figures too small.
  const days = rows.map(({ date, close }, day) => ({
    date,
    close: orGap(close),
    balance: orGap(owed[day], inBalance.divisor),
    net: orGap(flows[day], inNet.divisor),
  }));
  // True as soon as one day has the figure; a zero counts, since only null is a gap.
  const has = (figure: keyof typeof names) => days.some((day) => day[figure] !== null);
  const hasUpper = has('close') || has('balance');
  const valuesOf = (figure: keyof typeof names) => days.map((day) => day[figure]);

  const { left, right } = dualAxisScale(valuesOf('close'), valuesOf('balance'), 6);
  // The extra settings are spread last, so they win over those from valueAxis. An axis without
  // figures is hidden but keeps its place in the list.
  const axis = (scale: typeof left, figure: keyof typeof names, unit: string, more: object) => ({
    ...valueAxis({ scale, hasLines: true, label: (value) => number(value) + unit }, colours),
    show: has(figure),
    ...more,
  });
  const dates = threeDates(
    days.map(({ date }) => date),
    colours,
    withoutYear,
  );
  // With all figures at a height of 340, the upper plot runs from 18 to 154 and the lower from
  // about 201 to 294. Without net figures the upper one grows to 76%, and without price and
  // balance the lower one starts at 18. Dates are labelled on the lower plot only when the upper
  // is hidden, so they appear once. The net scale includes 0 because the bars start there.
  return {
    animation: false,
    grid: [
      { ...SIDES, top: 18, height: has('net') ? '40%' : '76%' },
      { ...SIDES, top: hasUpper ? '59%' : 18, bottom: 46 },
    ],
    axisPointer: { link: [{ xAxisIndex: 'all' }] },
    legend: {
      ...legendBelow(colours),
      data: (['close', 'balance', 'net'] as const).filter(has).map((figure) => names[figure]),
    },
    tooltip: dayTooltip(days, ({ date, close, balance, net }) => [
      `${named('TooltipTime')}:${date}`,
      has('close') && `${names.close}:${figureText(close)}`,
      has('balance') && `${names.balance}${named('TooltipRight')}:${figureText(balance, inBalance.unit)}`,
      has('net') && `${names.net}:${figureText(net, inNet.unit)}`,
    ]),
    xAxis: [
      { ...dates, gridIndex: 0, show: hasUpper },
      { ...dates, gridIndex: 1, show: has('net'), axisLabel: { ...dates.axisLabel, show: !hasUpper } },
    ],
    yAxis: [
      axis(left, 'close', '', { gridIndex: 0 }),
      axis(right, 'balance', inBalance.unit, { gridIndex: 0, position: 'right' }),
      // "K shares" is too long for an axis; the reading has it.
      axis(niceAxisScale([0, ...valuesOf('net')], 3), 'net', inNet.unit.split(' ')[0], { gridIndex: 1 }),
    ],
    series: [
      plainLine(names.close, FIRST, valuesOf('close')),
      { ...plainLine(names.balance, SECOND, valuesOf('balance')), yAxisIndex: 1 },
      {
        type: 'bar',
        name: names.net,
        color: INWARD,
        xAxisIndex: 1,
        yAxisIndex: 2,
        data: valuesOf('net').map(flowBar),
      },
    ],
  };
}

/** Price and balance above, and what was added to the balance each day below. */
export function MarginFlowChart({ rows, activeTab }: MarginFlowChartProps) {
  // Keeps the same object while neither prop changes; a fresh one on each render would look like
  // new data to anything comparing by identity.
  const data = useMemo(() => ({ rows, activeTab }), [rows, activeTab]);
  return <BuiltChart data={data} build={build} height={HEIGHT} />;
}
