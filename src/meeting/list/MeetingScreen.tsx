import { useState } from 'react';
import { useNavigate, useParams } from 'react-router';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { translate } from '~/i18n/translate';
import { HeaderPage } from '~/ui/header/HeaderPage';
import { IconButton } from '~/ui/controls/IconButton';
import { ListRow } from '~/ui/controls/ListRow';
import { lazyComponent } from '~/ui/lazyComponent';
import { LazyPart } from '~/ui/load/LazyPart';
import { LoadState } from '~/ui/load/LoadState';
import { useLoad } from '~/ui/load/useLoad';
import { useStepBack } from '~/app/host/navigation/useStepBack';
import { fetchMeetingListPage } from '../data/lists/fetchMeetingListPage';
import { MeetingDetailMode } from '../detail/MeetingDetailMode';
import { meetingErrorText } from '../records/meetingErrorText';

const RecordingUploadSheet = lazyComponent(() =>
  import('../upload/RecordingUploadSheet').then((m) => m.RecordingUploadSheet),
);

function MeetingList() {
  const navigate = useNavigate();
  const language = useAppLanguage();
  const meetings = useLoad('meetings', () => fetchMeetingListPage({ scope: 'all', language }));
  if (!meetings.data) {
    const failed = meetings.status === 'failed' ? meetingErrorText(meetings.error) : undefined;
    return <LoadState of={meetings} failed={failed} />;
  }
  return meetings.data.list.map(({ id, title, dateText, time, source }) => (
    <ListRow
      key={id}
      title={title}
      description={`${dateText} ${time} · ${source}`}
      onClick={() => void navigate(`/meeting/${encodeURIComponent(id)}`)}
    />
  ));
}

/** The user's meetings and all public ones; one of them opens over the list, which stays as it was. */
export function MeetingScreen() {
  const { meetingId } = useParams();
  const onBack = useStepBack();
  const [isUploading, setIsUploading] = useState(false);
  const close = () => setIsUploading(false);
  const add = (
    <IconButton icon="add" label={translate('meeting.upload.title')} onClick={() => setIsUploading(true)} />
  );
  return (
    <HeaderPage title={translate('meeting.title')} onBack={onBack} rightAction={add}>
      <div hidden={!!meetingId}>
        <MeetingList />
      </div>
      {meetingId && <MeetingDetailMode meetingId={meetingId} />}
      <LazyPart onClose={close}>
        {isUploading && <RecordingUploadSheet onClose={close} onCreated={close} onViewRecords={close} />}
      </LazyPart>
    </HeaderPage>
  );
}
