import type { Column, ColumnKind, Table, Value } from './frames';
import { QueryError } from './queryError';
import type { Statement } from './queryParse';

/** What a statement selects from. Columns stand under their names in upper case. */
export interface Relation<Row> {
  columns: Record<string, { kind: ColumnKind; read(row: Row): Value }>;
  /** In order of time where rows have one. */
  rows(): Row[];
  /** Decimals of the prices in this relation. */
  decimals?: number;
  /** Columns that come along without being asked for. */
  always?: string[];
}

/** Everything that statements have in common: columns with their aliases, WHERE, ORDER BY and the row window. */
export function select<Row>(statement: Statement, relation: Relation<Row>): () => Table {
  const find = (name: string) => {
    const column = relation.columns[name.toUpperCase()];
    if (!column) throw new QueryError(`unknown column ${name}`);
    return column;
  };
  const asked = statement.columns.flatMap((column) =>
    column.name === '*' ? Object.keys(relation.columns).map((name) => ({ name, alias: name })) : column,
  );
  const unasked = (relation.always ?? []).filter(
    (name) => !asked.some((column) => column.name.toUpperCase() === name),
  );
  const wanted = [...asked, ...unasked.map((name) => ({ name, alias: name }))];
  const readers = wanted.map(({ name }) => find(name));
  const columns: Column[] = wanted.map(({ alias }, index) => {
    const { kind } = readers[index];
    return { name: alias, kind, decimals: kind === 'price' ? relation.decimals : kind === 'number' ? 2 : 0 };
  });
  const conditions = statement.where.map(({ column, operator, value }) => {
    const { read } = find(column);
    return (row: Row) => holds(compare(read(row), value), operator);
  });
  const order = statement.order && { ...statement.order, read: find(statement.order.column).read };

  return () => {
    let rows = relation.rows().filter((row) => conditions.every((condition) => condition(row)));
    if (order) {
      const direction = order.descending ? -1 : 1;
      const keyed = rows.map((row) => ({ row, key: order.read(row) }));
      rows = keyed.sort((a, b) => direction * compare(a.key, b.key)).map(({ row }) => row);
    }
    const [first, end] = windowOf(rows.length, statement.rows);
    return {
      columns,
      rows: rows.slice(first, end).map((row) => readers.map(({ read }) => read(row))),
      total: rows.length,
      firstRow: first + 1,
    };
  };
}

/** Rows count from 1, or from the end with -1 as the last; written either way round, they keep their order. */
function windowOf(count: number, range: Statement['rows']): [first: number, end: number] {
  if (!range) return [0, count];
  const places = range.map((row) => (row < 0 ? count + row : row - 1));
  return [Math.max(0, Math.min(...places)), Math.max(0, Math.max(...places) + 1)];
}

/** Numbers by size, texts by their letters; what has no value comes first. */
function compare(a: Value, b: Value): number {
  if (typeof a === 'number') return a - Number(b ?? -Infinity);
  if (a === null) return b === null ? 0 : -1;
  return a.localeCompare(String(b ?? ''));
}

function holds(difference: number, operator: string): boolean {
  switch (operator) {
    case '=':
      return difference === 0;
    case '<>':
      return difference !== 0;
    case '>=':
      return difference >= 0;
    case '<=':
      return difference <= 0;
    case '>':
      return difference > 0;
    case '<':
      return difference < 0;
    default:
      throw new QueryError(`unknown comparison ${operator}`);
  }
}
