import { readEntry } from '../entry/readEntry';
import type { PortfolioBuilderRow } from './PortfolioBuilder';

/** A row with its numbers as they are typed, "1." included. */
export interface EnteredRow {
  id: number;
  code: string;
  name: string;
  quantity: string;
  cost: string;
}

let count = 0;

/** The same security may stand in several rows. */
export function enterRow({ code, name, quantity, cost }: PortfolioBuilderRow): EnteredRow {
  count += 1;
  return { id: count, code, name, quantity: String(quantity), cost: String(cost) };
}

export const enterNewRow = ({ code, name }: { code: string; name: string }): EnteredRow => ({
  ...enterRow({ code, name, quantity: 0, cost: 0 }),
  quantity: '',
  cost: '',
});

/** Undefined for what can't be a holding: none of it, or without a price. */
export function readRow({
  code,
  name,
  quantity,
  cost,
}: Omit<EnteredRow, 'id'>): PortfolioBuilderRow | undefined {
  const row = { code, name, quantity: readEntry(quantity), cost: readEntry(cost) };
  const isValid =
    Number.isFinite(row.quantity) && row.quantity > 0 && Number.isFinite(row.cost) && row.cost >= 0;
  return isValid ? row : undefined;
}
