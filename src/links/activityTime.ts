import { dateOf } from '~/app/base/text/timeText';

/** In milliseconds. The service writes more digits of a second than browsers read. */
export function activityTime(value: unknown): number | undefined {
  if (typeof value !== 'number' && typeof value !== 'string') return undefined;
  const date = dateOf(typeof value === 'string' ? value.trim().replace(/(\.\d{3})\d+/, '$1') : value);
  return date.isValid() ? date.valueOf() : undefined;
}
