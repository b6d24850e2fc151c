import { chartMarketKey, securityMarketOf } from '../calendar/securityKind';
import { loadTradeTimeProfile } from '../calendar/tradeTimeProfile';
import { loadTrendHistory } from './loadTrendHistory';
import { keepLastDays, type MinutePoint } from './trendPoints';

interface TwoDayMinutes {
  points: readonly MinutePoint[];
  /** The minutes of one trading day, as "hhmm". */
  slots: readonly string[];
}

/** What `useTwoDayMinuteTrend` follows, once, for lists that keep it for their rows. */
export async function loadTwoDayMinutes(zoltCode: string, signal?: AbortSignal): Promise<TwoDayMinutes> {
  const market = chartMarketKey(securityMarketOf(undefined, zoltCode), zoltCode);
  const profile = await loadTradeTimeProfile(zoltCode, market);
  const history = await loadTrendHistory('5day', { market, zoltCode, profile }, signal);
  return {
    points: history.type === 'kline' ? [] : keepLastDays(history.points, 2),
    slots: profile.slots,
  };
}
