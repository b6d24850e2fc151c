import { textOf } from '~/app/base/records/read';
import { timeText } from '~/app/base/text/timeText';
import type { TaskRecord } from '../data/scheduledTaskRecords';

/** Of every list of all results. */
export const TASK_RECORD_PAGE_SIZE = 10;

export const recordTitle = ({ title, sourceTitle, question, prompt }: TaskRecord, fallback: string): string =>
  [title, sourceTitle, question, prompt].map(textOf).find(Boolean) ?? fallback;

/** When a task ran, the nearer the shorter. A date that can't be read is shown as it came. */
export const runTimeText = (date = ''): string =>
  timeText(date, { dates: ['MM-DD HH:mm', 'MM-DD HH:mm'], fallback: date });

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
