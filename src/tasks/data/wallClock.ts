import { shownLanguage } from '~/i18n/shownLanguage';
import { DEFAULT_TIME_ZONE } from './scheduledTaskRecords';

/** Slow to make, quick to use. */
const formatters = new Map<string, Intl.DateTimeFormat>();

function formatterOf(timeZone: string): Intl.DateTimeFormat {
  const known = formatters.get(timeZone);
  if (known) return known;
  const formatter = new Intl.DateTimeFormat('en-US', {
    timeZone,
    hourCycle: 'h23',
    year: 'numeric',
    month: '2-digit',
    day: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
    second: '2-digit',
  });
  formatters.set(timeZone, formatter);
  return formatter;
}

/** What clocks show in a zone, as YYYY-MM-DDTHH:mm:ss. Throws for a zone that the device doesn't know. */
export function wallClock(instantMs: number, timeZone: string): string {
  const parts: Record<string, string> = {};
  for (const { type, value } of formatterOf(timeZone).formatToParts(instantMs)) parts[type] = value;
  // Some web views count the first hour of the day as the 24th.
  const hour = parts.hour === '24' ? '00' : parts.hour;
  return `${parts.year.padStart(4, '0')}-${parts.month}-${parts.day}T${hour}:${parts.minute}:${parts.second}`;
}

/** The zone of this device. */
export const deviceTimeZone = (): string =>
  new Intl.DateTimeFormat().resolvedOptions().timeZone || DEFAULT_TIME_ZONE;

/** After a time of the task's: " GMT+8" where the clocks of this device show another one, otherwise "". */
export function foreignZone(zoneOfTask?: string | null): string {
  // Services put null where a task names none.
  const timeZone = zoneOfTask || DEFAULT_TIME_ZONE;
  const now = Date.now();
  try {
    if (wallClock(now, timeZone) === wallClock(now, deviceTimeZone())) return '';
    const formatter = new Intl.DateTimeFormat(shownLanguage(), { timeZone, timeZoneName: 'short' });
    const zone = formatter.formatToParts(now).find(({ type }) => type === 'timeZoneName');
    return ` ${zone?.value ?? timeZone}`;
  } catch {
    // A zone that this device doesn't know.
    return ` ${timeZone}`;
  }
}
