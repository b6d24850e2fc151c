import type { BankProduct } from './bankProducts';
import { dice, swing } from './chance';
import { dateText, tradingDay } from './sessions';

export interface NetValue {
  /** 20260331. */
  date: string;
  value: number;
}

/** Such products creep upwards: what a day brings, and how far it strays from that. */
const [GROWTH, RESTLESSNESS] = [0.00012, 0.0003];

const values = new Map<string, number[]>();

/** One for each trading day since the product was set up, the latest last. */
function valuesOf({ code, netValue, age }: BankProduct): readonly number[] {
  const known = values.get(code);
  if (known) return known;
  const draw = dice(`${code} net values`);
  const found = [netValue];
  while (found.length < age) {
    const next = found[found.length - 1] / (1 + GROWTH + RESTLESSNESS * swing(draw));
    found.push(Math.round(next * 1e4) / 1e4);
  }
  values.set(code, found.reverse());
  return found;
}

export const netValuesOf = (product: BankProduct): NetValue[] =>
  valuesOf(product).map((value, place, all) => ({ value, date: dateText(tradingDay(all.length - place)) }));

/** Per cent over so many trading days, or since the product was set up; null for one that is younger. */
export function returnOver(product: BankProduct, days?: number): number | null {
  const all = valuesOf(product);
  const start = all.length - 1 - (days ?? all.length - 1);
  return start < 0 ? null : (all[all.length - 1] / all[start] - 1) * 100;
}

/** Trading days of the periods that services speak of. */
export const PERIOD_DAYS = { '1W': 5, '1M': 21, '3M': 63, '6M': 125, '1Y': 250, '2Y': 500, '3Y': 750 };
