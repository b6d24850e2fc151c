import { translate } from '~/i18n/translate';
import { isQuarterPosition } from './scheduleCodec';
import { parseJsonField, type ScheduledTaskView } from './scheduledTaskMapping';

const SEPARATOR = '、';

export const weekDayNames = (days: readonly number[]): string =>
  days.map((day) => translate(`ScheduledTaskWeekDay${day}`)).join(SEPARATOR);

export const monthDateNames = (dates: readonly number[]): string =>
  dates.map((date) => `${date}${translate('ScheduledTaskDateSuffix')}`).join(SEPARATOR);

/** When a task runs, in one line. */
export function scheduleText({
  frequency,
  date,
  time,
  weekDays,
  monthDates,
  raw,
}: ScheduledTaskView): string {
  switch (Number(raw.type)) {
    case 5:
      return `${translate('TaskWeekdays')} ${time}`;
    case 6: {
      const position = parseJsonField(raw.executeConfig).quarterPosition;
      const part = isQuarterPosition(position) ? translate(`TaskQuarter${position}`) : '--';
      return `${translate('TaskQuarterly')} ${part} ${time}`;
    }
  }
  switch (frequency) {
    case 'once':
      return `${translate('ScheduledTaskFrequencyOnce')} ${date || '--'} ${time}`;
    case 'daily':
      return `${translate('ScheduledTaskFrequencyDaily')} ${time}`;
    case 'weekly':
      return `${translate('ScheduledTaskFrequencyWeekly')} ${weekDayNames(weekDays)} ${time}`;
    case 'monthly':
      return `${translate('ScheduledTaskFrequencyMonthly')} ${monthDateNames(monthDates)} ${time}`;
  }
}
