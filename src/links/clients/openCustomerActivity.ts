/*
 * Turns an entry of a client's activity into the path of the page that shows it, and opens that
 * page. A visit leads to the creative that was visited, other entries to their conversation or
 * record. The tap is tracked even when there is no path and so nothing opens.
 */
import type { useOpenPage } from '~/app/host/navigation/useOpenPage';
import { trackLinkAction } from '~/app/host/tracking/trackLinkAction';
import type { LinkClient } from '../linkClientApi';
import { clientConversationPath } from './clientConversationPath';
import { type CustomerActivity, isVisit } from './customerActivityApi';

/** Where an entry leads; undefined for a visit of what is no longer shared. */
export function activityPath(activity: CustomerActivity, client: LinkClient): string | undefined {
  const { a2aRecordId, recordId, shareId, shareContent } = activity;
  if (isVisit(activity)) {
    // Content that isn't available ends this at once, whatever ids are there. Otherwise the id of
    // the entry itself goes before that of the shared content.
    const creativeId = shareContent.available && (activity.creativeId || shareContent.creativeId);
    const query = new URLSearchParams({ clientName: client.name });
    return creativeId ? `/link/visits/${encodeURIComponent(creativeId)}?${query}` : undefined;
  }
  if (a2aRecordId) return clientConversationPath(client, a2aRecordId, shareId);
  return `/link/records/${encodeURIComponent(recordId)}`;
}

/** Shows what the client looked at or asked. */
export function openCustomerActivity(
  activity: CustomerActivity,
  client: LinkClient,
  openPage: ReturnType<typeof useOpenPage>['openPage'],
): void {
  trackLinkAction('record', { chat_type: isVisit(activity) ? '仅访问' : '对话咨询' });
  const path = activityPath(activity, client);
  if (path) openPage(path, { independent: true });
}
