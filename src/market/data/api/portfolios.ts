import { callService } from '~/app/net/callService';
import { postForReply } from './postForReply';

const PMS = '/api/assets/pms';
const CASH_SETTINGS = '/api/assets/usercenter/portfolio-cash-settings';

const read = (_data: unknown, reply: unknown) => reply;

/** Asks by POST, changes nothing, and rejects when it fails: an empty answer would look like an empty portfolio. */
const ask = (path: string, body: object): Promise<unknown> =>
  callService({ url: `${PMS}${path}`, method: 'POST', params: body, repeats: true, read });

export const listPortfolios = (query: object = {}): Promise<unknown> =>
  callService({ url: `${PMS}/portfolio/list`, params: query, read });

export const createPortfolio = (portfolio: { portfolioName: string }): Promise<unknown> =>
  postForReply(`${PMS}/portfolio/create`, portfolio);

export const deletePortfolio = (portfolio: { portfolioId: string | number }): Promise<unknown> =>
  postForReply(`${PMS}/portfolio/delete`, portfolio);

function withQuery(path: string, parts: Record<string, string | number | undefined>): string {
  const query = Object.entries(parts)
    .filter(([, value]) => value !== undefined && value !== '')
    .map(([name, value]) => `${name}=${encodeURIComponent(String(value))}`);
  return query.length ? `${PMS}${path}?${query.join('&')}` : `${PMS}${path}`;
}

/** The rows come from `buildHoldingChangeRows`. */
export const changeHoldings = (rows: readonly object[], portfolioId?: string | number): Promise<unknown> =>
  postForReply(withQuery('/holding/change', { portfolioId }), rows);

/** The rows come from `buildHoldingFlowRow`. */
export const changeHoldingFlows = (
  rows: readonly object[],
  { portfolioId, portfolioChangeDate }: { portfolioId?: string | number; portfolioChangeDate?: string } = {},
): Promise<unknown> =>
  postForReply(withQuery('/holding/flow-change', { portfolioId, portfolioChangeDate }), rows);

export const getHoldingReport = (body: object): Promise<unknown> => ask('/holding/report', body);

export const getPortfolioPerformance = (body: object): Promise<unknown> =>
  ask('/indicator/performance', body);

export const getAssetAllocation = (body: object): Promise<unknown> =>
  ask('/indicator/asset-allocation', body);

export const getFactorAnalysis = (body: object): Promise<unknown> => ask('/indicator/factor-analysis', body);

/** Whether trades in a portfolio move its cash. */
export const getCashSettings = (): Promise<unknown> => callService({ url: CASH_SETTINGS, read });

export const saveCashSettings = ({
  portfolioId,
  calcCashFlag,
}: {
  portfolioId: string | number;
  calcCashFlag: unknown;
}): Promise<unknown> => postForReply(CASH_SETTINGS, { portfolioId, calcCashFlag });
