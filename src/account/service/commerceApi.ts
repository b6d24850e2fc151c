import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { type Fields, recordOf } from '~/app/base/records/read';
import { assertWriteConfirmed } from '~/app/net/assertWriteConfirmed';
import { callService, type ServiceCall } from '~/app/net/callService';
import { requestGet, requestOther, type RequestGetOptions } from '~/app/net/requestLayer';
import { pointsEnvelope } from '~/chat/engine/services/apiEnvelopes';
import { pathSegment } from '~/chat/engine/services/pathSegment';

// Orders, points and subscriptions. Failed requests reject, and so do refusals.

/** Lists come as arrays, with or without an envelope. */
const content = (data: unknown, reply: unknown): unknown =>
  typeof data === 'object' && data !== null ? data : reply;

const call = (url: string, parts: Partial<ServiceCall<unknown>> = {}): Promise<unknown> =>
  callService({ url, send: requestOther, read: content, ...parts });

/** For what changes something: after an expired session the next try works, this one isn't repeated. */
const write = async (url: string, params: object): Promise<Fields> =>
  recordOf(await call(url, { method: 'POST', params }));

/** Lists are asked for by POST, too. */
const list = (url: string, params: object): Promise<unknown> =>
  call(url, { method: 'POST', params, repeats: true });

const ORDERS = '/aggregation/api/order';
const orderUrl = (orderNo: string, action: string) => `${ORDERS}/${pathSegment(orderNo)}/${action}`;

/** Takes a whole order, or the code of a product. */
export const createOrder = (order: Fields | string, payChannel = 'WECHAT'): Promise<Fields> =>
  write(`${ORDERS}/create`, typeof order === 'string' ? { productCode: order, payChannel } : order);

export const listOrders = ({
  currentPage,
  pageSize,
}: {
  currentPage: number;
  pageSize: number;
}): Promise<unknown> => list(`${ORDERS}/list`, { current: currentPage, pageSize });

const read = async (url: string): Promise<Fields> => recordOf(await call(url));

export const getOrderPayStatus = (orderNo: string): Promise<Fields> => read(orderUrl(orderNo, 'pay-status'));
export const getOrderPayUrl = (orderNo: string): Promise<Fields> => read(orderUrl(orderNo, 'pay-url'));
export const cancelOrder = (orderNo: string): Promise<Fields> => write(orderUrl(orderNo, 'cancel'), {});
export const getRechargeStatus = (): Promise<Fields> => read(`${ORDERS}/recharge-status`);

type CallOptions = Pick<RequestGetOptions, 'signal' | 'useGlobalController'>;

export const getPointDetails = async (options?: CallOptions): Promise<ApiEnvelope<Fields>> =>
  pointsEnvelope(await requestGet({ ...options, url: '/api/point/details' }));

export const listPointsRecords = (params: object = { pageNum: 1, pageSize: 20 }): Promise<unknown> =>
  list('/api/v1/points/records', params);

export const listPointsComponents = (params: object = { current: 1, pageSize: 20 }): Promise<unknown> =>
  list('/api/v1/points/components', params);

/** Money follows from it: silence is no yes. */
export const subscribePlan = async (priceCode: string): Promise<void> => {
  const read = (_data: unknown, reply: unknown) => assertWriteConfirmed(reply);
  await call('/api/subscription/plan', { method: 'POST', params: { priceCode }, read });
};
