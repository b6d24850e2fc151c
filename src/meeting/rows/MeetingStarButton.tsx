import { translate } from '~/i18n/translate';
import { IconButton } from '~/ui/controls/IconButton';
import type { Meeting } from '../records/Meeting';
import { canFavoriteMeeting } from '../records/ownership/canFavoriteMeeting';
import { isMeetingStarred } from '../records/ownership/meetingStarState';

export interface MeetingStarButtonProps {
  meeting: Meeting;
  onStar: (meeting: Meeting) => void;
  /** A tap before is still at work. */
  pending?: boolean;
}

/** One star for a booking and for the mark of a favourite. Records of one's own have none. */
export function MeetingStarButton({ meeting, onStar, pending = false }: MeetingStarButtonProps) {
  if (!canFavoriteMeeting(meeting)) return null;
  const isActive = isMeetingStarred(meeting);
  return (
    <IconButton
      icon="star"
      label={translate(isActive ? 'meeting.favorite.remove' : 'meeting.favorite.add')}
      className={`meeting-star${isActive ? ' is-active' : ''}`}
      aria-description={meeting.title}
      aria-pressed={isActive}
      aria-busy={pending}
      disabled={pending}
      onClick={() => onStar(meeting)}
    />
  );
}
