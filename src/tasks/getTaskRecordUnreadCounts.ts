import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { recordsOf } from '~/app/base/records/read';
import { requestGet } from '~/app/net/requestLayer';

interface UnreadCount {
  /** The scheduled task. */
  source?: string;
  count?: unknown;
}

/** How many records of each scheduled task the user hasn't read. */
export async function getTaskRecordUnreadCounts(): Promise<UnreadCount[]> {
  const reply = await requestGet<UnreadCount[] | ApiEnvelope<UnreadCount[]> | null>({
    url: '/api/scheduled/records/unread-counts',
    useGlobalController: false,
  });
  const list = Array.isArray(reply) ? reply : reply?.data;
  return recordsOf(list);
}
