import { chance } from './chance';
import { pastDays } from './history';
import { findSecurity, securities, type Security } from './securities';
import { dateText, tradingDay } from './sessions';

export const fundOf = (code: unknown): Security | undefined => {
  const fund = findSecurity(String(code ?? ''));
  return fund && /^(etf|fund|money)/.test(fund.kind) ? fund : undefined;
};

/** In per cent, over so many trading days up to the last full one. */
export function returnOver(security: Security, days: number): number | null {
  const past = pastDays(security);
  const then = past[past.length - 1 - days];
  return then ? (past[past.length - 1].close / then.close - 1) * 100 : null;
}

/** What funds of the same kind did on average. */
export function peersOver(fund: Security, days: number): number {
  const returns = securities
    .filter(({ kind }) => kind === fund.kind)
    .flatMap((one) => returnOver(one, days) ?? []);
  return returns.reduce((sum, value) => sum + value, 0) / returns.length;
}

/** The ten largest positions; together they stay within what the fund holds in shares. */
export function stocksOf(fund: Security) {
  const shares = securities.filter(({ kind }) => kind === 'cn');
  const start = Math.floor(chance(`${fund.code} stocks`) * (shares.length - 12));
  return shares.slice(start, start + 10).map((stock, index) => ({ stock, ratio: 9.2 - 0.7 * index }));
}

/** Yearly volatility and the deepest fall of the last year, in per cent. */
export function riskOf(security: Security) {
  const days = pastDays(security).slice(-250);
  const moves = days.map(({ close, previousClose }) => Math.log(close / previousClose));
  const mean = moves.reduce((sum, move) => sum + move, 0) / moves.length;
  const variance = moves.reduce((sum, move) => sum + (move - mean) ** 2, 0) / moves.length;
  const volatility = Math.sqrt(variance * 250) * 100;
  let [top, deepest] = [0, 0];
  for (const { close } of days) {
    top = Math.max(top, close);
    deepest = Math.min(deepest, close / top - 1);
  }
  return { volatility, maxDrawdown: deepest * 100, sharpe: (mean * 250 * 100 - 1.5) / volatility || 0 };
}

/** How often a holding of so many days would have gained, and how much on average. */
export function backtest(security: Security, days: number) {
  const closes = pastDays(security).map(({ close }) => close);
  const gains = closes.slice(0, -days).map((close, index) => closes[index + days] / close - 1);
  if (!gains.length) return { winRate: null, change: null };
  return {
    winRate: (gains.filter((gain) => gain > 0).length / gains.length) * 100,
    change: (gains.reduce((sum, gain) => sum + gain, 0) / gains.length) * 100,
  };
}

export const quarterEnds = (count: number): string[] => {
  const now = new Date();
  return Array.from({ length: count }, (_, back) => {
    const end = new Date(Date.UTC(now.getFullYear(), now.getMonth() - (now.getMonth() % 3) - 3 * back, 0));
    return end.toISOString().slice(0, 10);
  }).reverse();
};

export const dayText = (back: number) => dateText(tradingDay(back)).replace(/(....)(..)(..)/, '$1-$2-$3');
