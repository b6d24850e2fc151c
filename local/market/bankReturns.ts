import type { BankProduct } from './bankProducts';
import { pastDays } from './history';
import { findSecurity } from './securities';
import { dateText, tradingDay } from './sessions';

export interface NetValue {
  /** 20260331. */
  date: string;
  value: number;
}

const known = new Map<string, NetValue[]>();

/** A product's net values since it was set up, oldest first. */
export function netValuesOf({ code, age }: BankProduct): readonly NetValue[] {
  const values = known.get(code);
  if (values) return values;
  const security = findSecurity(code);
  const days = (security ? pastDays(security) : []).slice(-age);
  const found = days.map(({ close }, place) => ({
    date: dateText(tradingDay(days.length - place)),
    value: close,
  }));
  known.set(code, found);
  return found;
}

/** Per cent over so many trading days; null for a product that is younger. */
export function returnOver(product: BankProduct, days: number): number | null {
  const values = netValuesOf(product);
  if (values.length <= days) return null;
  return (values[values.length - 1].value / values[values.length - 1 - days].value - 1) * 100;
}

/** Trading days of the periods that services speak of. */
export const PERIOD_DAYS = { '1W': 5, '1M': 21, '3M': 63, '6M': 125, '1Y': 250, '2Y': 500, '3Y': 750 };
