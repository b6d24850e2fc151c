import { type Fields, isRecord, listOf, recordOf, textOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { commandCode } from '~/market/data/client/commandCode';
import { reportLanguage } from '~/market/data/api/reportGateway';
import { fundNumber } from '../fundFigures';
import { fundDetailOf, fundListOf, postFundPage } from './fundPageClient';

const isFilled = (record: unknown) =>
  isRecord(record) && Object.values(record).some((value) => value !== null && value !== '');
const filled = (list: unknown[]): Fields[] => list.filter(isFilled).map(recordOf);

/** Two figures side by side: the fund's and its peers', or the plain plan's and the smart one's. */
export interface FundFigureRow {
  period: string;
  values: [number | null, number | null];
}

const hasFigure = ({ values }: FundFigureRow) => values.some((value) => value !== null);

export type PerformanceTab = 'periodic' | 'annual' | 'aip';

// The periods' names are the same for all readers.
const PERIODS = [
  ['近1周', 'Week'],
  ['近1月', 'Month'],
  ['近3月', 'ThreeMonth'],
  ['近6月', 'SixMonth'],
  ['近1年', 'Year'],
] as const;
const PLANS = [
  ['近6月', 'latest6MonthBenifit'],
  ['近1年', 'latestYearBenifit'],
  ['近3年', 'latest3YearBenifit'],
  ['近5年', 'latest5YearBenifit'],
] as const;

export const parsePerformance: Record<PerformanceTab, (reply: unknown) => FundFigureRow[]> = {
  periodic(reply) {
    const found = fundDetailOf(reply);
    const rows = PERIODS.map(([period, name]): FundFigureRow => {
      const own = name[0].toLowerCase() + name.slice(1);
      return { period, values: [fundNumber(found[`${own}Change`]), fundNumber(found[`same${name}Change`])] };
    });
    return rows.some(hasFigure) ? rows : [];
  },
  annual: (reply) =>
    filled(fundListOf(reply))
      .map(({ year, annualReturn, sameAnnualReturn }): FundFigureRow => ({
        period: textOf(year) && `${textOf(year)}年`,
        values: [fundNumber(annualReturn), fundNumber(sameAnnualReturn)],
      }))
      .filter((row) => row.period && hasFigure(row)),
  aip(reply) {
    const { commIndex, strategyIndex } = fundDetailOf(reply);
    return PLANS.map(([period, name]): FundFigureRow => ({
      period,
      values: [fundNumber(recordOf(commIndex)[name]), fundNumber(recordOf(strategyIndex)[name])],
    })).filter(hasFigure);
  },
};

const PATHS = { periodic: '/marketdata/detail', annual: '/annual-return/list', aip: '/aip-income/info' };

export const fundPerformance = forAccount((zoltCode: string, tab: PerformanceTab) => async (signal) => {
  const code = commandCode(zoltCode);
  return code ? parsePerformance[tab](await postFundPage({ path: PATHS[tab], fundCode: code, signal })) : [];
});

export const riskIndicators = [
  { key: 'sharpe', peerKey: 'sameSharpe', words: 'Sharpe', unit: 'ratio', isHigherBetter: true },
  {
    key: 'maxDrawdown',
    peerKey: 'sameMaxDrawdown',
    words: 'MaxDrawdown',
    unit: 'percent',
    isHigherBetter: false,
  },
  {
    key: 'volatility',
    peerKey: 'sameVolatility',
    words: 'Volatility',
    unit: 'percent',
    isHigherBetter: false,
  },
] as const;

/** In the order of `riskIndicators`: the fund's figure and its peers'. */
export const fundRisks = forAccount((zoltCode: string) => async (signal): Promise<FundFigureRow[]> => {
  const code = commandCode(zoltCode);
  if (!code) return [];
  const found = fundDetailOf(await postFundPage({ path: '/risk-index', fundCode: code, signal }));
  const rows = riskIndicators.map(({ key, peerKey }): FundFigureRow => ({
    period: key,
    values: [fundNumber(found[key]), fundNumber(found[peerKey])],
  }));
  return rows.some(hasFigure) ? rows : [];
});

const HOLDING_PERIODS = [
  ['1Y', 'year'],
  ['2Y', 'twoYear'],
  ['3Y', 'threeYear'],
] as const;

/** How often a holding would have gained, and how much. */
export const fundBacktest = forAccount((zoltCode: string) => async (signal): Promise<FundFigureRow[]> => {
  const code = commandCode(zoltCode);
  if (!code) return [];
  const found = fundDetailOf(await postFundPage({ path: '/marketdata/back-test', fundCode: code, signal }));
  return HOLDING_PERIODS.map(([period, name]) => ({
    period,
    values: [fundNumber(found[`${name}WinRate`]), fundNumber(found[`${name}Change`])],
  }));
});

export interface FundHoldings {
  reportDate: string;
  assetAllocation: { name: string; ratio: number | null }[];
  stocks: { code: string; name: string; holdingRatio: number | null }[];
  bonds: { name: string; holdingRatio: number | null; changeFromPreviousPeriod: number | null }[];
  /** A part didn't come: the next visit asks again. */
  isIncomplete: boolean;
}

const valueOf = <Value>(result: PromiseSettledResult<Value>): Value | undefined =>
  result.status === 'fulfilled' ? result.value : undefined;

export const fundHoldings = forAccount(
  (zoltCode: string, language: string) =>
    async (signal): Promise<FundHoldings | null> => {
      const code = commandCode(zoltCode);
      if (!code) return null;
      const parts = await Promise.allSettled([
        postFundPage({ path: '/hold-config', fundCode: code, lan: language, signal }).then(fundDetailOf),
        postFundPage({ path: '/hold-stock/list', fundCode: code, lan: language, signal }).then(fundListOf),
        postFundPage({ path: '/hold-bond/list', fundCode: code, lan: language, signal }).then(fundListOf),
      ]);
      const [config, stockList, bondList] = parts;
      const isIncomplete = parts.some(({ status }) => status === 'rejected');
      const { reportDate, assetConfigList } = valueOf(config) ?? {};
      const stocks = filled(valueOf(stockList) ?? []).map(({ stockCode, stockName, navRatio }) => ({
        code: textOf(stockCode).toUpperCase(),
        name: textOf(stockName),
        holdingRatio: fundNumber(navRatio),
      }));
      const bonds = filled(valueOf(bondList) ?? []).map(({ bondName, navRatio, threeMonthChange }) => ({
        name: textOf(bondName),
        holdingRatio: fundNumber(navRatio),
        changeFromPreviousPeriod: fundNumber(threeMonthChange),
      }));
      if (!stocks.length && !bonds.length) {
        if (isIncomplete) throw new Error('FUND_HOLDINGS_FAILED');
        return null;
      }
      const assetAllocation = filled(listOf(assetConfigList)).map(({ assetName, assetRatio }) => ({
        name: textOf(assetName),
        ratio: fundNumber(assetRatio),
      }));
      return { reportDate: textOf(reportDate), assetAllocation, stocks, bonds, isIncomplete };
    },
  { keeps: (holdings) => !holdings?.isIncomplete },
);

export interface FundProfile {
  /** 2015-02-28. */
  fundStartDate: string;
  /** In hundred millions. */
  latestScale: number | null;
  scaleHistory: { date: string; value: number }[];
  isIncomplete: boolean;
}

const MOST_REPORTS = 12;

export const fundProfile = forAccount(
  (zoltCode: string) =>
    async (signal): Promise<FundProfile | null> => {
      const code = commandCode(zoltCode);
      if (!code) return null;
      const [summary, scales] = await Promise.allSettled([
        postFundPage({ path: '/fund/summary', fundCode: code, lan: reportLanguage(), signal }).then(
          fundDetailOf,
        ),
        postFundPage({ path: '/scale-change/list', fundCode: code, signal }).then(fundListOf),
      ]);
      if (summary.status === 'rejected' && scales.status === 'rejected')
        throw new Error('FUND_PROFILE_FAILED');
      const facts = valueOf(summary) ?? {};
      const scaleHistory = filled(valueOf(scales) ?? [])
        .flatMap(({ reportDate, fundScale }) => {
          const [date, value] = [textOf(reportDate), fundNumber(fundScale)];
          return date && value !== null ? [{ date, value }] : [];
        })
        .sort((one, other) => (one.date < other.date ? -1 : 1))
        .slice(-MOST_REPORTS);
      const fundStartDate = textOf(facts.fundStartDate);
      const latestScale = fundNumber(facts.latestScale);
      if (!fundStartDate && latestScale === null && !scaleHistory.length) return null;
      const isIncomplete = summary.status === 'rejected' || scales.status === 'rejected';
      return { fundStartDate, latestScale, scaleHistory, isIncomplete };
    },
  { keeps: (profile) => !profile?.isIncomplete },
);

/** Whole years since a fund began, and the days after the last anniversary. */
export function fundAge(start: string, now = new Date()): { years: number; days: number } | null {
  const [, year, month, day] = (/^(\d{4})-(\d{2})-(\d{2})$/.exec(start.trim()) ?? []).map(Number);
  const begun = new Date(year, month - 1, day);
  if (!(begun <= now) || begun.getMonth() !== month - 1) return null;
  const anniversary = (years: number) => new Date(year + years, month - 1, day);
  const passed = now.getFullYear() - year;
  const years = anniversary(passed) > now ? passed - 1 : passed;
  const dayNumber = (date: Date) =>
    Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()) / 86_400_000;
  return { years, days: dayNumber(now) - dayNumber(anniversary(years)) };
}
