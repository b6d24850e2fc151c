/*
 * Turns minute prices into the small lines of the fund pane: one placed by trading slot for the
 * cards, and a two-day one spread evenly for the ranking rows. Both builders drop prices that are
 * not finite and give no line for fewer than two. A ranking row passes its code to the trend hook
 * only once it is wanted, and shows the placeholder until there is a path.
 */
import { useMemo } from 'react';
import { chartMarketKey, securityMarketOf } from '~/market/data/calendar/securityKind';
import { lastSlotIndex, slotIndexOfTime } from '~/market/data/calendar/tradingSessionCalendar';
import { buildMinuteLine } from '~/market/data/trend/buildMinuteLine';
import { plotSparkline } from '~/market/data/trend/plotSparkline';
import type { MinutePoint } from '~/market/data/trend/trendPoints';
import { useTwoDayMinuteTrend } from '~/market/data/trend/useStockTrend';
import './EtfLines.css';
import type { BuildLine } from '../MinuteLine';
import type { RankLineProps } from '../RankTable';
import { useWantedLine } from '../useWantedLine';

/** A single price makes no line. */
export const buildEtfSparkline: BuildLine = (points, code) => {
  const known = points.filter(({ price }) => Number.isFinite(price));
  if (known.length < 2) return null;
  const market = chartMarketKey(securityMarketOf(undefined, code), code);
  return buildMinuteLine(known, {
    // Time and not index sets the place: for 510300.SH, 0930 falls on the left edge and 1500 on
    // the right.
    slotOf: (time) => slotIndexOfTime(time, market, code),
    lastSlot: lastSlotIndex(market, code),
  });
};

/** Stands for a line that isn't there yet. */
export const EtfSparklinePlaceholder = ({ compact = false }: { compact?: boolean }) => (
  <svg
    className="etf-line-placeholder"
    viewBox="0 0 88 30"
    preserveAspectRatio="none"
    width={compact ? 58 : '100%'}
    height="30"
    aria-hidden
  >
    <path d={`M2 25H86${compact ? '' : 'M2 15H86'}`} />
  </svg>
);

/**
 * Has to match the width and height of the svg in EtfRankTrend. The margin of 3 keeps the prices
 * between y 3 and y 27.
 */
const RANK_BOX = { width: 58, height: 30, margin: 3 };

/** Two days spread evenly, without a gap between them; "" for fewer than two prices. */
export function buildRankTrendPath(points: readonly Pick<MinutePoint, 'price'>[]): string {
  const known = points.filter(({ price }) => Number.isFinite(price));
  if (known.length < 2) return '';
  // Three prices sit at 0, 0.5 and 1. The check above keeps the divisor at 1 or more.
  const places = known.map(({ price }, index) => ({ part: index / (known.length - 1), price }));
  // The pairs come as "x,y" and are rewritten as path data, such as "M 0.0 27.0 L 29.0 3.0".
  return `M ${plotSparkline(places, RANK_BOX).join(' L ').replace(/,/g, ' ')}`;
}

export function EtfRankTrend({ code, trend, active }: RankLineProps) {
  const { ref, isWanted } = useWantedLine<HTMLSpanElement>(active);
  const { points } = useTwoDayMinuteTrend(isWanted ? code : '');
  const path = useMemo(() => buildRankTrendPath(points), [points]);
  return (
    <span ref={ref}>
      {path ? (
        <svg className={`etf-rank-line is-${trend}`} width="58" height="30" aria-hidden>
          <path d={path} />
        </svg>
      ) : (
        <EtfSparklinePlaceholder compact />
      )}
    </span>
  );
}
