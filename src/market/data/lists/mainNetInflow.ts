import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { cellNumber, readColumn } from '../quotes/quoteCells';

/** What large orders bought and sold. */
export const MAIN_FLOW_COLUMNS = [
  'ZIND_L2_AMOUNT1_IN',
  'ZIND_L2_AMOUNT1_OUT',
  'ZIND_L2_AMOUNT2_IN',
  'ZIND_L2_AMOUNT2_OUT',
];

/** Money that large orders brought in, less what they took out; null without any of the amounts. */
export function readMainNetInflow(row: QuoteRow): number | null {
  const amounts = MAIN_FLOW_COLUMNS.map((name) => cellNumber(readColumn(row, name)));
  if (amounts.every((amount) => amount === null)) return null;
  const [largeIn, largeOut, middleIn, middleOut] = amounts.map((amount) => amount ?? 0);
  return largeIn + middleIn - largeOut - middleOut;
}
