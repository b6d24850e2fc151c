/*
 * Puts the range calendar in a bottom sheet and translates between it and the sheet's messages.
 * Data from outside is split into the choice and the marks; the marks pass through
 * `useRemoteMarks`, which gets `onAction` to ask for more. The chosen days leave as a
 * 'calendar-apply'.
 */
import { useTranslation } from 'react-i18next';
import { BottomSheet } from '~/ui/sheet/BottomSheet';
import type { SheetBodyProps } from '~/ui/sheet/sheetBodies';
import { MeetingDateRangeCalendar } from './MeetingDateRangeCalendar';
import { type MarksAnswer, type MarksOfDays, useRemoteMarks } from './useRemoteMarks';

export interface MeetingCalendarData {
  initialMonth?: string;
  startValue?: string;
  endValue?: string;
  /**
   * Left out, it counts as true in the calendar below.
   */
  ready?: boolean;
  /** What is known of the first months. */
  initialState?: MarksOfDays;
  /**
   * The newest answer to a 'calendar-load', with the id of that request.
   */
  viewport?: MarksAnswer;
}

type SheetProps = SheetBodyProps<MeetingCalendarData>;

function Calendar({ data, onClose, onAction }: SheetProps) {
  const { initialState, viewport, ...choice } = data;
  const marks = useRemoteMarks(initialState, viewport, onAction);
  return (
    <MeetingDateRangeCalendar
      {...choice}
      {...marks}
      onClose={onClose}
      onApply={(start, end) => {
        // The choice is sent before the sheet is told to close; cancelling takes the other path
        // and sends nothing.
        onAction({ name: 'calendar-apply', payload: { start, end } });
        onClose();
      }}
    />
  );
}

/** Chooses some days, in the page or in a sheet of the phone's own. */
export function MeetingCalendarSheet(props: SheetProps) {
  const { t } = useTranslation();
  const { visible, onClose, afterClose } = props;
  return (
    <BottomSheet
      title={t('meeting.calendar.selectRange')}
      visible={visible}
      onClose={onClose}
      afterClose={afterClose}
    >
      <Calendar {...props} />
    </BottomSheet>
  );
}
