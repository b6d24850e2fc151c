/*
 * Builds reports of dated values from a function that gives one figure for a security and a number
 * of trading days back. The wrapper handles the lookup, the dates and the range, so a new series
 * needs just its figure.
 */
import { pastDays } from '../market/history';
import { mainInflowOf } from '../market/moneyFlow';
import { findSecurity, type Security } from '../market/securities';
import { dateText, tradingDay } from '../market/sessions';
import type { Report, Reports } from './Report';

/** One figure of each full trading day, oldest first. */
const daily =
  (figureOf: (security: Security, back: number) => number): Report =>
  ({ zoltcode, start, end }) => {
    const security = findSecurity(zoltcode ?? '');
    if (!security) return [];
    // Three days of history give 3, 2 and 1 days back. The range is applied before figureOf, so
    // days outside it cost nothing.
    return pastDays(security)
      .map((_, place, { length }) => length - place)
      .map((back) => ({ date: dateText(tradingDay(back)), back }))
      .filter(({ date }) => date >= start && date <= end)
      .map(({ date, back }) => ({ date, value: figureOf(security, back) }));
  };

export const reports: Reports = {
  'ZSD s_dq_close': daily((security, back) => pastDays(security)[pastDays(security).length - back].close),
  'ZSD S_MFD_INFLOW_ML1': daily(mainInflowOf),
};
