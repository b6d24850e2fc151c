/*
 * Turns calls about orders, points and plans into requests and passes on the envelope that comes
 * back. Most functions go through the local `post` and `get`, while the two point reads that take
 * `CallOptions` use `requestGet`, so that their caller can hand in a signal. Nothing is kept
 * between calls.
 */
import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { requestGet, requestOther, type RequestGetOptions } from '~/app/net/requestLayer';
import { pointsEnvelope } from './apiEnvelopes';
import { pathSegment } from './pathSegment';

/** Orders, points and subscriptions. Answers come as the services send them; failed requests reject. */

type Reply = Promise<ApiEnvelope<Record<string, unknown>>>;

const post = (url: string, params: object): Reply => requestOther({ url, method: 'POST', params });
const get = (url: string): Reply => requestOther({ url, method: 'GET' });

/**
 * An order number that is empty, "." or ".." makes `pathSegment` throw before a request is made.
 * The callers below aren't async, so this is a direct exception and not a rejected promise.
 */
const orderUrl = (orderNo: string, action: string) =>
  `/aggregation/api/order/${pathSegment(orderNo)}/${action}`;

/** Takes a whole order, or the code of a product. */
export const createOrder = (order: Record<string, unknown> | string, payChannel = 'WECHAT'): Reply =>
  post(
    '/aggregation/api/order/create',
    typeof order === 'string' ? { productCode: order, payChannel } : order,
  );

/**
 * The service gets the page as `current`: `{ pageNo: 3, pageSize: 20 }` is sent as `{ current: 3,
 * pageSize: 20 }`. If both names are given, `currentPage` wins, even when it is 0.
 */
export const listOrders = ({
  currentPage,
  pageNo,
  pageSize,
}: {
  currentPage?: number;
  pageNo?: number;
  pageSize?: number;
}): Reply => post('/aggregation/api/order/list', { current: currentPage ?? pageNo, pageSize });

export const getOrderPayStatus = (orderNo: string): Reply => get(orderUrl(orderNo, 'pay-status'));
export const getOrderPayUrl = (orderNo: string): Reply => get(orderUrl(orderNo, 'pay-url'));
export const cancelOrder = (orderNo: string): Reply => post(orderUrl(orderNo, 'cancel'), {});
export const getRechargeStatus = (): Reply => get('/aggregation/api/order/recharge-status');

type CallOptions = Pick<RequestGetOptions, 'signal' | 'useGlobalController'>;

export const getPointDetails = async (options?: CallOptions): Reply =>
  pointsEnvelope(await requestGet({ ...options, url: '/api/point/details' }));

export const getPointsBalance = (options?: CallOptions): Promise<ApiEnvelope<{ totalBalance?: number }>> =>
  requestGet({ ...options, url: '/api/v1/points/balance/type-summary' });

/**
 * The default applies only when the argument is left out: `{ pageNum: 2 }` goes out without a page
 * size.
 */
export const listPointsRecords = (params: object = { pageNum: 1, pageSize: 20 }): Reply =>
  post('/api/v1/points/records', params);

export const listPointsComponents = (params: object = { current: 1, pageSize: 20 }): Reply =>
  post('/api/v1/points/components', params);

export const subscribePlan = (priceCode: string): Reply => post('/api/subscription/plan', { priceCode });
