/*
 * Draws the day of the Hang Seng index as an SVG with grid, price and percent labels, and lets the
 * legend switch two further indices on. All geometry comes from hkIntradayModel; this component
 * picks the points and the trading profile and places the results. The lines share the main
 * index's time axis, but hkLine scales each by its own prices, so the labels at the sides hold for
 * the main line only.
 */
import { useMemo, useState } from 'react';
import { fallbackTradeTimeProfile } from '~/market/data/calendar/tradeTimeProfile';
import type { LinePoint } from '~/market/data/trend/buildMinuteLine';
import { type StockTrendResult, useStockTrend } from '~/market/data/trend/useStockTrend';
import './HkIntradayChart.css';
import { hkArea, hkAxisLabels, hkLine, hkTicks, MIDDLE } from './hkIntradayModel';

/**
 * Fixes the drawing order too: overlays are painted in this order, whichever was switched on
 * first. The names serve until the caller has better ones.
 */
const HK_CHART_OVERLAYS = [
  { key: 'tech', zoltCode: 'HSTECH.HI', name: '恒生科技', color: '#ac3ffe' },
  { key: 'bio', zoltCode: 'HSBIO.HI', name: '生物科技', color: '#627085' },
] as const;

type Overlay = (typeof HK_CHART_OVERLAYS)[number]['key'];

/**
 * Used while the main trend brings no profile of its own. Made once, so that it doesn't upset the
 * memo below.
 */
const hongKong = fallbackTradeTimeProfile('HK');
/**
 * One shared empty array; a fresh one on each render would make useMemo compute again.
 */
const NO_POINTS: readonly LinePoint[] = [];
/**
 * A result of type 'kline' doesn't count as minute data and is drawn as nothing.
 */
const minutesOf = ({ type, points }: StockTrendResult) => (type === 'kline' ? NO_POINTS : points);

interface HkIntradayChartProps {
  mainName?: string;
  overlayNames: Partial<Record<Overlay, string>>;
}

/** The day of the main index; two others can be laid over it, each on a scale of its own. */
export function HkIntradayChart({ mainName = '恒生指数', overlayNames }: HkIntradayChartProps) {
  const [shown, setShown] = useState<Overlay[]>([]);
  const main = useStockTrend('HSI.HI', 'minute');
  // Called whether an overlay is shown or not, since hooks have to run in the same order on each
  // render. The keys must match those of HK_CHART_OVERLAYS, because `trends[key]` is read by them.
  const trends = {
    tech: useStockTrend('HSTECH.HI', 'minute'),
    bio: useStockTrend('HSBIO.HI', 'minute'),
  };
  const profile = main.tradeTimeProfile ?? hongKong;
  const points = minutesOf(main);
  // Covers the main line alone. Overlay lines are computed while rendering, and only when shown.
  const { line, ticks } = useMemo(
    () => ({ line: hkLine(points, profile), ticks: hkTicks(points) }),
    [points, profile],
  );
  const toggle = (key: Overlay) =>
    setShown(shown.includes(key) ? shown.filter((other) => other !== key) : [...shown, key]);

  // The literal coordinates repeat the model's frame: the plot runs from 8 to 352 across and 8 to
  // 210 down, with the time labels at 232. Change them together with the constants there. Without
  // prices the line, the area and the ticks are empty, and the middle rule and time labels remain.
  return (
    <div className="hk-chart">
      <svg viewBox="0 0 360 248" role="img" aria-label={mainName}>
        <path className="hk-chart__grid" d={ticks.map(({ y }) => `M8 ${y}H352`).join('')} />
        <path className="hk-chart__middle" d={`M8 ${MIDDLE}H352`} />
        <polygon className="hk-chart__area" points={hkArea(line)} />
        <polyline className="hk-chart__main" points={line} />
        {HK_CHART_OVERLAYS.map(
          ({ key, color }) =>
            shown.includes(key) && (
              <polyline
                key={key}
                className="hk-chart__overlay"
                stroke={color}
                points={hkLine(minutesOf(trends[key]), profile)}
              />
            ),
        )}
        {ticks.map(({ y, price, percent, trend }) => (
          <g key={y} className={`hk-chart__tick is-${trend}`}>
            <text x="10" y={y + 11}>
              {price}
            </text>
            <text x="350" y={y + 11} textAnchor="end">
              {percent}
            </text>
          </g>
        ))}
        {hkAxisLabels(profile).map(({ text, x, anchor }) => (
          <text key={text} x={x} y="232" textAnchor={anchor}>
            {text}
          </text>
        ))}
      </svg>
      <div className="hk-chart__legend">
        <span className="hk-chart__key">
          <i style={{ background: '#2f6bff' }} />
          {mainName}
        </span>
        {HK_CHART_OVERLAYS.map(({ key, name, color }) => {
          const isOn = shown.includes(key);
          return (
            <button
              key={key}
              type="button"
              className={`hk-chart__key ${isOn ? 'is-on' : 'is-off'}`}
              aria-pressed={isOn}
              onClick={() => toggle(key)}
            >
              <i style={{ background: color }} />
              {overlayNames[key] || name}
            </button>
          );
        })}
      </div>
    </div>
  );
}
