import { getAppLanguage } from '~/i18n/appLanguage';
import { translate } from '~/i18n/translate';

const DAY_MS = 86_400_000;
const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/** The hour of a message, with its day where that isn't today. */
export function relativeMessageTime(text: string | undefined, now = new Date()): string {
  const date = new Date(text ?? '');
  if (Number.isNaN(date.getTime())) return '—';
  const language = getAppLanguage();
  const time = date.toLocaleTimeString(language, { hour: '2-digit', minute: '2-digit', hourCycle: 'h23' });
  const days = Math.round((midnight(now) - midnight(date)) / DAY_MS);
  if (days === 0) return time;
  if (days === 1) return translate('work.yesterdayAt', { time });
  if (days === 2) return translate('work.dayBeforeAt', { time });
  return `${date.toLocaleDateString(language, { month: '2-digit', day: '2-digit' })} ${time}`;
}
