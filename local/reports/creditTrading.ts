import { chance } from '../market/chance';
import { daysBetween } from '../market/history';
import { findSecurity } from '../market/securities';
import type { Parameters, Reports } from './Report';

const between = (from: number, to: number, name: string) => from + (to - from) * chance(name);

/** What was bought with borrowed money, and sold with borrowed shares. Not every share may be. */
function marginTrading({ zoltcode = '', startdate, enddate }: Parameters) {
  const security = findSecurity(zoltcode);
  if (security?.kind !== 'cn' || chance(`${security.code} on credit`) < 0.1) return [];
  let owed = security.shares * security.previousClose * between(0.01, 0.03, `${security.code} owed`);
  let lent = security.shares * between(0.00001, 0.0001, `${security.code} lent`);
  // Newest first, as the service lists them: what is owed at the end of a day tells of the one before.
  return daysBetween(security, startdate, enddate)
    .reverse()
    .map(({ date, close, turnover, volume }) => {
      const part = (name: string) => between(0.06, 0.11, `${security.code} ${date} ${name}`);
      const [bought, paid] = [turnover * part('bought'), turnover * part('paid')];
      const [sold, given] = [volume * part('sold') * 0.002, volume * part('given') * 0.002];
      const row = {
        _date: date,
        _financingBoughtMoney: Math.round(bought),
        _financingPayMoney: Math.round(paid),
        _netBoughtMoney: Math.round(bought - paid),
        _securitiesSell: Math.round(sold),
        _securitiesPay: Math.round(given),
        _netSell: Math.round(sold) - Math.round(given),
        _financingMoney: Math.round(owed),
        _securitiesMoney: Math.round(lent * close),
        _securitiesLeft: Math.round(lent),
        _close: close,
      };
      owed -= bought - paid;
      lent = Math.max(0, lent - sold + given);
      return row;
    });
}

/** Shares sold short day by day; columns go by their places. */
function shortSelling({ zoltcode = '', startdate, enddate }: Parameters) {
  const security = findSecurity(zoltcode);
  if (security?.kind !== 'hk') return [];
  return daysBetween(security, startdate, enddate).map(({ date, close, volume }) => {
    const ofMonth = between(8, 18, `${security.code} ${date.slice(0, 6)} short`);
    const ratio = ofMonth * between(0.8, 1.2, `${security.code} ${date} short`);
    return {
      col_2: date,
      col_3: Math.round((volume * ratio) / 100),
      col_7: close,
      col_12: Math.round(ratio * 100) / 100,
    };
  });
}

export const reports: Reports = {
  'Cloud:Kv9:FinancingSecuritiesLending': marginTrading,
  'Cloud:HKKv9:OSStockShortSelling': shortSelling,
};
