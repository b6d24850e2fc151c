/*
 * Serves two operations on one path: the trading day after a date, and the options on a share
 * grouped by their last trading day. Both need a date of eight digits, which is checked before the
 * operation is looked at.
 */
import { optionsOn } from '../../market/options';
import { findSecurity } from '../../market/securities';
import { Reply, signedIn, type Service } from '../../service';

const DAY = 86_400_000;

/**
 * Months count from 0 in Date.UTC, hence the minus one. Working in UTC keeps the server's time
 * zone from shifting the day.
 */
const timeOf = (date: string) => Date.UTC(+date.slice(0, 4), +date.slice(4, 6) - 1, +date.slice(6));

function nextTradingDay(date: string): string {
  const next = new Date(timeOf(date) + DAY);
  // Steps over Saturday and Sunday alone: 20250103, a Friday, leads to 20250106.
  while ([0, 6].includes(next.getUTCDay())) next.setUTCDate(next.getUTCDate() + 1);
  return next.toISOString().slice(0, 10).split('-').join('');
}

/** Which options there are on a share. Only one has them. */
export const service: Service = {
  routes: {
    'POST /Zolt.Option.WebService/api/ova/:operation': signedIn(({ params, body }) => {
      const { date = '', zoltCode = '' } = Object(body) as { date?: string; zoltCode?: string };
      if (!/^\d{8}$/.test(date)) return { result: 1, contents: [] };
      if (params.operation === 'queryTDaysOffset') return { result: 0, contents: [nextTradingDay(date)] };
      if (params.operation !== 'getOptionList') return new Reply(404);
      const share = findSecurity(zoltCode);
      const options = share?.code === '0700.HK' ? optionsOn(share) : [];
      // A Set keeps the order of first appearance, so the groups follow the order of the options.
      const days = [...new Set(options.map(({ endTradeDay }) => endTradeDay))];
      return {
        result: 0,
        contents: days.map((endTradeDay) => ({
          endTradeDay,
          optionList: options
            .filter((option) => option.endTradeDay === endTradeDay)
            .map(({ code, direction, strike }) => ({ zoltCode: code, direction, exercisePrice: strike })),
        })),
      };
    }),
  },
};
