/*
 * Answers one report by spreading a sum over the fixed BROKERS list. A code that is not a Hong
 * Kong share gives an empty list. The weights are divided by their own total, so the parts add up
 * to the sum again, apart from rounding.
 */
import { chance } from '../market/chance';
import { quoteOf } from '../market/prices';
import { findSecurity } from '../market/securities';
import type { Reports } from './Report';

const BROKERS: [zh: string, en: string][] = [
  ['汇港银行', 'Harbour Bank'],
  ['中环证券', 'Central Securities'],
  ['沪港通（上海）', 'Connect (Shanghai)'],
  ['沪港通（深圳）', 'Connect (Shenzhen)'],
  ['维多利亚信托', 'Victoria Trust'],
  ['九龙经纪', 'Kowloon Brokers'],
  ['太平山资本', 'Peak Capital'],
  ['南湾证券', 'South Bay Securities'],
];

/** Through which brokers a Hong Kong share is held: together about half of the company. */
export const reports: Reports = {
  'Stock.CCASS.IntermediaryStockHoldingDetailLatest': ({ zoltcode, lan }) => {
    const security = findSecurity(zoltcode ?? '');
    if (security?.kind !== 'hk') return [];
    const value = (security.shares * quoteOf(security).close) / 2;
    // The place divides the draw, so brokers early in the list tend to hold more: a draw of 0.5
    // weighs 0.8 in first place and 0.4 in second.
    const weights = BROKERS.map(([name], place) => (0.3 + chance(`${security.code} ${name}`)) / (place + 1));
    const whole = weights.reduce((sum, weight) => sum + weight, 0);
    return BROKERS.map(([name, nameEn], place) => ({
      Name: lan === 'EN' ? nameEn : name,
      EstimatedMarketValue: `HKD ${Math.round((value * weights[place]) / whole).toLocaleString('en-US')}`,
      Id: `B${String(place + 1).padStart(5, '0')}`,
    }));
  },
};
