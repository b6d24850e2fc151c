import { dateLib } from '~/app/base/text/dateLib';
import type { TaskStatus } from './StreamEvent';
import { isTaskFinished } from './taskStates';

const TIMESTAMP = /^(\d{4}-\d{2}-\d{2})[T ](\d{2}:\d{2})(?::(\d{2})(?:\.\d+)?)?(Z|[+-]\d{2}:?\d{2})?$/;

function readTimestamp(value: unknown) {
  const match = typeof value === 'string' ? TIMESTAMP.exec(value.trim()) : null;
  if (!match) return undefined;
  const [, date, time, seconds = '00', zone = ''] = match;
  // The date library reads 30 February as 1 March unless it is strict, and strictly it reads no time zones.
  // It isn't this device's clock, which may skip that hour.
  if (!dateLib.utc(`${date} ${time}:${seconds}`, 'YYYY-MM-DD HH:mm:ss', true).isValid()) return undefined;
  // Older WebKit knows zones only behind a "T" and with a colon.
  const at = dateLib(`${date}T${time}:${seconds}${zone.replace(/(\d{2})(\d{2})$/, '$1:$2')}`);
  return at.isValid() ? at : undefined;
}

/** When the task ended; nothing as long as it runs or waits. */
export const taskCompletedAt = (
  status: (Pick<TaskStatus, 'timestamp'> & { state?: string }) | null | undefined,
): string | undefined =>
  isTaskFinished(status?.state) && readTimestamp(status?.timestamp) ? status?.timestamp : undefined;

type Translate = (key: string, values?: Record<string, string>) => string;

/** "Today 09:30", "Friday 09:30", "03/08 09:30" or "2025/03/08". */
export function formatAnswerTime(
  timestamp: string | null | undefined,
  translate: Translate,
  now: Date | string | number = new Date(),
): string {
  const at = readTimestamp(timestamp);
  if (!at) return '';
  const today = dateLib(now);
  const time = at.format('HH:mm');
  const days = today.startOf('day').diff(at.startOf('day'), 'day');
  if (days === 0) return translate('ChatAnswerTodayAt', { time });
  if (days === 1) return translate('ChatAnswerYesterdayAt', { time });
  if (days >= 2 && days <= 5) {
    const weekday = translate(`ChatAnswerWeekday${at.day()}`);
    return translate('ChatAnswerWeekdayAt', { weekday, time });
  }
  return at.format(at.year() === today.year() ? 'MM/DD HH:mm' : 'YYYY/MM/DD');
}
