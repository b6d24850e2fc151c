import { getAppLanguage } from '~/i18n/appLanguage';
import { translate } from '~/i18n/translate';
import type { Deliverable } from '../data/records/WorkRecords';

const SECOND_MS = 1000;
const MINUTE_MS = 60 * SECOND_MS;
const HOUR_MS = 60 * MINUTE_MS;
const DAY_MS = 24 * HOUR_MS;
const KILOBYTE = 1024;
const MEGABYTE = KILOBYTE * KILOBYTE;

/** "" for a size that nobody knows. */
export function fileSizeText(size: unknown): string {
  const bytes = Number(size);
  if (!Number.isFinite(bytes) || bytes <= 0) return '';
  const short = (count: number) => count.toFixed(1).replace(/\.0$/, '');
  if (bytes >= MEGABYTE) return `${short(bytes / MEGABYTE)} MB`;
  return bytes >= KILOBYTE ? `${short(bytes / KILOBYTE)} KB` : `${bytes} B`;
}

export function fileAgeText(time: string | undefined, now = Date.now()): string {
  const date = new Date(time ?? '');
  const age = now - date.getTime();
  if (Number.isNaN(age)) return '—';
  if (age < MINUTE_MS) return translate('work.justNow');
  if (age < HOUR_MS) return translate('work.minutesAgo', { count: Math.floor(age / MINUTE_MS) });
  if (age < DAY_MS) return translate('work.hoursAgo', { count: Math.floor(age / HOUR_MS) });
  if (age < 7 * DAY_MS) return translate('work.daysAgo', { count: Math.floor(age / DAY_MS) });
  return date.toLocaleDateString(getAppLanguage());
}

/** "" for a name without a dot. */
export const extensionOf = (name: string): string =>
  name.includes('.') ? name.slice(name.lastIndexOf('.') + 1).toUpperCase() : '';

/** What a file is, how large, and since when. */
export const fileFacts = ({ name = '', size_bytes, size, updated_at, created_at }: Deliverable): string =>
  [
    extensionOf(name) || translate('work.file'),
    fileSizeText(size_bytes ?? size),
    fileAgeText(updated_at ?? created_at),
  ]
    .filter(Boolean)
    .join(' · ');
