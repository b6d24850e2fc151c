import { memo } from 'react';
import type { Meeting } from '../records/Meeting';
import { MeetingListItem } from './MeetingListItem';
import { MeetingStarButton } from './MeetingStarButton';

interface MeetingRowProps {
  meeting: Meeting;
  onOpen: (meeting: Meeting) => void;
  onStar: (meeting: Meeting) => void;
  favoritePending?: boolean;
  /** Of a list that isn't in days. */
  time?: string;
}

/** A meeting with its star. It is drawn anew only for another record, so keep the functions the same. */
export const MeetingRow = memo(function MeetingRow({
  meeting,
  onOpen,
  onStar,
  favoritePending = false,
  time = meeting.time,
}: MeetingRowProps) {
  const { id, title, status, processingLabel, label, permission, isNetworkResource } = meeting;
  return (
    <MeetingListItem
      meetingId={id}
      title={title}
      time={time}
      status={status}
      label={processingLabel || label}
      networkResource={isNetworkResource}
      className={permission === 'denied' && !isNetworkResource ? 'is-denied' : ''}
      onOpen={() => onOpen(meeting)}
      action={<MeetingStarButton meeting={meeting} onStar={onStar} pending={favoritePending} />}
    />
  );
});
