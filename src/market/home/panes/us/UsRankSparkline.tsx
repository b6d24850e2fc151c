/*
 * Draws the small two-day price line of a ranking row. The component loads points once the row's
 * line is wanted, turns them into an SVG path and fills the area under it, or draws a level line
 * when there is no path.
 */
import { useId, useMemo } from 'react';
import { plotSparkline } from '~/market/data/trend/plotSparkline';
import type { MinutePoint } from '~/market/data/trend/trendPoints';
import { useTwoDayMinuteTrend } from '~/market/data/trend/useStockTrend';
import type { RankLineProps } from '../RankTable';
import './UsRankSparkline.css';
import { useWantedLine } from '../useWantedLine';

/**
 * Width and height must agree with the svg element below; the margin keeps prices between y 3 and
 * y 25.
 */
const BOX = { width: 56, height: 28, margin: 3, decimals: 2 };

/** Each day fills a half, its minutes spread evenly; "" for fewer than two points. */
export function buildUsRankPath(points: readonly Pick<MinutePoint, 'day' | 'price'>[]): string {
  // Prices that aren't finite go first, so they neither count as points nor take up a place in the
  // spacing.
  const known = points.filter(({ price }) => Number.isFinite(price));
  if (known.length < 2) return '';
  const days = [...new Set(known.map(({ day }) => day))].sort().slice(0, 2);
  // Three points on the second day get the parts 0.5, 0.75 and 1. The max avoids dividing by zero:
  // a lone point stands at the start of its half.
  const places = days.flatMap((day, half) => {
    const ofDay = known.filter((point) => point.day === day);
    return ofDay.map(({ price }, index) => ({
      part: (half + index / Math.max(ofDay.length - 1, 1)) / 2,
      price,
    }));
  });
  return `M ${plotSparkline(places, BOX).join(' L ').replace(/,/g, ' ')}`;
}

/** The last two days of a share in the ranking. */
export function UsRankSparkline({ code, trend, active }: RankLineProps) {
  const { ref, isWanted } = useWantedLine<HTMLSpanElement>(active);
  const { points } = useTwoDayMinuteTrend(isWanted ? code : '', 'US');
  const path = useMemo(() => buildUsRankPath(points), [points]);
  // Ids are shared by the whole page, so each row needs its own, or its fill could refer to
  // another row's gradient.
  const fill = useId();
  return (
    <span ref={ref}>
      <svg className={`us-rank-line is-${trend}`} width="56" height="28" aria-hidden>
        {path ? (
          <>
            <linearGradient id={fill} x1="0" y1="0" x2="0" y2="1">
              <stop offset="0" stopColor="currentColor" stopOpacity="0.16" />
              <stop offset="1" stopColor="currentColor" stopOpacity="0" />
            </linearGradient>
            <path className="us-rank-line__area" d={`${path} L 54 28 L 2 28 Z`} fill={`url(#${fill})`} />
            <path d={path} />
          </>
        ) : (
          <path className="us-rank-line__none" d="M2 14H54" />
        )}
      </svg>
    </span>
  );
}
