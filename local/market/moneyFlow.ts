import { chance } from './chance';
import { type Bar, pastDays } from './history';
import { quoteOf } from './prices';
import { tradedIn, type Security } from './securities';

/** Sizes of orders, the largest first, each bought (in) and sold (out). */
export const FLOWS = [1, 2, 3, 4].flatMap((size) => [`AMOUNT${size}_IN`, `AMOUNT${size}_OUT`]);

const dayOf = (security: Security, back: number): Bar =>
  back === 0 ? quoteOf(security) : pastDays(security)[pastDays(security).length - back];

/** Which part of the day's turnover each kind of order makes up; all of them together are 1. */
function sharesOf(security: Security, back: number): number[] {
  const parts = tradedIn(security);
  const day = back === 0 ? '' : ` ${back}`;
  const weighted =
    parts.length > 0
      ? parts.map((part) => ({ weight: dayOf(part, back).turnover, shares: sharesOf(part, back) }))
      : [{ weight: 1, shares: FLOWS.map((flow) => 0.5 + chance(`${security.code} ${flow}${day}`)) }];
  const amounts = FLOWS.map((_, flow) =>
    weighted.reduce((total, { weight, shares }) => total + weight * shares[flow], 0),
  );
  const total = amounts.reduce((sum, amount) => sum + amount, 0);
  return amounts.map((amount) => amount / total);
}

/** The turnover by kinds of orders, to the last yuan. `back` tells how many days ago it was. */
export function flowsOf(security: Security, { turnover }: Pick<Bar, 'turnover'>, back = 0): number[] {
  const amounts = sharesOf(security, back).map((share) => Math.floor(turnover * share));
  amounts[0] += turnover - amounts.reduce((sum, amount) => sum + amount, 0);
  return amounts;
}

/** What large and very large orders brought in on a past day, less what they took out. */
export function mainInflowOf(security: Security, back: number): number {
  const [hugeIn, hugeOut, largeIn, largeOut] = flowsOf(security, dayOf(security, back), back);
  return hugeIn + largeIn - hugeOut - largeOut;
}
