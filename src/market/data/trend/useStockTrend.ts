import { useEffect, useMemo } from 'react';
import { useLongAbsences } from '~/ui/useLongAbsences';
import { chartMarketKey, securityMarketOf } from '../calendar/securityKind';
import { loadTradeTimeProfile, type TradeTimeProfile } from '../calendar/tradeTimeProfile';
import { useDataRuntime } from '../client/useDataRuntime';
import { keepTrying } from '../client/keepTrying';
import { quoteLiteral } from '../client/quoteLiteral';
import { watchTable } from '../client/watchTable';
import { usePaneState } from '../panes/usePaneState';
import { updateLastBar } from './lastBar';
import { loadTrendHistory, todaysMinutes, type TrendHistory, type TrendTab } from './loadTrendHistory';
import { keepLastDays, mergeMinutes, toMinutePoints, type MinutePoint } from './trendPoints';

type TrendStatus = 'idle' | 'disabled' | 'connecting' | 'live' | 'fallback';

interface TrendState {
  status: TrendStatus;
  history: TrendHistory;
  /** "" unless loading failed. */
  error: string;
  tradeTimeProfile: TradeTimeProfile | null;
}

export type StockTrendResult = TrendHistory & {
  status: TrendStatus;
  error: string;
  tradeTimeProfile: TradeTimeProfile | null;
  isLive: boolean;
};

const emptyHistory = (tab: TrendTab): TrendHistory =>
  tab === 'minute' ? { type: 'minute', points: [] } : { type: 'kline', points: [] };

const atRest = (status: TrendStatus, tab: TrendTab, error = ''): TrendState => ({
  status,
  history: emptyHistory(tab),
  error,
  tradeTimeProfile: null,
});

const nothing = () => {};

const liveBar = (code: string): string =>
  `QVSELECT ROW 1 TO 1 MATCH, OPEN, HIGH, LOW, PRECLOSE, VOLUME, TURNOVER, TIME ZCODES (${quoteLiteral(code)}) LATENCY(500 MS)`;

/** What a security's chart draws: its history first, then today's minutes, or the last bar, as they move. */
export function useStockTrend(zoltCode: string, tab: TrendTab = 'minute', market?: string): StockTrendResult {
  const code = zoltCode.trim().toUpperCase();
  const chartMarket = chartMarketKey(market || securityMarketOf(undefined, code), code);
  const [state, change] = usePaneState(() => atRest('idle', 'minute'));
  const isAvailable = useDataRuntime();
  // Whole days may be missing by then.
  const absences = useLongAbsences();

  useEffect(() => {
    if (!code || !isAvailable) {
      change(() => atRest(code ? 'disabled' : 'idle', code ? tab : 'minute'));
      return undefined;
    }
    const run = new AbortController();
    const { signal } = run;
    const update: typeof change = (next) => {
      if (!signal.aborted) change(next);
    };
    const watch = async (profile: TradeTimeProfile, type: TrendHistory['type']) => {
      // Several days stand still.
      if (type === 'minute5') return nothing;
      const updateHistory = (next: (history: TrendHistory) => TrendHistory) =>
        update((old) => {
          const history = next(old.history);
          return history === old.history ? old : { ...old, history };
        });
      return watchTable(
        type === 'minute' ? todaysMinutes(code) : liveBar(code),
        {},
        {
          onUpdate(rows) {
            updateHistory((history) => {
              if (history.type === 'kline') {
                const points = rows.length
                  ? updateLastBar(history.points, rows[0], tab, profile)
                  : history.points;
                return points === history.points ? history : { ...history, points };
              }
              const fresh = toMinutePoints(rows, { market: chartMarket, zoltCode: code, profile });
              const points = mergeMinutes(history.points, fresh);
              return points === history.points ? history : { ...history, points };
            });
          },
        },
      );
    };
    const load = async () => {
      const profile = await loadTradeTimeProfile(code, chartMarket);
      update((old) => ({ ...old, tradeTimeProfile: profile }));
      if (signal.aborted) return nothing;
      const history = await loadTrendHistory(tab, { market: chartMarket, zoltCode: code, profile }, signal);
      update((old) => ({ ...old, status: 'live', history, error: '' }));
      if (signal.aborted) return nothing;
      // Without live updates the chart shows what it has.
      return watch(profile, history.type).catch(() => nothing);
    };
    update((old) => ({ ...old, status: 'connecting', error: '' }));
    const stop = keepTrying(load, (error) => {
      const message = (error instanceof Error && error.message.trim()) || 'trend load failed';
      update(() => atRest('fallback', tab, message));
    });
    return () => {
      run.abort();
      stop();
    };
  }, [code, tab, chartMarket, change, absences, isAvailable]);

  const { status, history, error, tradeTimeProfile } = state;
  return { ...history, status, error, tradeTimeProfile, isLive: status === 'live' };
}

interface TwoDayTrend extends Omit<StockTrendResult, 'type' | 'points'> {
  type: 'minute2';
  points: readonly MinutePoint[];
}

/** The minutes of the last two trading days, for the small charts of lists. */
export function useTwoDayMinuteTrend(zoltCode: string, market?: string): TwoDayTrend {
  const trend = useStockTrend(zoltCode, '5day', market);
  const { type, points } = trend;
  const lastDays = useMemo(() => (type === 'kline' ? [] : keepLastDays(points, 2)), [type, points]);
  return { ...trend, type: 'minute2', points: lastDays };
}
