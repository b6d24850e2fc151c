import { translate } from '~/i18n/translate';
import { localToEpoch, readSchedule, type TaskSchedule } from '../data/scheduleCodec';
import { DEFAULT_TIME_ZONE, type ScheduledTask } from '../data/scheduledTaskRecords';

/** What to tell somebody whose task would never run; nothing when it will. */
export function findScheduleFault(schedule: TaskSchedule, timezone: string): string | undefined {
  const { type, date, time, days, dates } = schedule;
  if (type === 3 && !days.length) return translate('ScheduledTaskWeekDayRequired');
  if (type === 4 && !dates.length) return translate('ScheduledTaskMonthDateRequired');
  if (type !== 1) return undefined;
  let instant = 0;
  try {
    instant = localToEpoch(date, time, timezone) * 1000;
  } catch {
    // A moment that doesn't exist never comes.
  }
  return instant > Date.now() ? undefined : translate('TaskRecommendFutureTime');
}

/** The same for a task as it is stored. */
export function findTaskFault(task: ScheduledTask): string | undefined {
  const schedule = readSchedule(task);
  return schedule && findScheduleFault(schedule, task.timezone || DEFAULT_TIME_ZONE);
}
