import { recordOf } from '~/app/base/records/read';
import { formatMeetingKey } from '../../records/meetingKey';
import { MeetingServiceError } from '../../records/MeetingServiceError';
import { asText } from '../../records/rowValues';
import { unwrapMeetingReply } from '../../records/unwrapMeetingReply';
import { requireAmtgId, requireLiveId } from './meetingIds';
import { LIST_LIMIT_MS } from './meetingLists';
import { meetingCall, meetingRequest } from './meetingRequest';
import { meetingServicePaths as paths } from './meetingServicePaths';

export async function toggleFavorite(
  meetingId: string | number,
  isFavorite = true,
  language?: string,
): Promise<{ id: string; isFavorite: boolean }> {
  const liveId = requireLiveId(meetingId);
  await meetingCall({ path: paths.liveFavorite, body: { liveId, isFavorite }, language, writes: true });
  return { id: formatMeetingKey('live', liveId), isFavorite };
}

export async function subscribeMeeting(meetingId: string | number, language?: string): Promise<void> {
  const body = { liveId: requireLiveId(meetingId), sourceType: 0 };
  await meetingCall({ path: paths.amtgAddLive, body, language, writes: true });
}

/** Takes the record that subscribing has made. */
export async function cancelSubscription(amtgId: number | undefined, language?: string): Promise<void> {
  const body = { amtgId: requireAmtgId(amtgId) };
  await meetingCall({ path: paths.amtgDelete, body, language, writes: true });
}

/** Any record of the user's own. */
export async function deleteAmtg(amtgId: number | undefined, language?: string): Promise<void> {
  const body = { amtgId: requireAmtgId(amtgId) };
  const reply = await meetingRequest({
    path: paths.amtgDelete,
    body,
    language,
    writes: true,
    timeoutMs: LIST_LIMIT_MS,
  });
  const { code, success, bizMsg, msg } = recordOf(reply);
  const isDone = code === 0 || code === '0';
  if (isDone && success !== false) return;
  if (!isDone && code) unwrapMeetingReply(reply);
  const reason = isDone ? asText(bizMsg) || asText(msg) : '';
  throw new MeetingServiceError(reason || '删除失败，请重试', { responseData: reply });
}
