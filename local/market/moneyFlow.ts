import { chance } from './chance';
import { quoteOf, type Quote } from './prices';
import { tradedIn, type Security } from './securities';

/** Sizes of orders, the largest first, each bought (in) and sold (out). */
export const FLOWS = [1, 2, 3, 4].flatMap((size) => [`AMOUNT${size}_IN`, `AMOUNT${size}_OUT`]);

/** Which part of the turnover each kind of order makes up; all of them together are 1. */
function sharesOf(security: Security): number[] {
  const parts = tradedIn(security);
  const weighted =
    parts.length > 0
      ? parts.map((part) => ({ weight: quoteOf(part).turnover, shares: sharesOf(part) }))
      : [{ weight: 1, shares: FLOWS.map((flow) => 0.5 + chance(`${security.code} ${flow}`)) }];
  const amounts = FLOWS.map((_, flow) =>
    weighted.reduce((total, { weight, shares }) => total + weight * shares[flow], 0),
  );
  const total = amounts.reduce((sum, amount) => sum + amount, 0);
  return amounts.map((amount) => amount / total);
}

/** The turnover by kinds of orders, to the last yuan. */
export function flowsOf(security: Security, { turnover }: Quote): number[] {
  const amounts = sharesOf(security).map((share) => Math.floor(turnover * share));
  amounts[0] += turnover - amounts.reduce((sum, amount) => sum + amount, 0);
  return amounts;
}
