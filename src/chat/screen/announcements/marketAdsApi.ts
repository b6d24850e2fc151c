import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { request, requestGet } from '~/app/net/requestLayer';

/** The code of the notice that the daily points have ended. */
export const STOP_POINT_NOTICE = 'STOP_POINT_NOTICE';

/** Something that the user hasn't read yet, named by its code. */
export interface MarketAd {
  code?: string;
  /** See `classifyAdDetail`. */
  detail?: unknown;
}

export async function listMarketAds(): Promise<MarketAd[]> {
  const reply = await requestGet<ApiEnvelope>({ url: '/api/market-ads/list', useGlobalController: false });
  return Array.isArray(reply?.data) ? reply.data.map(Object) : [];
}

/** A mark that fails isn't repeated: the user sees the ad once more. */
export const markMarketAdsRead = (codes: string[]): Promise<unknown> =>
  request({ url: '/api/market-ads/read-batch', method: 'POST', params: { codes } });
