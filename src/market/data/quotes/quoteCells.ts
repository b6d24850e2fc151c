import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';

export type Trend = 'up' | 'down' | 'flat';

/** A column under the name as written, in lower or in upper case. */
export const readColumn = (row: QuoteRow, name: string): unknown =>
  row[name] ?? row[name.toLowerCase()] ?? row[name.toUpperCase()];

interface Cell {
  value?: unknown;
  originalValue?: unknown;
  updown?: unknown;
  invalid?: unknown;
  noaccess?: unknown;
  nDec?: unknown;
}

const isCell = (cell: unknown): cell is Cell => typeof cell === 'object' && cell !== null;

const contentOf = (cell: unknown): unknown => (isCell(cell) ? (cell.value ?? cell.originalValue) : cell);

/** The gateway has no value for the cell, or none for this user. */
export const isFlaggedCell = (cell: unknown): boolean =>
  isCell(cell) && [cell.invalid, cell.noaccess].some((flag) => String(flag) === '1');

/** What a cell shows, whatever its flags say. */
export function cellValueText(cell: unknown): string {
  const content = contentOf(cell);
  if (typeof content === 'string') return content.trim();
  return typeof content === 'number' && Number.isFinite(content) ? String(content) : '';
}

export const cellText = (cell: unknown): string => (isFlaggedCell(cell) ? '' : cellValueText(cell));

/** The number in a cell or text, which may be grouped by commas and carry a sign and "%". */
export function cellNumber(cell: unknown): number | null {
  const text = cellValueText(cell).replace(/[,%+]/g, '').trim();
  const number = Number(text);
  return text !== '' && Number.isFinite(number) ? number : null;
}

/** How many decimals a cell shows; null when it doesn't tell. */
export function cellPrecision(cell: unknown): number | null {
  if (!isCell(cell)) return null;
  const { nDec, value } = cell;
  if (typeof nDec === 'number' && Number.isInteger(nDec) && nDec >= 0 && nDec <= 20) return nDec;
  return typeof value === 'string' ? (/^[+-]?\d+\.(\d+)$/.exec(value)?.[1].length ?? null) : null;
}

export function cellTrend(cell: unknown): Trend {
  if (!isCell(cell) || isFlaggedCell(cell)) return 'flat';
  const direction = String(cell.updown ?? '').trim();
  if (direction === '1') return 'up';
  return direction === '-1' ? 'down' : 'flat';
}

export const normalizeCode = (code: unknown): string => cellValueText(isCell(code) ? '' : code).toUpperCase();

/** In the order of their first appearance. */
export const normalizeCodes = (codes: readonly unknown[]): string[] =>
  Array.from(new Set(codes.map(normalizeCode))).filter(Boolean);
