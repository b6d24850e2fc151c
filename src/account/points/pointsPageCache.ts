import { signedInUser } from '~/app/net/signedInUser';

/** What the points page shows; whoever stores more members gets them back. */
export interface PointsPageData {
  records?: unknown[];
  components?: unknown[];
}

const LIFETIME_MS = 5 * 60 * 1000;
const MOST_ENTRIES = 6;
/** Longer lists cost more memory than the wait is worth. */
const MOST_ROWS = 200;

/** Oldest first. */
const entries = new Map<string, { value: PointsPageData; expiresAt: number }>();
let cachedUser = '';
let balanceOfRows: string | undefined;

/** Names one kind of data of the present user; "" without one. Another user's data is forgotten first. */
export function pointsCacheKey(suffix: string): string {
  const userId = signedInUser();
  if (userId !== cachedUser) clearPointsCache();
  cachedUser = userId;
  return userId && `${userId}:${suffix}`;
}

export function getPointsCache(key: string): PointsPageData | undefined {
  const entry = entries.get(key);
  if (entry && entry.expiresAt > Date.now()) return entry.value;
  entries.delete(key);
  return undefined;
}

/** A load that began under another user is not kept. */
export function setPointsCache(key: string, value: PointsPageData): void {
  if (!cachedUser || !key.startsWith(`${cachedUser}:`)) return;
  entries.delete(key);
  const { records = [], components = [] } = value;
  if (Math.max(records.length, components.length) > MOST_ROWS) return;
  entries.set(key, { value, expiresAt: Date.now() + LIFETIME_MS });
  if (entries.size > MOST_ENTRIES) entries.delete([...entries.keys()][0]);
}

/** After a payment the page loads anew. */
export function clearPointsCache(): void {
  entries.clear();
  balanceOfRows = undefined;
}

/** Whether the balance has changed since the rows were loaded: then they don't add up to it, and are forgotten. */
export function forgetRowsUnlessOf(balance: string): boolean {
  const isOther = balanceOfRows !== undefined && balanceOfRows !== balance;
  if (isOther) entries.clear();
  balanceOfRows = balance;
  return isOther;
}
