import { quoteOf } from './prices';
import { findSecurity, type Security } from './securities';

const currencies = ['CNY', 'HKD', 'USD', 'EUR', 'GBP'] as const;
export type Currency = (typeof currencies)[number];

export const isCurrency = (text: unknown): text is Currency => currencies.includes(text as Currency);

export function currencyOf({ kind }: Security): Currency {
  if (kind === 'hk' || kind === 'etfhk') return 'HKD';
  return kind === 'us' || kind === 'etfus' ? 'USD' : 'CNY';
}

/** Yuan for one unit, at the present price of the pair. */
function inYuan(currency: Currency): number {
  const pair = findSecurity(`${currency}CNY.EX`);
  return pair ? quoteOf(pair).close : 1;
}

export const exchangeRate = (from: Currency, to: Currency): number =>
  from === to ? 1 : inYuan(from) / inYuan(to);
