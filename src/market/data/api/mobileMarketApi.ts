import { listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { mobileSiteOrigin } from '~/app/base/settings';
import { request, requestOther } from '~/app/net/requestLayer';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import { reportLanguage } from './reportGateway';

const BASE = '/Mob.Qarn.Web/api';
const FORM = 'application/x-www-form-urlencoded; charset=UTF-8';

const askDividends = (query: string) => (zoltCode: string) =>
  request({
    url: `${BASE}/kv5DividendInfo/${query}`,
    method: 'POST',
    params: { zoltCode, lan: 'cn' },
    retryOnSessionError: true,
  });

export const getDividendOverview = askDividends('queryCALCOverviewDividendInfos');
export const getCashDividends = askDividends('queryCALCCashDividendInfos');
export const getFinanceStatics = askDividends('queryCALCFinanceStaticsInfos');

/** The market as this service names it: Hong Kong, overseas or mainland. */
function stockFlagOf(zoltCode: string, marketType: unknown): 'H' | 'O' | 'A' {
  const code = zoltCode.trim().toUpperCase();
  const market = textOf(marketType).toUpperCase();
  if (code.endsWith('.HK') || market.includes('HK') || ['38', '47'].includes(market)) return 'H';
  return /\.(O|N|A|US)$/.test(code) || /US|CONCEPT/.test(market) || market === '64' ? 'O' : 'A';
}

/** What banks and brokers think of a share. */
export async function getInstitutionViewpoints({
  zoltCode,
  marketType,
  lan = reportLanguage(),
}: {
  zoltCode: string;
  marketType?: unknown;
  lan?: string;
}): Promise<unknown> {
  const reply = await requestOther({
    url: `${BASE}/instViewPoint/queryInstViewPointInfos`,
    method: 'POST',
    headers: { 'Content-Type': FORM },
    params: new URLSearchParams({ zoltCode, stockFlag: stockFlagOf(zoltCode, marketType), lan }).toString(),
    credentials: 'include',
    useGlobalController: false,
    retryOnSessionError: true,
  });
  if (recordOf(reply).isSuccess !== true) throw new Error('Institution view data unavailable');
  return reply;
}

export interface PopularStockRank {
  zoltCode: string;
  heat: number;
  ranking: number;
}

/** All mainland shares. */
const RANKED_SECTOR = 'a001010100000000';

/** The shares that most people look at, the first one first. */
export async function listPopularStocks(): Promise<PopularStockRank[]> {
  const response = await fetch(`${mobileSiteOrigin}${BASE}/getStockRankingBySectors`, {
    method: 'POST',
    headers: { 'Content-Type': FORM },
    body: new URLSearchParams({ sessionId: resolveSessionId(), sectors: RANKED_SECTOR }).toString(),
  });
  if (!response.ok) throw new Error(`POPULAR_ASSET_STOCKS_HTTP_${response.status}`);
  const { status, data } = recordOf(await response.json());
  if (numberOf(status) !== 0) return [];
  const stocks = new Map<string, PopularStockRank>();
  for (const { zoltCode, heat, ranking } of listOf(data).map(recordOf)) {
    const code = textOf(zoltCode).toUpperCase();
    if (!code || stocks.has(code)) continue;
    stocks.set(code, { zoltCode: code, heat: Number(heat), ranking: Number(ranking) });
  }
  return [...stocks.values()].sort((a, b) => a.ranking - b.ranking);
}
