import { dateLib } from '~/app/base/text/dateLib';

/** In milliseconds. The service writes more digits of a second than browsers read. */
export function activityTime(value: unknown): number | undefined {
  const time = typeof value === 'string' ? value.trim().replace(/(\.\d{3})\d+/, '$1') : value;
  if (typeof time === 'number') return Number.isFinite(time) ? time : undefined;
  const date = typeof time === 'string' && time ? dateLib(time) : undefined;
  return date?.isValid() ? date.valueOf() : undefined;
}
