import { useTranslation } from 'react-i18next';
import { LoadState } from '~/ui/load/LoadState';
import { Placeholder } from '~/ui/load/Placeholder';
import type { Meeting } from '../records/Meeting';
import { meetingErrorText } from '../records/meetingErrorText';
import { MeetingEmptyContent } from '../rows/MeetingEmptyContent';
import type { MeetingDayGroup } from './groupByDay';
import { MeetingDay } from './MeetingDay';
import './MeetingList.css';
import { MeetingListEnd } from './MeetingListEnd';
import type { ShownMeetingList } from './useMeetingList';

interface MeetingListProps {
  of: ShownMeetingList;
  days: readonly MeetingDayGroup[];
  /** Its day is told elsewhere. */
  isOneDay: boolean;
  pending: ReadonlySet<string>;
  onOpen: (meeting: Meeting) => void;
  onStar: (meeting: Meeting) => void;
  /** For a list in which one's own recordings would stand. */
  onUpload?: () => void;
}

/** Meetings by day, or why there are none. */
export function MeetingList({ of: list, days, isOneDay, onUpload, ...row }: MeetingListProps) {
  const { t } = useTranslation();
  if (list.error) {
    return (
      <MeetingEmptyContent
        icon="refresh"
        text={meetingErrorText(list.error)}
        action={t('meeting.reload')}
        onAction={list.reload}
      />
    );
  }
  if (!list.snapshot) {
    const shape = (
      <div className="meeting-list-wait">
        <Placeholder kind="lines" count={6} />
      </div>
    );
    return <LoadState of={{ status: 'loading', retry: list.reload }} placeholder={shape} />;
  }
  const { pageNum, totalPage } = list.snapshot.pageInfo;
  const hasMore = pageNum > 0 && pageNum < totalPage;
  if (!days.length && !hasMore) {
    return (
      <MeetingEmptyContent
        text={t('meeting.empty')}
        hint={t('meeting.emptyHint')}
        action={onUpload && t('meeting.navigation.upload')}
        onAction={onUpload}
      />
    );
  }
  return (
    <>
      {days.map((day) => (
        <MeetingDay key={day.day} {...day} isUntitled={isOneDay} {...row} />
      ))}
      {hasMore && <MeetingListEnd key={list.key} loadMore={list.loadMore} />}
    </>
  );
}
