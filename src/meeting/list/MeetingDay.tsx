import { memo } from 'react';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { sameMeetingKey } from '../records/publicIdOf';
import { isMeetingDate, formatMeetingDayLabel } from '../records/meetingDateHelpers';
import type { Meeting } from '../records/Meeting';
import { MeetingRow } from '../rows/MeetingRow';
import type { MeetingDayGroup } from './groupByDay';
import './MeetingDay.css';

interface MeetingDayProps extends MeetingDayGroup {
  pending: ReadonlySet<string>;
  onOpen: (meeting: Meeting) => void;
  onStar: (meeting: Meeting) => void;
  /** Somebody else says which day it is. */
  isUntitled?: boolean;
}

/** Lists are long, and a tap on a star changes one meeting. */
function isSameDay(one: MeetingDayProps, other: MeetingDayProps): boolean {
  const { meetings } = one;
  return (
    one.day === other.day &&
    one.onOpen === other.onOpen &&
    one.onStar === other.onStar &&
    meetings.length === other.meetings.length &&
    meetings.every((meeting, index) => meeting === other.meetings[index]) &&
    (one.pending === other.pending ||
      meetings.every((meeting) => {
        const key = sameMeetingKey(meeting);
        return one.pending.has(key) === other.pending.has(key);
      }))
  );
}

/** The meetings of one day. */
export const MeetingDay = memo(function MeetingDay({
  day,
  meetings,
  pending,
  isUntitled,
  ...row
}: MeetingDayProps) {
  const language = useAppLanguage();
  const title = isMeetingDate(day) ? formatMeetingDayLabel(day, language) : meetings[0].dateText;
  return (
    <section className="meeting-day">
      {!isUntitled && (
        <h2 className="meeting-day__title" data-meeting-date-key={day}>
          {title}
        </h2>
      )}
      {meetings.map((meeting) => (
        <MeetingRow
          key={meeting.id}
          meeting={meeting}
          favoritePending={pending.has(sameMeetingKey(meeting))}
          {...row}
        />
      ))}
    </section>
  );
}, isSameDay);
