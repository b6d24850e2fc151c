import {
  buildDistribution,
  buildPnlContributors,
  buildStyleFactors,
  buildSummaryCards,
  computePositionLevel,
  type DistributionEntry,
  type PnlContributor,
  type StyleFactorExposure,
  type SummaryCard,
} from '~/market/data/api/holdingAnalysis';
import { type HoldingRecord, normalizeHoldings } from '~/market/data/api/holdingRecords';
import { numberLocale } from '~/market/data/api/holdingTexts';
import type { Portfolio } from '~/market/data/api/portfolioRecords';
import {
  buildDistributionRequest,
  buildHoldingReportRequest,
  buildPerformanceRequest,
  buildPortfolioRequestBase,
} from '~/market/data/api/portfolioRequests';
import {
  getAssetAllocation,
  getFactorAnalysis,
  getHoldingReport,
  getPortfolioPerformance,
} from '~/market/data/api/portfolios';
import { inTime } from '~/market/data/client/queryTable';

export type AllocationTab = 'industry' | 'category';

/** What can't be had is missing; what simply has no entries is empty. */
export interface PortfolioAnalysis {
  metrics?: SummaryCard[];
  /** The cash is one of them. */
  holdings?: HoldingRecord[];
  contributors?: PnlContributor[];
  styleFactors?: StyleFactorExposure[];
  /** Grows as the reader opens further tabs. */
  allocations: Map<AllocationTab, DistributionEntry[]>;
  /** Everything that was asked for has been answered. */
  isComplete: boolean;
}

export const loadAllocation = async (
  portfolio: Portfolio,
  tab: AllocationTab,
): Promise<DistributionEntry[]> =>
  buildDistribution(await getAssetAllocation(buildDistributionRequest(portfolio, tab))) ?? [];

/** One that hangs keeps the others waiting no longer than this. */
const LIMIT_MS = 10_000;

/** Asks for everything at once; one refusal costs only its own part. Amounts come in the portfolio's currency. */
export async function loadPortfolioAnalysis(portfolio: Portfolio): Promise<PortfolioAnalysis> {
  const inItsTime = <Reply>(answer: Promise<Reply>) => inTime(answer, 'PORTFOLIO_TIMEOUT', LIMIT_MS);
  const [performance, report, industry, factors] = await Promise.allSettled([
    inItsTime(getPortfolioPerformance(buildPerformanceRequest(portfolio))),
    inItsTime(getHoldingReport(buildHoldingReportRequest(portfolio))),
    inItsTime(loadAllocation(portfolio, 'industry')),
    inItsTime(getFactorAnalysis(buildPortfolioRequestBase(portfolio))),
  ]);
  const valueOf = <Value>(result: PromiseSettledResult<Value>) =>
    result.status === 'fulfilled' ? result.value : undefined;
  const read = <Value>(result: PromiseSettledResult<unknown>, build: (reply: unknown) => Value) =>
    result.status === 'fulfilled' ? build(result.value) : undefined;

  const holdings = read(report, (reply) =>
    normalizeHoldings(reply, { performancePayload: valueOf(performance), numberLocale: numberLocale() }),
  );
  return {
    metrics: read(performance, (reply) => buildSummaryCards(reply, read(report, computePositionLevel)) ?? []),
    holdings,
    // The report alone knows only what each position made today.
    contributors:
      holdings && performance.status === 'fulfilled'
        ? (buildPnlContributors(holdings, portfolio.currency) ?? [])
        : undefined,
    styleFactors: read(factors, (reply) => buildStyleFactors(reply) ?? []),
    allocations: new Map(industry.status === 'fulfilled' ? [['industry', industry.value]] : []),
    isComplete: [performance, report, industry, factors].every(({ status }) => status === 'fulfilled'),
  };
}
