import { memo, useId, useMemo } from 'react';
import type { TradeTimeProfile } from '~/market/data/calendar/tradeTimeProfile';
import type { Trend } from '~/market/data/quotes/quoteCells';
import { plotSparkline, type SparklineBox } from '~/market/data/trend/plotSparkline';
import type { MinutePoint } from '~/market/data/trend/trendPoints';
import { useStockTrend, useTwoDayMinuteTrend } from '~/market/data/trend/useStockTrend';
import './PaneSparkline.css';
import type { RankLineProps } from './RankTable';
import { useWantedLine } from './useWantedLine';

export interface PaneLook extends SparklineBox {
  /** How strong the colour below the line begins before it fades; nothing is below it without a number. */
  shade?: number;
  /** Keeps its width; others take that of their card. */
  isFixed?: boolean;
}

export type LinePlaces = Parameters<typeof plotSparkline>[0];

export const placesInTurn = (prices: readonly number[]): LinePlaces => {
  const known = prices.filter(Number.isFinite);
  return known.map((price, index) => ({ price, part: index / Math.max(known.length - 1, 1) }));
};

interface PaneSparklineProps {
  /** Fewer than two make no line: a dashed one stands for it. */
  places: LinePlaces;
  look: PaneLook;
  trend: Trend;
}

/** A small line on a card or in a row of the market's panes. */
export const PaneSparkline = memo(function PaneSparkline({ places, look, trend }: PaneSparklineProps) {
  const fill = useId();
  const { width, height, shade, isFixed } = look;
  const line = useMemo(() => (places.length < 2 ? [] : plotSparkline(places, look)), [places, look]);
  const [start, end] = [line[0], line[line.length - 1]].map((pair = '') => pair.split(',')[0]);
  return (
    <svg
      className={`pane-sparkline is-${trend}`}
      viewBox={`0 0 ${width} ${height}`}
      preserveAspectRatio="none"
      width={isFixed ? width : '100%'}
      height={height}
      aria-hidden
    >
      {line.length === 0 && <path className="pane-sparkline__none" d={`M0 ${height / 2}H${width}`} />}
      {line.length > 0 && shade !== undefined && (
        <>
          <linearGradient id={fill} x2="0" y2="1">
            <stop offset="0" stopColor="currentColor" stopOpacity={shade} />
            <stop offset="1" stopColor="currentColor" stopOpacity="0" />
          </linearGradient>
          <polygon points={`${line.join(' ')} ${end},${height} ${start},${height}`} fill={`url(#${fill})`} />
        </>
      )}
      {line.length > 0 && <polyline points={line.join(' ')} />}
    </svg>
  );
});

/** Where a day's minutes lie. Keep the same function. */
export type PlaceMinutes = (
  points: readonly Pick<MinutePoint, 'time' | 'price'>[],
  profile: Pick<TradeTimeProfile, 'slots'> | null,
) => LinePlaces;

const inTurn: PlaceMinutes = (points) => placesInTurn(points.map(({ price }) => price));

interface PaneLineProps extends RankLineProps {
  look: PaneLook;
  market?: string;
}

/** A security's day. Lines in view are asked for first, and none for a hidden pane. */
export function PaneDayLine({
  code,
  market,
  active,
  place = inTurn,
  ...line
}: PaneLineProps & { place?: PlaceMinutes }) {
  const { ref, isWanted } = useWantedLine<HTMLSpanElement>(active);
  const { type, points, tradeTimeProfile } = useStockTrend(isWanted ? code : '', 'minute', market);
  const places = useMemo(
    () => (type === 'kline' ? [] : place(points, tradeTimeProfile)),
    [type, points, place, tradeTimeProfile],
  );
  return (
    <span ref={ref}>
      <PaneSparkline places={places} {...line} />
    </span>
  );
}

/** Its last two days. */
export function PaneTwoDayLine({ code, market, active, ...line }: PaneLineProps) {
  const { ref, isWanted } = useWantedLine<HTMLSpanElement>(active);
  const { points } = useTwoDayMinuteTrend(isWanted ? code : '', market);
  const places = useMemo(() => inTurn(points, null), [points]);
  return (
    <span ref={ref}>
      <PaneSparkline places={places} {...line} />
    </span>
  );
}
