import { sizeText } from '~/app/base/text/sizeText';
import { timeText } from '~/app/base/text/timeText';

export const formatEntrySize = (size = 0): string =>
  sizeText(size, { digits: { KB: 0 }, isTrimmed: false, fallback: '0 B' });

const dayText = (daysAgo: number, time: string) => [`今天 ${time}`, `昨天 ${time}`][daysAgo];

export function formatRelativeTime(
  time: number | string | null | undefined,
  now: number = Date.now(),
): string {
  const age = now - Number(time);
  return age >= 0 && age < 60_000 ? '刚刚' : timeText(time, { now, dayText });
}
