/*
 * Bridges the calendar sheet and the meeting data: the sheet gets one descriptor made from the
 * props, and what it asks for comes back through `answer`. The first marks are read from what is
 * already known for three months around the starting day. Later a 'calendar-load' fetches the
 * marks of some days and hands them down as `viewport`, while a 'calendar-apply' passes the chosen
 * days to the parent. Closing is a separate callback that `answer` doesn't call.
 */
import { useMemo, useState } from 'react';
import { recordOf } from '~/app/base/records/read';
import { NativeSheet } from '~/ui/sheet/NativeSheet';
import type { SheetAction } from '~/ui/sheet/SheetDescriptor';
import { readCalendarMarks } from '../data/cache/meetingCalendarMarks';
import type { MeetingListQuery } from '../data/cache/meetingCacheKeys';
import { loadCalendarRangeMarks } from '../data/lists/loadCalendarRangeMarks';
import { addDaysToDate, beijingToday } from '../records/beijingTime';
import { isMeetingDate } from '../records/meetingDateHelpers';
import type { MeetingCalendarData } from './MeetingCalendarSheet';
import { MOST_DAYS } from './useRemoteMarks';

interface CalendarRangePickerProps {
  visible: boolean;
  /** Whose days are marked. */
  query: MeetingListQuery;
  ready: boolean;
  /** "YYYY-MM" */
  initialMonth: string;
  /** "" where no days are chosen yet. */
  startValue: string;
  endValue: string;
  onApply: (start: string, end: string) => void;
  onClose: () => void;
}

/** The month of a day with the one before and the one after it. */
function monthsAround(date: string): { start: string; end: string } {
  // From the first of a month, 31 more days always end up in the next month, whatever its length.
  // "2024-05-17" gives first "2024-05-01", start "2024-04-01" and, by way of "2024-07-01" less a
  // day, end "2024-06-30".
  const first = `${date.slice(0, 7)}-01`;
  const beginningAfter = (day: string) => `${addDaysToDate(day, 31).slice(0, 7)}-01`;
  return {
    start: `${addDaysToDate(first, -1).slice(0, 7)}-01`,
    end: addDaysToDate(beginningAfter(beginningAfter(first)), -1),
  };
}

/**
 * The payload is unknown data, so both dates are checked before use. Dates of this form sort as
 * text, hence the plain comparison; a reversed range gives undefined, and one day, with start
 * equal to end, is let through.
 */
function readRange(payload: unknown): { start: string; end: string; id: unknown } | undefined {
  const { start, end, id } = recordOf(payload);
  const isRange =
    typeof start === 'string' &&
    typeof end === 'string' &&
    isMeetingDate(start) &&
    isMeetingDate(end) &&
    start <= end;
  return isRange ? { start, end, id } : undefined;
}

/** Lets the reader choose some days, in the phone's own sheet where it has one, and tells that which have meetings. */
export function CalendarRangePicker({
  visible,
  query,
  ready,
  initialMonth,
  startValue,
  endValue,
  onApply,
  onClose,
}: CalendarRangePickerProps) {
  const [viewport, setViewport] = useState<MeetingCalendarData['viewport']>();
  // Worked out once, at the first render: a later change of query or dates doesn't replace these
  // first marks.
  const [initialState] = useState(() => {
    const anchor = [startValue, `${initialMonth}-01`].find(isMeetingDate) ?? beijingToday();
    const range = monthsAround(anchor);
    return { ...range, ...readCalendarMarks(query, range.start, range.end) };
  });
  const descriptor = useMemo(() => {
    const data: MeetingCalendarData = { initialMonth, startValue, endValue, ready, initialState, viewport };
    return { type: 'meeting-calendar', data };
  }, [initialMonth, startValue, endValue, ready, initialState, viewport]);

  const answer = ({ name, payload }: SheetAction) => {
    const range = readRange(payload);
    if (!range) return;
    const { start, end, id } = range;
    if (name === 'calendar-apply') onApply(start, end);
    // A load needs a text id and a span of at most MOST_DAYS after its start; other requests get
    // no answer at all.
    if (name !== 'calendar-load' || typeof id !== 'string' || end > addDaysToDate(start, MOST_DAYS)) return;
    // The id goes back with the marks as well as with an error, so either can be told to belong to
    // its request. State holds just the newest answer.
    loadCalendarRangeMarks(query, start, end).then(
      (marks) => setViewport({ id, start, end, ...marks }),
      () => setViewport({ id, error: true }),
    );
  };
  return <NativeSheet visible={visible} descriptor={descriptor} onClose={onClose} onAction={answer} />;
}
