import { type Fields, listOf, numberOf, recordOf, textOf } from '~/app/base/records/read';
import { cloudObject, cloudResults } from '~/market/data/api/cloudCommands';
import { type ReportTable, requireReportTable } from '~/market/data/api/reportGateway';

/** Reads a column of a row: by its name, or by its place in the command. */
export type ReadCell = (column: string | number) => unknown;

const rowsOf = (
  columns: unknown[][],
  count: number,
  placeOf: (column: string | number) => number,
): ReadCell[] => {
  const length = Math.max(count, ...columns.map((column) => column.length));
  return Array.from({ length }, (_, row) => (column) => columns[placeOf(column)]?.[row]);
};

/** The rows of a report; fails with the service's words, else with `failure`. */
export function reportRows(reply: unknown, failure: string): ReadCell[] {
  const table: ReportTable = requireReportTable(reply, failure);
  const names = listOf(table.columnNames).map(textOf);
  const columns = listOf(table.columns).map((column) => listOf(recordOf(column).values));
  return rowsOf(columns, Number(table.recCount) || 0, (column) =>
    typeof column === 'number' ? column : names.indexOf(column),
  );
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
  if (result && result.State !== 0 && isEmpty(result, value)) return [];
  if (!result || result.State !== 0 || result.IsTimeOut === true) throw fail('REPORT_FAILED');

  const count = numberOf(value.RecordCount) ?? 0;
  const found = Object.entries(recordOf(cloudObject(result).Data)).filter(([, column]) =>
    Array.isArray(column),
  );
  if (!found.length) {
    if (count === 0) return [];
    throw new Error(`${prefix}_DATA_MISSING`);
  }
  const names = found.map(([name]) => name);
  return rowsOf(
    found.map(([, column]) => listOf(column)),
    count,
    (column) => (typeof column === 'number' ? column : names.indexOf(column)),
  );
}
