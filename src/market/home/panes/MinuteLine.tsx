import { type ReactNode, useMemo, useState } from 'react';
import type { TradeTimeProfile } from '~/market/data/calendar/tradeTimeProfile';
import type { Trend } from '~/market/data/quotes/quoteCells';
import type { LinePoint } from '~/market/data/trend/buildMinuteLine';
import { Sparkline } from '~/market/data/trend/Sparkline';
import { useStockTrend } from '~/market/data/trend/useStockTrend';
import { useWantedLine } from './useWantedLine';

/** Each market lays out its day in its own way. Keep the same function. */
export type BuildLine = (
  points: readonly LinePoint[],
  code: string,
  profile: TradeTimeProfile | null,
) => string | null;

interface MinuteLineProps {
  code: string;
  trend: Trend;
  active: boolean;
  build: BuildLine;
  /** It goes on moving behind another pane once it is there. */
  staysLive?: boolean;
  placeholder?: ReactNode;
}

/** A security's day on its card. Those in view are asked for first. */
export function MinuteLine({
  code,
  trend,
  active,
  build,
  staysLive = false,
  placeholder = null,
}: MinuteLineProps) {
  const { ref, isWanted } = useWantedLine<HTMLSpanElement>(active);
  const [isKept, setIsKept] = useState(false);
  const { type, points, tradeTimeProfile, isLive } = useStockTrend(isWanted || isKept ? code : '', 'minute');
  if (staysLive && isLive && !isKept) setIsKept(true);
  const line = useMemo(
    () => (type === 'kline' ? null : build(points, code, tradeTimeProfile)),
    [type, points, code, tradeTimeProfile, build],
  );
  return <span ref={ref}>{line ? <Sparkline line={line} trend={trend} /> : placeholder}</span>;
}
