/*
 * Draws a chart in SVG with two scales: bars for revenue or profit per head on the left axis, and
 * the average salary as a line on the right one. Values from the years go through niceAxis to get
 * rounded bounds and ticks, and heightOf turns a value into a place on its own axis. The two
 * legend buttons hide or show the bars and the line, along with their axis labels. Missing figures
 * stay null, so bars, points and year labels keep the same places.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import './EmployeeTrendChart.css';
import type { SalaryYear } from './employees';
import { type NiceAxis, niceAxis } from './niceAxis';

interface EmployeeTrendChartProps {
  kind: 'revenue' | 'profit';
  years: readonly SalaryYear[];
}

/**
 * In units of the 340 by 211 viewBox. The plot is 276 wide and runs from 28 down to 174; the
 * margins hold the axis labels, and the years stand below at 198.
 */
const LEFT = 42;
const RIGHT = 318;
const TOP = 28;
const HEIGHT = 146;
const BAR = 20;

/**
 * SVG counts downwards, so max lands at 28 and min at 174. On an axis from 2 to 12, the value 7
 * gives 28 + 5 / 10 * 146 = 101. The axis must have min below max, or this divides by zero.
 */
const heightOf = (value: number, { min, max }: NiceAxis) => TOP + ((max - value) / (max - min)) * HEIGHT;

const isNumber = (value: number | null): value is number => value !== null;

/**
 * Takes as many decimals as the step needs, at most four: a step of 2 gives none, 0.4 gives one
 * and 0.02 gives two.
 */
const labelOf = (value: number, { step }: NiceAxis) =>
  value.toFixed(step >= 1 ? 0 : Math.min(4, -Math.floor(Math.log10(step))));

/** What each employee brings in as bars, and what he is paid as a line. */
export function EmployeeTrendChart({ kind, years }: EmployeeTrendChartProps) {
  const { t } = useTranslation();
  const [hasBars, setHasBars] = useState(true);
  const [hasLine, setHasLine] = useState(true);
  const isRevenue = kind === 'revenue';
  const unit = `（${t('assetsStockCompanyEmployeeTenThousandYuan')}）`;
  const bars = years.map(({ avgRevenue, avgProfit }) => (isRevenue ? avgRevenue : avgProfit));
  const salaries = years.map(({ avgSalary }) => avgSalary);
  // Nulls are left out only for finding the bounds; the arrays themselves keep them, so that an
  // index still points at its year.
  const barAxis = niceAxis(bars.filter(isNumber));
  const lineAxis = niceAxis(salaries.filter(isNumber));
  // The grid follows the bars' axis while they are shown, else the line's. With both hidden it is
  // null, and the year labels go as well.
  const grid = hasBars ? barAxis : hasLine ? lineAxis : null;
  // Where bars begin: zero, or the nearest end of the axis if zero lies outside. From -1.2 to 1.2
  // that is the middle, at 101; from 2 to 12 it is the bottom, at 174.
  const ground = heightOf(Math.min(barAxis.max, Math.max(barAxis.min, 0)), barAxis);
  const slot = (RIGHT - LEFT) / years.length;
  // The middle of a year's slot. Three years give slots of 92, with middles at 88, 180 and 272.
  const xOf = (place: number) => LEFT + slot * (place + 0.5);
  // A year without a salary gives no point, and the line runs straight on to the next one. The
  // others keep their places, as x comes from the index in the full list.
  const points = salaries.flatMap((salary, place) =>
    salary === null ? [] : { x: xOf(place), y: heightOf(salary, lineAxis) },
  );
  const barLabel = t(isRevenue ? 'assetsStockCompanyEmployeeRevenue' : 'assetsStockCompanyEmployeeProfit');

  return (
    <div className="employee-trend">
      <div className="employee-trend__legend">
        <button type="button" aria-pressed={hasBars} onClick={() => setHasBars(!hasBars)}>
          <i className="is-bar" />
          {barLabel}
          {unit}
        </button>
        <button type="button" aria-pressed={hasLine} onClick={() => setHasLine(!hasLine)}>
          <i className="is-line" />
          {t('assetsStockCompanyEmployeeAverageSalary')}
          {unit}
        </button>
      </div>
      <svg
        viewBox="0 0 340 211"
        role="img"
        aria-label={t(
          isRevenue ? 'assetsStockCompanyEmployeeRevenueChart' : 'assetsStockCompanyEmployeeProfitChart',
        )}
      >
        {hasBars && (
          <text x="0" y="12">
            {unit}
          </text>
        )}
        {hasLine && (
          <text x="340" y="12" textAnchor="end">
            {unit}
          </text>
        )}
        {grid?.ticks.map((value, place) => (
          <line
            key={value}
            className="employee-trend__grid"
            x1={LEFT}
            x2={RIGHT}
            y1={heightOf(value, grid)}
            y2={heightOf(value, grid)}
            strokeDasharray={place ? '3 3' : undefined}
          />
        ))}
        {hasBars &&
          barAxis.ticks.map((value) => (
            <text key={value} x={LEFT - 6} y={heightOf(value, barAxis) + 3} textAnchor="end">
              {labelOf(value, barAxis)}
            </text>
          ))}
        {hasLine &&
          lineAxis.ticks.map((value) => (
            <text key={value} x={RIGHT + 4} y={heightOf(value, lineAxis) + 3}>
              {labelOf(value, lineAxis)}
            </text>
          ))}
        {hasBars &&
          bars.map((value, place) => {
            // Leaves the slot empty; the year below it is still written.
            if (value === null) return null;
            // A negative value lies below the ground, so the rectangle starts at the upper of the
            // two and takes the absolute difference, as SVG allows no negative height. On an axis
            // from -1.2 to 1.2, -0.6 gives y = 137.5: the bar runs from 101 with height 36.5, and
            // its figure stands beneath it.
            const y = heightOf(value, barAxis);
            return (
              <g key={years[place].year}>
                <rect
                  className="employee-trend__bar"
                  x={xOf(place) - BAR / 2}
                  y={Math.min(y, ground)}
                  width={BAR}
                  height={Math.abs(ground - y)}
                />
                <text
                  className="employee-trend__value"
                  x={xOf(place)}
                  y={value >= 0 ? y - 4 : y + 12}
                  textAnchor="middle"
                >
                  {Number(value.toFixed(2))}
                </text>
              </g>
            );
          })}
        {hasLine && (
          <>
            <polyline
              className="employee-trend__line"
              points={points.map(({ x, y }) => `${x},${y}`).join(' ')}
            />
            {points.map(({ x, y }) => (
              <circle key={x} className="employee-trend__dot" cx={x} cy={y} r="2.5" />
            ))}
          </>
        )}
        {grid &&
          years.map(({ year }, place) => (
            <text key={year} x={xOf(place)} y="198" textAnchor="middle">
              {year}
            </text>
          ))}
      </svg>
    </div>
  );
}
