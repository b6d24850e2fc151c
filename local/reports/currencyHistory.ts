/*
 * Answers with a security's past closes between two dates, both included; an unknown code gives an
 * empty list.
 */
import { pastDays } from '../market/history';
import { findSecurity } from '../market/securities';
import { dateText, tradingDay } from '../market/sessions';
import type { Reports } from './Report';

/** Closing rates day by day, oldest first. */
export const reports: Reports = {
  'ZSD s_dq_close': ({ zoltcode, start, end }) => {
    const security = findSecurity(zoltcode ?? '');
    if (!security) return [];
    const past = pastDays(security);
    // The place sets the date: of three closes the first is dated three trading days back, the
    // last one.
    return past
      .map(({ close }, place) => ({ date: dateText(tradingDay(past.length - place)), value: close }))
      .filter(({ date }) => date >= start && date <= end);
  },
};
