import { dateLib } from '~/app/base/text/dateLib';
import { shownLanguage } from '~/i18n/shownLanguage';

/** 2026年10月8日, or Oct 8, 2026. What is no date stays as it is. */
export function growthDateText(date: string, month: 'short' | 'long'): string {
  const day = dateLib(date);
  if (!day.isValid()) return date;
  return day.toDate().toLocaleDateString(shownLanguage(), { year: 'numeric', month, day: 'numeric' });
}
