/*
 * Bundles the market's data functions into one object on `window`, so that a test can call them in
 * a page by name. The roads written out here chain what a screen would chain: build the request,
 * send it, and turn the raw reply into what is shown. The ones that change a portfolio end in
 * `failureOf`, which gives null or a message; the plain loaders are passed on as they are.
 * Arguments and results cross into the page and back, so they have to be plain data.
 */
import * as sectors from '~/market/data/api/customSectors';
import { buildDistribution, buildSummaryCards } from '~/market/data/api/holdingAnalysis';
import { normalizeHoldings } from '~/market/data/api/holdingRecords';
import { listHotStocks, loadShortReasons } from '~/market/data/api/hotStocks';
import { listHotEvents } from '~/market/data/api/hotTopics';
import { listPopularStocks } from '~/market/data/api/mobileMarketApi';
import { normalizeWatchlistItems } from '~/market/data/api/normalizeWatchlistItems';
import * as records from '~/market/data/api/portfolioRecords';
import * as bodies from '~/market/data/api/portfolioRequests';
import * as portfolios from '~/market/data/api/portfolios';
import { loadFundHolderStructure, reportGatewayCommand } from '~/market/data/api/reportGateway';

type Portfolio = records.Portfolio;
/**
 * Taken from the builder itself, so a change to what it accepts shows up as a type error in the
 * tests.
 */
type Flow = Parameters<typeof bodies.buildHoldingFlowRow>[0];

/**
 * Reads the failure from a reply that has arrived. A promise that rejects isn't caught here and
 * rejects for the caller too.
 */
const failureOf = async (reply: Promise<unknown>) => records.replyFailureMessage(await reply);

/** The roads that market screens take, each as far as the page sees it. */
const roads = {
  // The watchlist is the user's first custom sector, so its id has to be fetched before its
  // elements. `adjustWatchlist` finds it the same way, which is why both work on the same list.
  async watchlist() {
    const sectorId = await sectors.firstCustomSectorId();
    return normalizeWatchlistItems(
      await sectors.getSectorElements({ sectorId, date: bodies.todayYmd() }),
    ).map(({ code }) => code);
  },
  async adjustWatchlist(addList: string[], removeList: string[]) {
    const sectorId = await sectors.firstCustomSectorId();
    // With `addTop` false, added codes go to the end of the list.
    const change = { sectorId, addList, removeList, addTop: false, source: 'assets-watchlist' };
    return sectors.parseSectorReply(await sectors.adjustSectorElements(change));
  },
  portfolios: async () => records.normalizePortfolios(await portfolios.listPortfolios()),
  async holdings(portfolio: Portfolio) {
    // Neither request needs the other's answer, so they run side by side. The performance is used
    // twice: for the rows, beside the report, and for the summary cards.
    const [report, performancePayload] = await Promise.all([
      portfolios.getHoldingReport(bodies.buildHoldingReportRequest(portfolio)),
      portfolios.getPortfolioPerformance(bodies.buildPerformanceRequest(portfolio)),
    ]);
    // The worth is the first card's text made a number again, so 1,234,567.89 has to lose its
    // commas first. Without cards the result is NaN, which no comparison in a test will accept.
    const cards = buildSummaryCards(performancePayload);
    return {
      holdings: normalizeHoldings(report, { performancePayload }),
      worth: Number(cards?.[0].value.replace(/,/g, '')),
    };
  },
  shares: async (portfolio: Portfolio) =>
    buildDistribution(await portfolios.getAssetAllocation(bodies.buildDistributionRequest(portfolio))),
  trade: (portfolio: Portfolio, flow: Flow) =>
    failureOf(
      portfolios.changeHoldingFlows([bodies.buildHoldingFlowRow(flow)], {
        portfolioId: portfolio.id,
        portfolioChangeDate: bodies.todayYmd(),
      }),
    ),
  // A portfolio carries its id as it was listed, but this request takes a number, as does the
  // deletion below.
  setCashRule: (portfolio: Portfolio, calcCashFlag: boolean) =>
    failureOf(portfolios.saveCashSettings({ portfolioId: Number(portfolio.id), calcCashFlag })),
  // Takes two steps: an empty portfolio is made, then filled with one holding and some cash. If
  // the first step is refused, `made` has no id, and the second is sent without one; the message
  // returned is the second step's in either case.
  async create(portfolioName: string) {
    const made = records.parseCreatedPortfolio(await portfolios.createPortfolio({ portfolioName }));
    const lines = bodies.buildHoldingChangeRows({
      currency: 'CNY',
      cash: 10,
      rows: [{ code: '600519.SH', name: '贵州茅台', quantity: 100, cost: 1682.5 }],
      changeDate: bodies.todayYmd(),
    });
    return failureOf(portfolios.changeHoldings(lines, made?.id));
  },
  remove: ({ id }: Portfolio) => failureOf(portfolios.deletePortfolio({ portfolioId: Number(id) })),
  listHotEvents,
  listHotStocks,
  listPopularStocks,
  loadShortReasons,
  loadFundHolderStructure,
  reportGatewayCommand,
};

/**
 * Derived from the object, so a new road is at once known to the tests with its arguments and
 * result.
 */
export type Roads = typeof roads;

declare global {
  interface Window {
    roads: Roads;
  }
}

window.roads = roads;
