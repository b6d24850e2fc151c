/*
 * Lets the user turn two wheels to a first and a last day and hands both to onApply on confirming.
 * Both days sit in one state object, so one turn can move them together in a single update. While
 * onApply runs, the busy flag blocks closing and marks the picker.
 */
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useAppLanguage } from '~/i18n/useAppLanguage';
import { ColumnsPicker } from '~/ui/pickers/ColumnsPicker';
import { DateWheel } from '~/ui/pickers/DateWheel';
import { useBusyAction } from '~/ui/useBusyAction';
import { formatMeetingDayLabel, resolveMeetingDateRange } from '../records/meetingDateHelpers';
import { MeetingSheetFrame } from './MeetingSheetFrame';
import { type MeetingFormProps, useSheetClosing } from './useSheetClosing';

interface DateWheelSheetProps extends MeetingFormProps {
  /** YYYY-MM-DD, or nothing. */
  startValue?: string;
  endValue?: string;
  /**
   * The sheet is busy until this promise settles, and its value isn't used. Closing afterwards is
   * not asked for here.
   */
  onApply: (start: string, end: string) => Promise<unknown>;
}

/** The days from which to which meetings are to be shown. */
export function DateWheelSheet({ startValue, endValue, onApply, ...form }: DateWheelSheetProps) {
  const { t } = useTranslation();
  const language = useAppLanguage();
  // Worked out on the first render only: later changes of startValue or endValue don't move the
  // wheels.
  const [{ startDate, endDate }, setRange] = useState(() => resolveMeetingDateRange(startValue, endValue));
  const { busyId, run } = useBusyAction();
  const isBusy = busyId !== null;
  const { requestClose, frame } = useSheetClosing(form, () => !isBusy);

  // The wheel that is turned past the other one takes it along.
  const wheels = [
    {
      label: t('meeting.date.start'),
      value: startDate,
      // YYYY-MM-DD strings sort like the days they name, so plain comparison will do. With
      // 2025-03-05 to 2025-03-07, turning the start to 2025-03-10 makes both 2025-03-10.
      onChange: (date: string) => setRange({ startDate: date, endDate: date > endDate ? date : endDate }),
    },
    {
      label: t('meeting.date.end'),
      value: endDate,
      // The same the other way: from 2025-03-05 to 2025-03-07, an end of 2025-03-02 pulls the
      // start to 2025-03-02, while 2025-03-06 leaves it alone.
      onChange: (date: string) => setRange({ startDate: date < startDate ? date : startDate, endDate: date }),
    },
  ];
  const title = t('meeting.date.customTitle');
  return (
    <MeetingSheetFrame {...frame} title={title} isBusy={isBusy}>
      <ColumnsPicker
        title={title}
        onClose={requestClose}
        confirmLabel={t('meeting.date.confirm')}
        isBusy={isBusy}
        onConfirm={() => void run('apply', () => onApply(startDate, endDate))}
      >
        {wheels.map((wheel) => (
          <DateWheel
            key={wheel.label}
            {...wheel}
            name={t('meeting.date.aria', { label: wheel.label })}
            textOf={(date) => formatMeetingDayLabel(date, language)}
          />
        ))}
      </ColumnsPicker>
    </MeetingSheetFrame>
  );
}
