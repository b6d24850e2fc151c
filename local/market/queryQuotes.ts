import type { Column, Table, Value } from './frames';
import { decimalsOf } from './history';
import { quoteOf } from './prices';
import { QueryError } from './queryError';
import type { Statement } from './queryParse';
import { quoteColumns } from './quoteColumns';
import { findSecurity, sectorMembers, type Security } from './securities';

/** Live quotes of listed codes or of a sector's members; a code that nobody knows gives no row. */
export function readQuotes(statement: Statement): () => Table {
  const securities = securitiesOf(statement);
  const wanted = statement.columns.map(({ name }) => columnOf(name));
  const order = statement.order && columnOf(statement.order.column);
  const english = statement.options.LANGUAGE?.toUpperCase() === 'EN';
  const priceDecimals = Math.max(2, ...securities.map(decimalsOf));
  const columns: Column[] = statement.columns.map(({ alias }, index) => {
    const { kind } = wanted[index];
    return { name: alias, kind, decimals: kind === 'price' ? priceDecimals : kind === 'number' ? 2 : 0 };
  });

  return () => {
    const sources = securities.map((security) => ({ security, quote: quoteOf(security), english }));
    if (order) {
      const direction = statement.order?.descending ? -1 : 1;
      const keys = new Map(sources.map((source) => [source, order.read(source)]));
      sources.sort((a, b) => direction * compare(keys.get(a)!, keys.get(b)!));
    }
    const { rows, firstRow } = windowOf(sources, statement.rows);
    return {
      columns,
      rows: rows.map((source) => wanted.map((column) => column.read(source))),
      total: sources.length,
      firstRow,
    };
  };
}

function securitiesOf({ codes, sector }: Statement): Security[] {
  if (sector !== undefined) return sectorMembers(sector);
  if (!Array.isArray(codes)) throw new QueryError('a quote needs codes or a sector');
  return codes.flatMap((code) => findSecurity(code) ?? []);
}

function columnOf(name: string) {
  const column = quoteColumns[name.toUpperCase()];
  if (!column) throw new QueryError(`unknown column ${name}`);
  return column;
}

function compare(a: Value, b: Value): number {
  return typeof a === 'number' && typeof b === 'number' ? a - b : String(a).localeCompare(String(b));
}

/** Rows count from 1, or from the end with -1 as the last; they always come in the order of the table. */
export function windowOf<Row>(rows: Row[], range: Statement['rows']): { rows: Row[]; firstRow: number } {
  if (!range) return { rows, firstRow: 1 };
  const places = range.map((row) => (row < 0 ? rows.length + row : row - 1));
  const first = Math.max(0, Math.min(...places));
  return { rows: rows.slice(first, Math.max(...places) + 1), firstRow: first + 1 };
}
