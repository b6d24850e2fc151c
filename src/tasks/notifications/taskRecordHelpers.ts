import { dateLib } from '~/app/base/text/dateLib';
import { translate } from '~/i18n/translate';
import type { TaskRecord } from '../data/scheduledTaskRecords';

/** Of every list of all results. */
export const TASK_RECORD_PAGE_SIZE = 10;

export const recordTitle = ({ title, sourceTitle, question, prompt }: TaskRecord, fallback: string): string =>
  title || sourceTitle || question || prompt || fallback;

/** When a task ran, the nearer the shorter. A date that can't be read is shown as it came. */
export function runTimeText(date = ''): string {
  const time = dateLib(date);
  if (!date || !time.isValid()) return date;
  const today = dateLib();
  if (time.isSame(today, 'day')) return `${translate('ChatToday')} ${time.format('HH:mm')}`;
  if (time.isSame(today.subtract(1, 'day'), 'day'))
    return `${translate('ChatYesterday')} ${time.format('HH:mm')}`;
  return time.format('MM-DD HH:mm');
}

/** The chat with the answer of a run, which is read from then on. */
export function recordChatPath({ contextId, source }: TaskRecord, more: Record<string, string> = {}): string {
  const query = new URLSearchParams({
    ...(contextId && { contextId }),
    ...more,
    ...(source && { source: String(source) }),
    from: 'scheduledRecord',
  });
  return `/zoltGPT/true?${query}`;
}
