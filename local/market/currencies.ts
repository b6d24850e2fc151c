import { quoteOf } from './prices';
import { findSecurity, type Security } from './securities';

const currencies = ['CNY', 'HKD', 'USD', 'EUR', 'GBP', 'SGD', 'JPY', 'AUD', 'TWD'] as const;
export type Currency = (typeof currencies)[number];

export const isCurrency = (text: unknown): text is Currency => currencies.includes(text as Currency);

export function currencyOf({ kind }: Security): Currency {
  if (kind === 'hk' || kind === 'etfhk') return 'HKD';
  if (kind === 'tw') return 'TWD';
  return kind === 'us' || kind === 'etfus' ? 'USD' : 'CNY';
}

/** Nobody fixes a price for this pair. */
const TWD_IN_YUAN = 0.226;

/** Yuan for one unit, at the present price of the pair. */
function inYuan(currency: Currency): number {
  if (currency === 'TWD') return TWD_IN_YUAN;
  const pair = findSecurity(`${currency}CNY.EX`);
  if (!pair) return 1;
  // Yen are priced by the hundred.
  return quoteOf(pair).close / (currency === 'JPY' ? 100 : 1);
}

export const exchangeRate = (from: Currency, to: Currency): number =>
  from === to ? 1 : inYuan(from) / inYuan(to);
