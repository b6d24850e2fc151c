/*
 * Writes a time as a calendar day in the device's time zone, which may differ from the day in UTC.
 */
import type { AppLanguage } from '~/i18n/normalizeLanguage';

/** "2026/03/15", in English "03/15/2026"; "--" without a date. */
export function subscriptionDate(text: string, language: AppLanguage): string {
  const date = new Date(text);
  if (!text || Number.isNaN(date.getTime())) return '--';
  return date.toLocaleDateString(language, { year: 'numeric', month: '2-digit', day: '2-digit' });
}
