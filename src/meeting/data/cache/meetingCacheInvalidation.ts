import { recordOf } from '~/app/base/records/read';
import type { Meeting } from '../../records/Meeting';
import { sameMeetingKey } from '../../records/publicIdOf';
import type { MeetingListScope } from '../../records/meetingQueries';
import { invalidateMeetingCacheWhere, updateMeetingCacheWhere } from './meetingCache';
import { clearCalendarMarks } from './meetingCalendarMarks';

/** All lists in which a new task of the user's may stand. */
export const CREATION_SCOPES: readonly MeetingListScope[] = ['mine', 'ai', 'uploads', 'all', 'network'];

/** The phone's own directory of meetings asks anew. */
function notifyDrawer(scopes: MeetingListScope[]): void {
  try {
    const message = { action: 'invalidate-meeting-cache', scopes };
    void window.webkit?.messageHandlers?.orvexAssistantDrawer?.postMessage?.(message);
  } catch (error) {
    console.warn('Unable to notify meeting directory cache invalidation', error);
  }
}

/** Drops the lists of the given scopes, or all. */
export function invalidateMeetingLists(
  scopes: readonly MeetingListScope[] = [],
  { notifyNative = true }: { notifyNative?: boolean } = {},
): void {
  const dropped = new Set(scopes);
  if (scopes.some((scope) => ['favorites', 'booked', 'ai'].includes(scope))) dropped.add('mine');
  clearCalendarMarks([...dropped]);
  invalidateMeetingCacheWhere(
    ({ meta }) => meta.type === 'meeting-list' && (!dropped.size || dropped.has(meta.scope)),
  );
  if (notifyNative) notifyDrawer([...dropped]);
}

/** In one language, or in all. */
export function invalidateMeetingDetail(meetingId: string, language?: string): void {
  if (!meetingId) return;
  invalidateMeetingCacheWhere(
    ({ meta }) =>
      meta.type === 'meeting-detail' &&
      meta.meetingId === meetingId &&
      (!language || meta.language === language),
  );
}

type MeetingPatch = Partial<Meeting>;

/** Lays a change over the meeting in every list that holds it. The patch names it by its `liveId`, else by its `id`. */
export function patchMeetingInLists(patch: MeetingPatch): void {
  const key = sameMeetingKey(patch);
  if (!key) return;
  updateMeetingCacheWhere(
    ({ meta }) => meta.type === 'meeting-list',
    (value) => {
      const { records } = recordOf(value);
      if (!Array.isArray(records)) return value;
      const isMeant = (record: Meeting) => sameMeetingKey(record) === key;
      if (!records.some(isMeant)) return value;
      return {
        ...recordOf(value),
        records: records.map((row) => (isMeant(row) ? { ...row, ...patch } : row)),
      };
    },
  );
}
