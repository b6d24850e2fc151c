import { isRecord } from '~/app/base/records/read';
import { userKey } from '~/app/net/userKey';
import { isComplete, type ProjectCompletionSummary } from './projectCompletionSummary';

type Viewed = Omit<ProjectCompletionSummary, 'id'>;

/** What couldn't be stored holds as long as the page is open. */
const unstored = new Map<string, Record<string, Viewed>>();
const listeners = new Set<() => void>();
const keyOf = (userId: string) => userKey('orvex_work_completion_viewed:v1', encodeURIComponent(userId));

function read(userId: string): Record<string, Viewed> {
  const kept = unstored.get(keyOf(userId));
  if (kept || !userId) return kept ?? {};
  try {
    const stored: unknown = JSON.parse(localStorage.getItem(keyOf(userId)) ?? '');
    const entries = Object.entries(isRecord(stored) ? (stored as Record<string, Viewed>) : {});
    return Object.fromEntries(entries.filter(([, entry]) => isRecord(entry) && isComplete(entry)));
  } catch {
    return {};
  }
}

function isCovered(
  { id, totalCount, doneCount, lastActiveAt }: ProjectCompletionSummary,
  userId: string,
): boolean {
  const seen = read(userId)[id];
  return seen?.totalCount === totalCount && seen.doneCount === doneCount && seen.lastActiveAt >= lastActiveAt;
}

function record(userId: string, { id, ...summary }: ProjectCompletionSummary): void {
  if (!userId || isCovered({ id, ...summary }, userId)) return;
  const next = { ...read(userId), [id]: summary };
  try {
    localStorage.setItem(keyOf(userId), JSON.stringify(next));
    unstored.delete(keyOf(userId));
  } catch {
    unstored.set(keyOf(userId), next);
  }
  for (const listener of listeners) listener();
}

/** Which finished projects the user has looked at since. */
export const completionViewedStore = {
  isCovered,
  record,
  subscribe(listener: () => void): () => void {
    listeners.add(listener);
    return () => {
      listeners.delete(listener);
    };
  },
};
