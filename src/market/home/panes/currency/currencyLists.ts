/*
 * Holds the sectors, fixed codes and ranking tabs of the digital currency pane, with two helpers
 * that choose its Hong Kong funds and write its prices.
 */
import { listed } from '../listed';
import type { SectorMember } from '../sectorMembers';
import { NO_VALUE } from '~/market/data/quotes/quoteNumberFormat';

/**
 * Asks for more than the nine funds shown, because pickHkCurrencyEtfs takes out the featured ones
 * and cuts the rest to seven.
 */
export const HK_CURRENCY_ETFS = { sector: '1000074402000000', count: 30, withTurnover: true };
export const US_CURRENCY_ETFS = { sector: '1000056450000000', count: 6, withTurnover: true };

const FEATURED_BITCOIN_ETFS = listed('3430.HK MBC比特币; 3008.HK 博时比特币');

export const BLOCKCHAIN_INDICES = listed(
  '884215.QZ A股区块链指数; 887684.QZ 港股区块链指数; 8884044.QZ 美股区块链指数',
);

export const CURRENCY_STOCK_SECTIONS = [
  { titleKey: 'stockHomeMarketCurrencyCnStocks', sector: '1000011288000000' },
  { titleKey: 'stockHomeMarketCurrencyHkStocks', sector: '1000031979000000' },
  { titleKey: 'stockHomeMarketCurrencyUsStocks', sector: '1000041873000000' },
] as const;

export const CURRENCY_RANK_TABS = [
  { key: 'up', titleKey: 'stockHomeMarketCurrencyRankUp', order: 'CHANGERANGE DESC' },
  { key: 'down', titleKey: 'stockHomeMarketCurrencyRankDown', order: 'CHANGERANGE ASC' },
  { key: 'turnover', titleKey: 'stockHomeMarketCurrencyRankTurnover', order: 'TURNOVER DESC' },
] as const;

/** Seven that move most, and behind them the two that are always there. */
export function pickHkCurrencyEtfs(found: readonly SectorMember[]): SectorMember[] {
  const isFeatured = ({ code }: SectorMember) => FEATURED_BITCOIN_ETFS.some((etf) => etf.code === code);
  // A loaded entry wins over the fixed one; a featured fund that is not in the reply still shows.
  const featured = FEATURED_BITCOIN_ETFS.map((etf) => found.find(({ code }) => code === etf.code) ?? etf);
  // The slice follows the order of the reply, so these are the top movers only if the reply is
  // sorted that way.
  return [...found.filter((etf) => !isFeatured(etf)).slice(0, 7), ...featured];
}

/** A third decimal only where it says something. */
export function currencyPriceText(price: number | null): string {
  if (price === null) return NO_VALUE;
  // In floating point 1.1 * 100 is slightly more than 110, so a tolerance decides: 1.1 gives 1.10,
  // while 1.235 is 123.5 cents and gives 1.235.
  const cents = price * 100;
  return price.toFixed(Math.abs(cents - Math.round(cents)) < 1e-6 ? 2 : 3);
}
