import { memo, type ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import type { Meeting } from '../../records/Meeting';
import { aiMeetingRoute } from '../../records/tasks/aiMeetingTask';
import { MeetingListItem } from '../../rows/MeetingListItem';
import { MeetingStarButton } from '../../rows/MeetingStarButton';
import { markWords } from './markWords';
import type { MeetingSearchScope } from './MeetingSearchGroup';

interface FoundMeetingProps {
  meeting: Meeting;
  onOpen: (meeting: Meeting) => void;
  /** Stands out in the title. */
  keyword?: string;
  /** Among which it was found. */
  scope?: MeetingSearchScope;
  onStar?: (meeting: Meeting) => void;
  isStarPending?: boolean;
}

/** A recording that is whole says what it is; that it's a file tells nothing. */
function kindKeyOf({ meeting, scope }: FoundMeetingProps): string | undefined {
  const { status, processingLabel, isNetworkResource } = meeting;
  if (status !== 'file' || processingLabel || isNetworkResource) return undefined;
  if (scope === 'uploads') return 'meeting.search.recording';
  return scope === 'mine' && aiMeetingRoute(meeting) ? 'meeting.search.aiListen' : undefined;
}

/** A meeting on the search page. It is drawn anew only for another record, so keep the functions the same. */
export const FoundMeeting = memo(function FoundMeeting(props: FoundMeetingProps) {
  const { meeting, onOpen, keyword = '', onStar, isStarPending } = props;
  const { id, title, date, startTime, time, status, processingLabel, label, isNetworkResource } = meeting;
  const { t } = useTranslation();
  const kindKey = kindKeyOf(props);
  const star: ReactNode = onStar && (
    <MeetingStarButton meeting={meeting} onStar={onStar} pending={isStarPending} />
  );
  return (
    <MeetingListItem
      meetingId={id}
      className="meeting-search__row"
      multiline
      title={markWords(title, keyword)}
      time={`${(date || startTime).slice(0, 10)} ${time}`.trim()}
      status={status}
      label={processingLabel || label}
      networkResource={isNetworkResource}
      kind={kindKey && t(kindKey)}
      onOpen={() => onOpen(meeting)}
      action={star}
    />
  );
});
