import { memo, useCallback, useSyncExternalStore } from 'react';
import type { Trend } from '~/market/data/quotes/quoteCells';
import { TWO_DAY_BOX } from './buildTwoDayLine';
import type { TrendLines } from './trendLines';
import './WatchlistTrendSparkline.css';

interface WatchlistTrendSparklineProps {
  code: string;
  trend: Trend;
  lines: TrendLines;
}

const { width, height } = TWO_DAY_BOX;

/** Closes a line along the bottom of the box. */
function areaBelow(line: string): string {
  const xOf = (pair: string) => pair.split(',', 1)[0];
  const first = xOf(line);
  const last = xOf(line.slice(line.lastIndexOf(' ') + 1));
  return `${line} ${last},${height} ${first},${height}`;
}

/** The last two trading days of a row: yesterday in grey, today in the colour of its change. */
export const WatchlistTrendSparkline = memo(function WatchlistTrendSparkline({
  code,
  trend,
  lines,
}: WatchlistTrendSparklineProps) {
  const follow = useCallback((tell: () => void) => lines.follow(code, tell), [lines, code]);
  const line = useSyncExternalStore(follow, () => lines.lineOf(code));
  const fill = `trend-fill-2d-${code}`;
  return (
    <svg
      className={`watchlist-trend is-${trend}`}
      width={width}
      height={height}
      viewBox={`0 0 ${width} ${height}`}
      preserveAspectRatio="none"
      aria-hidden
    >
      {line ? (
        <>
          <polyline className="watchlist-trend__earlier" points={line.earlier} />
          {line.later && (
            <>
              <linearGradient id={fill} x1="0" y1="0" x2="0" y2="1">
                <stop offset="0" stopColor="currentColor" stopOpacity="0.16" />
                <stop offset="1" stopColor="currentColor" stopOpacity="0" />
              </linearGradient>
              <polygon points={areaBelow(line.later)} fill={`url(#${fill})`} />
              <polyline points={line.later} />
            </>
          )}
        </>
      ) : (
        <line className="watchlist-trend__none" x1="2" y1="20" x2="76" y2="20" />
      )}
    </svg>
  );
});
