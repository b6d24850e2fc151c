import type { AppLanguage } from '~/i18n/normalizeLanguage';
import { translate } from '~/i18n/translate';

/** 3月, or March. */
export const monthName = (month: number, language: AppLanguage, style: 'long' | 'short' = 'long'): string =>
  language === 'en-US'
    ? new Date(2000, month - 1).toLocaleDateString('en-US', { month: style })
    : `${month}月`;

/** From Monday on. */
export const weekdayNames = (): string[] =>
  (['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const).map((day) =>
    translate(`meeting.calendar.weekday.${day}`),
  );

/** What a screen reader says of a day. */
export const dayName = (date: string, has: boolean, isUnknown: boolean): string =>
  `${date}, ${translate(`meeting.calendar.${has ? 'hasMeeting' : isUnknown ? 'unknown' : 'noMeeting'}`)}`;
