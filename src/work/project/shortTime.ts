import { timeText } from '~/app/base/text/timeText';

/** Day and minute, as lists show them. */
export const shortTime = (time: string | number | undefined): string =>
  timeText(time, { dayText: () => undefined, dates: ['MM/DD HH:mm', 'MM/DD HH:mm'], fallback: '—' });
