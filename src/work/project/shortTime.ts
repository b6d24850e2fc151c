import { getAppLanguage } from '~/i18n/appLanguage';

/** Day and minute, as lists show them. */
export function shortTime(time: string | number | undefined): string {
  const date = new Date(time ?? '');
  if (Number.isNaN(date.getTime())) return '—';
  return date.toLocaleString(getAppLanguage(), {
    month: '2-digit',
    day: '2-digit',
    hour: '2-digit',
    minute: '2-digit',
    hourCycle: 'h23',
  });
}
