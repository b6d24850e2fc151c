import type { Table } from './frames';
import { parseStatement, type Statement } from './queryParse';
import { history } from './queryHistory';
import { quotes } from './queryQuotes';
import { select } from './querySelect';
import { dataTable } from './queryTables';

export interface PreparedQuery {
  /** Milliseconds between pushes. */
  interval: number;
  /** The table as it stands now. */
  read(): Table;
}

/** Reads a statement once, so that a subscription only fetches values from then on. */
export function prepareQuery(text: string): PreparedQuery {
  const statement = parseStatement(text);
  return { interval: statement.interval, read: readerOf(statement) };
}

/** Each form of statement selects from relations of its own; the rest is the same for all. */
function readerOf(statement: Statement): () => Table {
  switch (statement.keyword) {
    case 'QVSELECT':
      return select(statement, quotes(statement, codesOf));
    case 'MDSELECT':
      return select(statement, history(statement));
    case 'SELECT':
      return select(statement, dataTable(statement));
  }
}

/** The codes that an inner statement finds: its first column. */
function codesOf(statement: Statement): string[] {
  return readerOf(statement)().rows.map(([code]) => String(code));
}
