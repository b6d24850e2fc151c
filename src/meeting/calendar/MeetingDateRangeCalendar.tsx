/*
 * Shows a scrolling column of months in which taps build a range, handed to the parent only on
 * confirmation. The selection lives here, while the functions that tell which days have meetings
 * come from outside and pass straight to the months. Scrolling feeds both hooks: one supplies the
 * months, the other asks for the marks of the weeks in sight after a pause. A failed load shows a
 * button that asks again.
 */
import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { WeekdayRow } from '~/ui/calendar/WeekdayRow';
import { IconButton } from '~/ui/controls/IconButton';
import { PickerFooter } from '~/ui/pickers/PickerFooter';
import { SheetHeading } from '~/ui/sheet/SheetHeading';
import { isMeetingDate } from '../records/meetingDateHelpers';
import { weekdayNames } from './calendarNames';
import { type DaySelection, MeetingCalendarMonth } from './MeetingCalendarMonth';
import './MeetingDateRangeCalendar.css';
import { useBeijingToday } from './useBeijingToday';
import { useDaysInSight } from './useDaysInSight';
import { useMonthColumn } from './useMonthColumn';

interface MeetingDateRangeCalendarProps {
  /** "YYYY-MM", where no day is chosen yet. */
  initialMonth?: string;
  startValue?: string;
  endValue?: string;
  /** Marks can be asked for by now. */
  ready?: boolean;
  hasMeeting: (date: string) => boolean;
  isUnknown: (date: string) => boolean;
  /**
   * A rejection is what brings up the failure button, so the promise must not swallow its errors.
   */
  loadDays: (first: string, last: string) => Promise<void>;
  onApply: (start: string, end: string) => void;
  onClose: () => void;
}

/**
 * An end before the start is dropped: "2024-05-10" with "2024-05-03" leaves just the 10th, as if
 * it had been tapped once.
 */
function initialSelection(start = '', end = ''): DaySelection {
  const isRange = isMeetingDate(end) && end >= start;
  return { start: isMeetingDate(start) ? start : '', end: isRange ? end : '' };
}

/** A second tap closes the range, in whichever direction; a third one begins anew. */
function choose({ start, end }: DaySelection, day: string): DaySelection {
  // Tapping the 10th gives the 10th alone, then the 7th gives 7 to 10, and then the 12th starts
  // again with the 12th alone. The same day tapped twice is a complete range of one day.
  if (!start || end) return { start: day, end: '' };
  return day < start ? { start: day, end: start } : { start, end: day };
}

/** Months without an end, on which one or two taps choose some days. */
export function MeetingDateRangeCalendar({
  initialMonth = '',
  startValue,
  endValue,
  ready = true,
  loadDays,
  onApply,
  onClose,
  ...marks
}: MeetingDateRangeCalendarProps) {
  const { t } = useTranslation();
  const today = useBeijingToday();
  // The given values count only at the first render; after that the reader's taps decide, and new
  // props don't overwrite them.
  const [selection, setSelection] = useState(() => initialSelection(startValue, endValue));
  // The month to begin with: that of the chosen start, else the given one, else today's. It stays
  // fixed, so that a tap in another month doesn't move the column.
  const [anchor] = useState(() =>
    ([selection.start, `${initialMonth}-01`].find(isMeetingDate) ?? today).slice(0, 7),
  );
  const [isExpanded, setIsExpanded] = useState(false);
  const column = useRef<HTMLDivElement>(null);
  // Comes before the column of months because that hook is given `loadSoon`. While `ready` is
  // false nothing is asked for; once it turns true, the days in sight are asked for without a
  // scroll.
  const { loadSoon, hasFailed, retry } = useDaysInSight(column, loadDays, ready);
  const { months, grow } = useMonthColumn(column, anchor, loadSoon);
  // With one tap `end` is still "", and `start` then stands for both: confirming after a tap on
  // the 10th applies 10 to 10. Without a start the footer is told that the choice is incomplete.
  const { start, end } = selection;

  return (
    <div className={`meeting-range${isExpanded ? ' is-expanded' : ''}`}>
      <SheetHeading
        title={t('meeting.calendar.selectRange')}
        closeLabel={t('meeting.date.cancel')}
        onClose={onClose}
        action={
          <IconButton
            icon={isExpanded ? 'collapse' : 'expand'}
            label={t(isExpanded ? 'meeting.calendar.collapse' : 'meeting.calendar.expand')}
            aria-pressed={isExpanded}
            onClick={() => setIsExpanded(!isExpanded)}
          />
        }
      />
      <div className="meeting-range__weekdays">
        <WeekdayRow names={weekdayNames()} />
      </div>
      <div
        ref={column}
        className="meeting-range__months"
        onScroll={() => {
          // Runs at every scroll event. `loadSoon` begins its wait anew each time and measures the
          // weeks only when it ends, so it sees the column as it is by then.
          grow();
          loadSoon();
        }}
      >
        {months.map((month) => (
          <MeetingCalendarMonth
            key={month}
            month={month}
            selection={selection}
            today={today}
            onChoose={(day) => setSelection(choose(selection, day))}
            {...marks}
          />
        ))}
      </div>
      <div className="meeting-range__status" role="status">
        {hasFailed && (
          <button type="button" className="meeting-range__failure" onClick={retry}>
            {t('meeting.calendar.loadFailed')}
          </button>
        )}
        {!ready && <p className="meeting-range__hint">{t('meeting.calendar.notReady')}</p>}
        <p className="meeting-range__hint">
          {start ? `${start} — ${end || start}` : t('meeting.calendar.selectHint')}
        </p>
      </div>
      <PickerFooter
        onCancel={onClose}
        confirmLabel={t('meeting.calendar.confirm')}
        isIncomplete={!start}
        onConfirm={() => onApply(start, end || start)}
      />
    </div>
  );
}
