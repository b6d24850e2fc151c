import { timeText } from '~/app/base/text/timeText';
import { translate } from '~/i18n/translate';

/** After a month people think in dates. */
const MOST_DAYS = 29;

/** When a client was last heard of: "今天 09:05", "3天前 09:05", "03/02 09:05", "2024/03/02 09:05". */
export const formatLinkActivityTime = (time: number | undefined, now = Date.now()): string =>
  timeText(time, {
    now,
    dates: ['MM/DD HH:mm', 'YYYY/MM/DD HH:mm'],
    dayText: (days, clock) => {
      if (days === 0) return `${translate('linkActivityToday')} ${clock}`;
      if (days === 1) return `${translate('linkActivityYesterday')} ${clock}`;
      const isThisYear = new Date(time ?? 0).getFullYear() === new Date(now).getFullYear();
      const isNear = days > 1 && days <= MOST_DAYS && isThisYear;
      return isNear ? `${translate('linkActivityDaysAgo', { days })} ${clock}` : undefined;
    },
  });
