/*
 * Words the day of a meeting for a language, and falls back to `dateText` when there is no real
 * calendar day.
 */
import { addDaysToDate, chineseDayText } from '../records/beijingTime';
import type { Meeting } from '../records/Meeting';
import { isEnglishCode } from '../records/rowValues';

/** 5月5日, or May 5. */
export function formatMeetingDay(
  { date, startTime, dateText }: Pick<Meeting, 'date' | 'startTime' | 'dateText'>,
  language: string,
): string {
  const day = date || startTime.slice(0, 10);
  if (!day || addDaysToDate(day) !== day) return dateText;
  if (!isEnglishCode(language)) return chineseDayText(day);
  const options = { month: 'short', day: 'numeric', timeZone: 'UTC' } as const;
  // A bare date is read as midnight UTC; formatted in a zone west of it, it would be the day
  // before.
  return new Date(day).toLocaleDateString('en-US', options);
}
