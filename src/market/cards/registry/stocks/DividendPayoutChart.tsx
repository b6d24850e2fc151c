import { type PointerEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { nearestPlace } from '~/market/cards/charts/useChartPress';
import { useOutsidePress } from '~/market/cards/charts/useOutsidePress';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';
import { changesOf, type DividendAxis, dividendAxis, type DividendPayout } from './dividendPayout';
import './DividendPayoutChart.css';

const [WIDTH, HEIGHT] = [360, 222];
const [LEFT, RIGHT, TOP, BOTTOM] = [43, 317, 25, 183];

const yOn = ({ min, max }: DividendAxis, value: number) =>
  TOP + ((max - value) / (max - min || 1)) * (BOTTOM - TOP);
const short = (value: number | null) =>
  value === null ? NO_VALUE : value.toLocaleString(undefined, { maximumFractionDigits: 2 });
const percent = (value: number | null) => (value === null ? NO_VALUE : `${short(value)}%`);

/** Latest last: what was paid for a share as bars, and how that changed as a line. */
export function DividendPayoutChart({
  records,
  currency,
}: {
  records: readonly DividendPayout[];
  currency: string;
}) {
  const { t } = useTranslation();
  const [shown, setShown] = useState({ cash: true, change: true });
  const slot = (RIGHT - LEFT) / records.length;
  const centres = records.map((_, index) => LEFT + slot * (index + 0.5));
  const chart = useRef<HTMLDivElement>(null);
  /** A finger that lets go leaves what it has read. */
  const [selected, setSelected] = useState<number | null>(null);
  useOutsidePress(chart, () => setSelected(null));
  const places = centres.map((x) => (x / WIDTH) * 100);
  const select = (event: PointerEvent) => setSelected(nearestPlace(places, event));

  const changes = changesOf(records);
  const cashAxis = dividendAxis(records.map(({ dividendPerShare }) => dividendPerShare));
  const changeAxis = dividendAxis(changes.filter((change) => change !== null));
  const zero = yOn(cashAxis, Math.min(cashAxis.max, Math.max(cashAxis.min, 0)));
  const tops = records.map(({ dividendPerShare }) => yOn(cashAxis, dividendPerShare));
  const barWidth = Math.min(24, 0.36 * slot);
  const last = records.length - 1;
  const hasDate = (index: number) =>
    records.length <= 3 || index === 0 || index === Math.floor(last / 2) || index === last;
  /** Broken where a payout has no change. */
  const lines = changes
    .reduce<string[][]>(
      (all, change, index) => {
        if (change === null) return [...all, []];
        const point = `${centres[index]},${yOn(changeAxis, change)}`;
        return [...all.slice(0, -1), [...all[all.length - 1], point]];
      },
      [[]],
    )
    .filter(({ length }) => length > 1);
  const series = [
    ['cash', t('assetsStockDividendPayoutCash')],
    ['change', t('assetsStockDividendPayoutCompare')],
  ] as const;

  const renderReading = (index: number) => {
    const x = centres[index];
    const { exRightsDate, dividendPerShare } = records[index];
    const change = changes[index];
    const left = Math.min(164, Math.max(45, x > 180 ? x - 161 : x + 10));
    const facts = [
      `${t('assetsStockDividendPayoutTime')}: ${exRightsDate || NO_VALUE}`,
      shown.cash && `${series[0][1]}: ${short(dividendPerShare)} ${currency}`,
      shown.change && `${series[1][1]}: ${percent(change)}`,
    ].filter((fact) => fact !== false);
    return (
      <g className="payout-chart__reading">
        <path d={`M${x} ${TOP}V${BOTTOM}M${LEFT} ${tops[index]}H${RIGHT}`} />
        {shown.cash && <circle cx={x} cy={tops[index]} r="4" />}
        {shown.change && change !== null && <circle cx={x} cy={yOn(changeAxis, change)} r="4" />}
        <rect x={left} y="31" width="151" height="63" rx="4" />
        {facts.map((fact, row) => (
          <text key={fact} x={left + 10} y={48 + 18 * row}>
            {fact}
          </text>
        ))}
      </g>
    );
  };

  return (
    <div ref={chart} className="payout-chart">
      <svg
        viewBox={`0 0 ${WIDTH} ${HEIGHT}`}
        role="img"
        aria-label={t('assetsStockDividendPayoutChartLabel')}
        onPointerDown={select}
        onPointerMove={select}
        onPointerLeave={({ pointerType }) => pointerType !== 'touch' && setSelected(null)}
      >
        <text x={LEFT} y="11">
          ({currency})
        </text>
        {cashAxis.ticks.map((tick, index) => (
          <g key={tick}>
            <path className="payout-chart__grid" d={`M${LEFT} ${yOn(cashAxis, tick)}H${RIGHT}`} />
            <text x="36" y={yOn(cashAxis, tick) + 3} textAnchor="end">
              {tick.toFixed(1)}
            </text>
            <text x="324" y={yOn(changeAxis, changeAxis.ticks[index]) + 3}>
              {percent(changeAxis.ticks[index])}
            </text>
          </g>
        ))}
        <path className="payout-chart__zero" d={`M${LEFT} ${zero}H${RIGHT}`} />
        {shown.cash &&
          tops.map((y, index) => (
            <rect
              key={centres[index]}
              className="payout-chart__bar"
              x={centres[index] - barWidth / 2}
              y={Math.min(y, zero)}
              width={barWidth}
              height={Math.abs(zero - y)}
              rx="1"
            />
          ))}
        {shown.change && (
          <>
            {lines.map((points) => (
              <polyline key={points[0]} className="payout-chart__line" points={points.join(' ')} />
            ))}
            {changes.map(
              (change, index) =>
                change !== null && (
                  <circle
                    key={centres[index]}
                    className="payout-chart__dot"
                    cx={centres[index]}
                    cy={yOn(changeAxis, change)}
                    r="2.2"
                  />
                ),
            )}
          </>
        )}
        {shown.cash &&
          tops.map((y, index) => (
            <text
              key={centres[index]}
              className="payout-chart__amount"
              x={centres[index]}
              y={Math.max(17, y - 5)}
              textAnchor="middle"
            >
              {short(records[index].dividendPerShare)}
            </text>
          ))}
        {records.map(
          ({ exRightsDate }, index) =>
            hasDate(index) && (
              <text key={centres[index]} x={centres[index]} y="212" textAnchor="middle">
                {exRightsDate || NO_VALUE}
              </text>
            ),
        )}
        {selected !== null && renderReading(selected)}
      </svg>
      <div className="payout-chart__legend">
        {series.map(([name, label]) => (
          <button
            key={name}
            type="button"
            aria-pressed={shown[name]}
            className={`is-${name}${shown[name] ? '' : ' is-disabled'}`}
            onClick={() => {
              setSelected(null);
              setShown({ ...shown, [name]: !shown[name] });
            }}
          >
            {label}
          </button>
        ))}
      </div>
    </div>
  );
}
