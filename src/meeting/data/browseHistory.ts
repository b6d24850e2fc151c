import { listOf, recordOf } from '~/app/base/records/read';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import type { Meeting } from '../records/Meeting';
import { meetingRoute } from '../records/meetingRoute';
import { meetingHistoryKeys } from './cache/meetingStorage';

const LENGTH = 10;

interface HistoryOptions {
  /** Nobody's history is kept. */
  userId: string;
}

/** What a row of the history shows, and what it takes to open it. */
export type MeetingBrowseEntry = Pick<Meeting, 'id' | 'title'> &
  Partial<
    Pick<
      Meeting,
      | 'liveId'
      | 'amtgId'
      | 'relationType'
      | 'aiListen'
      | 'source'
      | 'startTime'
      | 'time'
      | 'status'
      | 'isNetworkResource'
    >
  > & { viewedAt?: number };

const positive = (value: unknown) => (Number(value) > 0 ? Number(value) : undefined);
const positiveId = (value: unknown) => (Number.isSafeInteger(Number(value)) ? positive(value) : undefined);

/** Nothing for what has no title, or leads nowhere. */
function entryOf(value: unknown): MeetingBrowseEntry[] {
  const record = recordOf(value) as Partial<Meeting> & { viewedAt?: unknown };
  const { id, title, source, startTime, time, status } = record;
  if (typeof title !== 'string' || !title.trim() || !meetingRoute(record)) return [];
  return [
    {
      id: id ?? '',
      title: title.slice(0, 500),
      liveId: positiveId(record.liveId),
      amtgId: positiveId(record.amtgId),
      relationType: Number(record.relationType) || undefined,
      aiListen: record.aiListen === true,
      source,
      startTime,
      time,
      status,
      isNetworkResource: record.isNetworkResource === true,
      viewedAt: positive(record.viewedAt),
    },
  ];
}

const keyOf = (userId: string) => `${meetingHistoryKeys(userId)}browse:all`;

/** The meetings that the user has opened last, the latest first. */
export function getBrowseHistory({ userId }: HistoryOptions): MeetingBrowseEntry[] {
  const stored = userId ? listOf(readStoredJson(keyOf(userId), [])) : [];
  const byRoute = new Map<string, MeetingBrowseEntry>();
  for (const entry of stored.flatMap(entryOf)) {
    const route = meetingRoute(entry);
    if (!byRoute.has(route)) byRoute.set(route, entry);
  }
  return [...byRoute.values()].slice(0, LENGTH);
}

export function recordMeetingView(
  { userId }: HistoryOptions,
  meeting: Partial<Meeting>,
): MeetingBrowseEntry[] {
  const known = getBrowseHistory({ userId });
  const [entry] = entryOf({ ...meeting, viewedAt: Date.now() });
  if (!userId || !entry) return known;
  const route = meetingRoute(entry);
  const list = [entry, ...known.filter((other) => meetingRoute(other) !== route)].slice(0, LENGTH);
  writeStoredJson(keyOf(userId), list);
  return list;
}
