import { timeText } from '~/app/base/text/timeText';
import { translate } from '~/i18n/translate';

const dayText = (daysAgo: number, time: string) =>
  [time, translate('work.yesterdayAt', { time }), translate('work.dayBeforeAt', { time })][daysAgo];

/** The hour of a message, with its day where that isn't today. */
export const relativeMessageTime = (time: string | undefined, now = new Date()): string =>
  timeText(time, { now, dayText, dates: ['MM/DD HH:mm', 'MM/DD HH:mm'], fallback: '—' });
