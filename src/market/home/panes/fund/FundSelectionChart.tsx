/*
 * Draws the series of a fund selection as SVG lines and lets a pointer read one day. The model
 * from buildFundChart gives the geometry; the only state is the index of the day being read, null
 * when nobody reads. Crosshair, dots and readings are HTML laid over the drawing, placed in
 * percent from the same geometry.
 */
import { type PointerEvent, useEffect, useMemo, useRef, useState } from 'react';
import { formatQuoteNumber } from '~/market/data/quotes/quoteNumberFormat';
import './FundSelectionChart.css';
import { buildFundChart, FUND_CHART, FUND_SERIES, type FundSelection } from './fundSelectionModel';

/** The readings stand over the crosshair, near the edges of the chart beside it. */
const tipSide = (place: number) => {
  // With the chart's 320 units the first day lies at 30 / 320 = 0.09 and gets "is-behind", the
  // last at 312 / 320 = 0.98 and gets "is-before"; the middle gets neither.
  if (place > 0.62) return 'is-before';
  return place < 0.38 ? 'is-behind' : '';
};

/** How the selection did against the usual fund; a finger on it reads a day. */
export function FundSelectionChart({ data }: { data?: FundSelection }) {
  const model = useMemo(() => data && buildFundChart(data), [data]);
  const [index, setIndex] = useState<number | null>(null);
  const plot = useRef<HTMLDivElement>(null);
  const hasChart = Boolean(model);
  // The box exists only while there is a chart, so the effect hangs on hasChart: data that come
  // later mount the box, and the listeners must be added then. They need passive: false, or
  // preventDefault would have no effect.
  useEffect(() => {
    const box = plot.current;
    if (!box) return undefined;
    // The page stands still under the finger that reads; React's own listeners are passive.
    const hold = (event: TouchEvent) => event.cancelable && event.preventDefault();
    box.addEventListener('touchstart', hold, { passive: false });
    box.addEventListener('touchmove', hold, { passive: false });
    return () => {
      box.removeEventListener('touchstart', hold);
      box.removeEventListener('touchmove', hold);
    };
  }, [hasChart]);
  // This return must stay below the hooks, which React needs in the same order at each render.
  if (!model || !data) return <p className="fund-selection-chart__empty">暂无数据</p>;

  // A mouse reads only with a button held, while touch and pen read on any move. Positions outside
  // the box are held to its edges, and a width of 0 is replaced by 1 to avoid dividing by it. With
  // three days, a pointer at 0.6 of the width gives 0.6 * 2 = 1.2, so day 1.
  const read = ({ clientX, currentTarget, buttons, pointerType }: PointerEvent<HTMLElement>) => {
    if (pointerType === 'mouse' && !buttons) return;
    const { left, width } = currentTarget.getBoundingClientRect();
    const part = Math.min(1, Math.max(0, (clientX - left) / (width || 1)));
    setIndex(Math.round(part * (model.count - 1)));
  };
  const stop = () => setIndex(null);
  const { width, height, left, right } = FUND_CHART;
  // A share of the drawing's width, not pixels: the drawing stretches without keeping its ratio,
  // so shares still fit where units would not. The middle of three days is at 171 / 320, or 53.4%.
  const place = index === null ? 0 : model.xOf(index) / width;
  return (
    <div className="fund-selection-chart">
      <div
        ref={plot}
        className="fund-selection-chart__plot"
        onPointerDown={read}
        onPointerMove={read}
        onPointerUp={stop}
        onPointerCancel={stop}
        onPointerLeave={stop}
      >
        <svg viewBox={`0 0 ${width} ${height}`} preserveAspectRatio="none" aria-hidden>
          {model.grid.map(({ y, label }) => (
            <g key={y}>
              <path d={`M${left} ${y}H${right}`} />
              <text x="26" y={y + 3} textAnchor="end">
                {label}
              </text>
            </g>
          ))}
          {FUND_SERIES.map(({ key, color }) => (
            <polyline key={key} points={model.lines[key]} stroke={color} />
          ))}
        </svg>
        {index !== null && (
          <>
            <i className="fund-selection-chart__crosshair" style={{ left: `${place * 100}%` }} />
            {FUND_SERIES.map(({ key, color }) => {
              // A day may lack a value in one series; that series then has no dot, while its label
              // stays in the readings.
              const value = data[key][index];
              const top = value === undefined ? 0 : (model.yOf(value) / height) * 100;
              return (
                value !== undefined && (
                  <i
                    key={key}
                    className="fund-selection-chart__dot"
                    style={{ left: `${place * 100}%`, top: `${top}%`, background: color }}
                  />
                )
              );
            })}
            <div
              className={`fund-selection-chart__tip ${tipSide(place)}`}
              style={{ left: `${place * 100}%` }}
            >
              <b>{data.dates[index]?.slice(0, 10)}</b>
              {FUND_SERIES.map(({ key, label, color }) => (
                <span key={key}>
                  <i style={{ background: color }} />
                  {label} {formatQuoteNumber(data[key][index], 'percent')}
                </span>
              ))}
            </div>
          </>
        )}
      </div>
      <div className="fund-selection-chart__dates">
        {model.dates.map((date) => (
          <span key={date}>{date}</span>
        ))}
      </div>
      <div className="fund-selection-chart__legend">
        {FUND_SERIES.map(({ key, label, color }) => (
          <span key={key}>
            <i style={{ background: color }} />
            {label}
          </span>
        ))}
      </div>
    </div>
  );
}
