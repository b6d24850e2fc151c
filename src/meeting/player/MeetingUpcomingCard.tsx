import { useTranslation } from 'react-i18next';
import type { Meeting } from '../records/Meeting';
import { MeetingCover } from './MeetingCover';
import './MeetingUpcomingCard.css';

/** 2024-05-01 14:00 - 15:00 */
function spanOf({ startTime, endTime, time }: Meeting): string {
  if (!startTime) return time;
  const end = endTime && ` - ${endTime.slice(11, 16)}`;
  return startTime.slice(0, 16).replace('T', ' ') + end;
}

/** Stands in the player's place while there is nothing to play, and says why. */
export function MeetingUpcomingCard({ meeting, message }: { meeting: Meeting; message?: string }) {
  const { t } = useTranslation();
  return (
    <div className="meeting-player meeting-player--upcoming">
      <div className="meeting-player__announcement">
        <MeetingCover meeting={meeting} icon="calendar" />
      </div>
      <div className="meeting-player__words">
        <strong>{meeting.title}</strong>
        <p>{spanOf(meeting)}</p>
        <p role="status">{message || meeting.accessMessage || t('meeting.playback.notStarted')}</p>
      </div>
    </div>
  );
}
