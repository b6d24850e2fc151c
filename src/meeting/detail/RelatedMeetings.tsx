/*
 * Offers a short list of other meetings below the open one. The open meeting is filtered out by
 * its `liveId`, the rest is cut to `MOST`, and each one left becomes a row whose time is led by
 * its day in the current language. `onOpen` and `onStar` travel through `row` to the rows
 * unchanged.
 */
import { useTranslation } from 'react-i18next';
import { sameMeetingKey } from '../records/publicIdOf';
import type { Meeting } from '../records/Meeting';
import { MeetingRow } from '../rows/MeetingRow';
import { formatMeetingDay } from './formatMeetingDay';
import { MeetingNote } from './MeetingNote';
import './RelatedMeetings.css';

const MOST = 10;

interface RelatedMeetingsProps {
  meetings: readonly Meeting[];
  /** The meeting that is open. */
  currentLiveId: Meeting['liveId'];
  onOpen: (meeting: Meeting) => void;
  onStar: (meeting: Meeting) => void;
  /** Whose stars are at work, by `sameMeetingKey`. */
  pending: ReadonlySet<string>;
}

/** Where to go on from a meeting. */
export function RelatedMeetings({ meetings, currentLiveId, pending, ...row }: RelatedMeetingsProps) {
  const { t, i18n } = useTranslation();
  // Compared as strings, 7 and "7" are the same meeting. Filtering comes before the cut, so eleven
  // meetings with the open one among them still give ten.
  const others = meetings.filter(({ liveId }) => String(liveId) !== String(currentLiveId)).slice(0, MOST);
  if (!others.length) return null;
  return (
    <MeetingNote title={t('meeting.detail.related')}>
      <div className="meeting-related">
        {others.map((meeting) => (
          <MeetingRow
            key={meeting.id}
            meeting={meeting}
            time={`${formatMeetingDay(meeting, i18n.language)} ${meeting.time}`}
            favoritePending={pending.has(sameMeetingKey(meeting))}
            {...row}
          />
        ))}
      </div>
    </MeetingNote>
  );
}
