/*
 * Shared shapes of the answers and the checks that handlers put before their own work.
 */
import { Reply, signedIn, type Call, type Handler } from '../service';
import type { User } from '../world';
import { hasLinks } from './cards';

export const done = (data: unknown) => ({ code: 0, success: true, message: 'success', data });

export const refused = (status: number, message: string) =>
  new Reply(status, { code: status, success: false, message, data: null });

/**
 * A missing body becomes an empty object, so fields can be read without a check.
 */
export const fieldsOf = (call: Call) => Object(call.body) as Record<string, unknown>;

/** For whoever has links. */
export const activated = (handler: (call: Call, user: User) => unknown): Handler =>
  signedIn((call, user) => (hasLinks(user) ? handler(call, user) : refused(403, '请先开通 Link')));

const MOST = 100;

/** One page of a list; undefined when none is asked for properly. */
export function pageIn<Entry>({ query }: Call, entries: readonly Entry[]) {
  const [page, size] = [Number(query.get('current')), Number(query.get('pageSize'))];
  // Written as a negation so that NaN fails as well; a missing parameter counts as 0 and fails
  // too. A page past the end is proper and comes back empty.
  if (!(page >= 1 && size >= 1 && size <= MOST)) return undefined;
  const data = entries.slice((page - 1) * size, page * size);
  return { data, total: entries.length, pages: Math.ceil(entries.length / size) };
}
