import { useAppLanguage } from '~/i18n/useAppLanguage';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { meetingApi } from '../data/meetingApi';
import { meetingErrorText } from '../records/meetingErrorText';
import { MeetingDetail } from './MeetingDetail';

/** Loads the meeting that the address names. */
export function MeetingDetailMode({ meetingId }: { meetingId: string }) {
  const language = useAppLanguage();
  const meeting = useLoad(meetingId, () => meetingApi.getMeeting(meetingId, language));
  if (meeting.data) return <MeetingDetail meeting={meeting.data} />;
  const failed =
    meeting.status === 'failed' ? meetingErrorText(meeting.error, 'meeting.error.detail') : undefined;
  return <LoadState of={meeting} failed={failed} />;
}
