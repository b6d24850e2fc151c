import type { Table } from './frames';
import { parseStatement, type Statement } from './queryParse';
import { readQuotes } from './queryQuotes';
import { QueryError } from './queryError';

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

/** Each form of statement has its reader. */
function readerOf(statement: Statement): () => Table {
  switch (statement.keyword) {
    case 'QVSELECT':
      return readQuotes(statement);
    default:
      throw new QueryError(`${statement.keyword} has no tables yet`);
  }
}
