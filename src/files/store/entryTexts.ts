import { dateLib } from '~/app/base/text/dateLib';

const KILOBYTE = 1024;
const MEGABYTE = KILOBYTE * KILOBYTE;

export function formatEntrySize(size = 0): string {
  if (size < KILOBYTE) return `${size} B`;
  return size < MEGABYTE ? `${Math.round(size / KILOBYTE)} KB` : `${(size / MEGABYTE).toFixed(1)} MB`;
}

export function formatRelativeTime(
  time: number | string | null | undefined,
  now: number = Date.now(),
): string {
  const date = dateLib(time || null);
  if (!date.isValid()) return '';
  const age = now - date.valueOf();
  if (age >= 0 && age < 60_000) return '刚刚';
  const today = dateLib(now);
  // Rounded: a day on which clocks change is longer or shorter than others.
  const days = Math.round(today.startOf('day').diff(date.startOf('day'), 'day', true));
  if (days === 0) return `今天 ${date.format('HH:mm')}`;
  if (days === 1) return `昨天 ${date.format('HH:mm')}`;
  return date.format(date.year() === today.year() ? 'MM-DD HH:mm' : 'YYYY-MM-DD HH:mm');
}
