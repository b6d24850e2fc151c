import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { isSuccess } from '~/app/base/records/isSuccess';
import { request, requestGet } from '~/app/net/requestLayer';

/** Links connect advisors with their clients; all of it lies under this path. */
const BASE = '/aggregation/upstream/api/v0/link';

/** Whole numbers without leading zeros; they become part of an address. */
export const isRelationshipId = (value: string): boolean => /^[1-9]\d*$/.test(value);

export const getFromLink = (path: string, params?: Record<string, unknown>, options?: object) =>
  requestGet<ApiEnvelope>({ url: `${BASE}${path}`, params, useGlobalController: false, ...options });

/** Writes are never repeated with a new session: the service may have done them already. */
export async function postToLink(path: string, params: object, base = BASE): Promise<unknown> {
  const reply = await request<ApiEnvelope>({
    url: `${base}${path}`,
    method: 'POST',
    params,
    retryOnSessionError: false,
    swallowHttpError: false,
    useGlobalController: false,
  });
  return dataOf(reply);
}

const REMARK_LENGTH = 30;

/** Advisors and clients give each other names that only they themselves see. */
export async function renameContact(
  targetType: 'DIGITAL_HUMAN' | 'USER',
  targetId: string,
  remark: string,
): Promise<void> {
  const remarkName = remark.trim();
  if (!isRelationshipId(targetId) || [...remarkName].length > REMARK_LENGTH)
    throw new Error('Invalid remark');
  if ((await postToLink('/contacts/remark', { targetType, targetId, remarkName })) !== true)
    throw new Error('Rename failed');
}

/** `code` may be missing; one that is there must tell of success. */
export function dataOf(reply: ApiEnvelope | null | undefined): unknown {
  const isFine = reply && (reply.code === undefined ? reply.success !== false : isSuccess(reply));
  if (!isFine) throw new Error('Digital human request failed');
  return reply.data;
}

/** Services wrap their lists in up to two envelopes. */
export function listIn(value: unknown): Record<string, unknown>[] {
  for (let level = value, depth = 0; depth < 3 && level; depth += 1) {
    if (Array.isArray(level)) return level as Record<string, unknown>[];
    const { data, list, items, records } = level as Record<string, unknown>;
    level = data ?? list ?? items ?? records;
  }
  return [];
}
