import { useStepBack } from '~/app/host/navigation/useStepBack';
import { translate } from '~/i18n/translate';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { meetingApi } from '../data/meetingApi';
import { meetingErrorText } from '../records/meetingErrorText';
import { MeetingDetail } from './MeetingDetail';

/** Loads the meeting that the address names. */
export function MeetingDetailMode({ meetingId }: { meetingId: string }) {
  const language = useAppLanguage();
  const onBack = useStepBack('/meeting');
  const meeting = useLoad(meetingId, () => meetingApi.getMeeting(meetingId, language));
  const failed =
    meeting.status === 'failed' ? meetingErrorText(meeting.error, 'meeting.error.detail') : undefined;
  return (
    <HeaderPage title={translate('meeting.title')} onBack={onBack}>
      {meeting.data ? <MeetingDetail meeting={meeting.data} /> : <LoadState of={meeting} failed={failed} />}
    </HeaderPage>
  );
}
