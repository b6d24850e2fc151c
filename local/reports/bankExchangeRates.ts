import { chance } from '../market/chance';
import { quoteOf } from '../market/prices';
import { findSecurity } from '../market/securities';
import { type Reports, takes } from './Report';

const banks = [
  ['中国银行', 'Bank of China'],
  ['工商银行', 'ICBC'],
  ['招商银行', 'China Merchants Bank'],
  ['中信银行', 'China CITIC Bank'],
  ['光大银行', 'China Everbright Bank'],
];

/** What banks pay for foreign money lies below the market's price, what they take for it above. */
const margins: Partial<Record<string, number>> = { '1': -0.004, '4': 0.004 };

/** The banks' own prices of a hundred units, in yuan. */
export const reports: Reports = {
  'Bond.SpecialReport.ForexPricesOverview20': takes(
    'date type currencycodes lan',
    ({ type, currencycodes, lan }) => {
      const pair = findSecurity(`${currencycodes}CNY.EX`);
      const margin = margins[type];
      if (!pair || margin === undefined) return [];
      // The market quotes a hundred yen.
      const market = quoteOf(pair).close * (currencycodes === 'JPY' ? 1 : 100);
      return banks.map(([name, english]) => ({
        BankName: lan === 'en' ? english : name,
        Price: (market * (1 + margin * (0.5 + chance(`${name} ${currencycodes} ${type}`)))).toFixed(2),
      }));
    },
  ),
};
