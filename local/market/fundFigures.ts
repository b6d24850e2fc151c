import { chance } from './chance';
import { daysBetween, pastDays } from './history';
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

const monthsAgo = (months: number) => {
  const day = new Date();
  day.setUTCMonth(day.getUTCMonth() - months);
  return day;
};
const PERIODS = {
  week: () => new Date(Date.now() - 7 * 86_400_000),
  month: () => monthsAgo(1),
  threeMonth: () => monthsAgo(3),
  sixMonth: () => monthsAgo(6),
  year: () => monthsAgo(12),
  threeYear: () => monthsAgo(36),
  fiveYear: () => monthsAgo(60),
  thisYear: () => new Date(Date.UTC(new Date().getUTCFullYear(), 0, 1)),
};
type FundPeriod = keyof typeof PERIODS;

/** In per cent, from the first trading day of a period to the last full one. */
export function returnOf(security: Security, period: FundPeriod): number {
  const days = daysBetween(security, dateText(PERIODS[period]().getTime()));
  return days.length ? (days[days.length - 1].close / days[0].close - 1) * 100 : 0;
}

/** Null for years before the first day that is known. */
export function returnOfYear(security: Security, year: number): number | null {
  const days = daysBetween(security, `${year}0101`, `${year}1231`);
  return days.length > 200 ? (days[days.length - 1].close / days[0].previousClose - 1) * 100 : null;
}

/** What funds of the same kind did on average. */
export function peersDid(fund: Security, did: (one: Security) => number | null): number {
  const returns = securities.filter(({ kind }) => kind === fund.kind).flatMap((one) => did(one) ?? []);
  return returns.reduce((sum, value) => sum + value, 0) / returns.length;
}

/** How much of it is in shares, in per cent. */
export function equityOf({ code, kind, name }: Security): number {
  if (kind === 'money') return 0;
  return name.includes('债') ? 15 : 70 + 20 * chance(`${code} equity`);
}

/** Where funds buy that don't at home. */
const FOREIGN: Partial<Record<Security['kind'], Security['kind']>> = { etfhk: 'hk', etfus: 'us' };

/** The ten largest positions; together they stay within what the fund holds in shares. */
export function stocksOf(fund: Security) {
  const equity = equityOf(fund);
  if (!equity) return [];
  const market = FOREIGN[fund.kind] ?? 'cn';
  const shares = securities.filter(({ kind }) => kind === market);
  const start = Math.floor(chance(`${fund.code} stocks`) * (shares.length - 12));
  const part = Math.min(1, equity / 70);
  return shares
    .slice(start, start + 10)
    .map((stock, index) => ({ stock, ratio: part * (9.2 - 0.7 * index) }));
}

const COMPANIES = [
  { id: '易方达', zh: '易方达基金管理有限公司', en: 'E Fund Management' },
  { id: '招商', zh: '招商基金管理有限公司', en: 'China Merchants Fund Management' },
  { id: '中欧', zh: '中欧基金管理有限公司', en: 'Zhong Ou Asset Management' },
  { id: '天弘', zh: '天弘基金管理有限公司', en: 'Tianhong Asset Management' },
];

export const fundCompanyById = (id: unknown) => COMPANIES.find((company) => company.id === id);

/** Most funds bear its name; others are everybody's. */
export const fundCompanyOf = ({ code, name }: Security) =>
  COMPANIES.find(({ id }) => name.startsWith(id)) ??
  COMPANIES[Math.floor(COMPANIES.length * chance(`${code} company`))];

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
