import { type Fields, listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { cloudObject, cloudResults } from '~/market/data/api/cloudCommands';
import { type ReportTable, requireReportTable } from '~/market/data/api/reportGateway';

/**
 * Reads a column of a row: by its name, or by its place in the command. `place` is where a named column lies when the
 * reply doesn't name it.
 */
export type ReadCell = (column: string | number, place?: number) => unknown;

function rowsOf(columns: unknown[][], names: string[], count: number): ReadCell[] {
  const length = Math.max(count, ...columns.map((column) => column.length));
  return Array.from({ length }, (_, row) => (column, place = -1) => {
    const named = typeof column === 'number' ? column : names.indexOf(column);
    return columns[named < 0 ? place : named]?.[row];
  });
}

const nameOf = (column: unknown): string => {
  const { name, columnName } = recordOf(column);
  return textOf(name) || textOf(columnName) || textOf(column);
};

interface ReportRules {
  /** With fewer columns its rows mean nothing. */
  leastColumns?: number;
  /** Lists its columns even when it has no rows. */
  hasColumns?: boolean;
}

/** The rows of a report; fails with the service's words, else with `failure`. */
export function reportRows(
  reply: unknown,
  failure: string,
  { leastColumns = 0, hasColumns = false }: ReportRules = {},
): ReadCell[] {
  const { columns, columnNames, recCount }: ReportTable = requireReportTable(reply, failure);
  const count = Number(recCount) || 0;
  const found = listOf(columns).map((column) => listOf(recordOf(column).values));
  if ((count && found.length < leastColumns) || (hasColumns && !Array.isArray(columns)))
    throw new Error(failure);
  return rowsOf(found, listOf(columnNames).map(nameOf), count);
}

interface CloudRules {
  /** Begins the codes of this card's failures. */
  prefix: string;
  /** Some commands fail when there is nothing to tell. */
  isEmpty?: (result: Fields, value: Fields) => boolean;
}

/** The rows that a command has found. */
export function cloudRows(reply: unknown, { prefix, isEmpty = () => false }: CloudRules): ReadCell[] {
  const { State, Message } = recordOf(reply);
  const fail = (ending: string) => new Error(textOf(Message) || `${prefix}_${ending}`);
  if (State !== 0) throw fail('RESPONSE_FAILED');
  const [result] = cloudResults(reply);
  const value = recordOf(result?.Value);
  const isAnswered = result && result.IsTimeOut !== true;
  if (isAnswered && result.State !== 0 && isEmpty(result, value)) return [];
  if (!isAnswered || result.State !== 0) throw fail('REPORT_FAILED');

  const count = numberOf(value.RecordCount) ?? 0;
  const found = Object.entries(recordOf(cloudObject(result).Data)).filter(([, column]) =>
    Array.isArray(column),
  );
  if (!found.length) {
    if (count === 0) return [];
    throw new Error(`${prefix}_DATA_MISSING`);
  }
  return rowsOf(
    found.map(([, column]) => listOf(column)),
    found.map(([name]) => name),
    count,
  );
}
