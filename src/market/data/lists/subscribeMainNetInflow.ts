import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { requireDataRuntime } from '../client/dataClientBridge';
import { quoteLiteral } from '../client/quoteLiteral';
import { watchTable } from '../client/watchTable';
import { cellNumber, cellText, normalizeCode, normalizeCodes, readColumn } from '../quotes/quoteCells';

/** What large and very large orders have brought in, and taken out. */
const IN = ['ZIND_L2_AMOUNT1_IN', 'ZIND_L2_AMOUNT2_IN'];
const OUT = ['ZIND_L2_AMOUNT1_OUT', 'ZIND_L2_AMOUNT2_OUT'];

function inflowOf(row: QuoteRow): number | null {
  const read = (columns: string[]) => columns.map((name) => cellNumber(readColumn(row, name)));
  const [gains, losses] = [read(IN), read(OUT)];
  if ([...gains, ...losses].every((amount) => amount === null)) return null;
  const sum = (amounts: (number | null)[]) => amounts.reduce<number>((total, one) => total + (one ?? 0), 0);
  return sum(gains) - sum(losses);
}

/** By code; securities without any figure are left out. */
export function mainNetInflows(rows: readonly QuoteRow[]): Map<string, number> {
  const inflows = new Map<string, number>();
  for (const row of rows) {
    const inflow = inflowOf(row);
    const code = normalizeCode(cellText(readColumn(row, 'ZOLTCODE')));
    if (code && inflow !== null) inflows.set(code, inflow);
  }
  return inflows;
}

interface NetInflowOptions {
  zoltCodes: readonly unknown[];
  onMap: (inflows: Map<string, number>) => void;
  onError: (error: Error) => void;
}

/** Follows what large orders bring into these securities, less what they take out. Resolves with the end of it. */
export async function subscribeMainNetInflow({
  zoltCodes,
  onMap,
  onError,
}: NetInflowOptions): Promise<() => void> {
  requireDataRuntime();
  const codes = normalizeCodes(zoltCodes);
  if (!codes.length) return () => {};
  const columns = ['ZOLTCODE', IN[0], OUT[0], IN[1], OUT[1]].join(', ');
  const statement = `QVSELECT ROW 1 TO ${codes.length} ${columns} ZCODES (${codes.map((code) => quoteLiteral(code)).join(',')}) LATENCY(500 MS)`;
  return watchTable(statement, {}, { onUpdate: (rows) => onMap(mainNetInflows(rows)), onError });
}
