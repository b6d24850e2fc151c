import { withLanguageId } from '../client/queryLanguageOption';
import { watchTable, type RowHandlers } from '../client/watchTable';

/** Keeps one statement live; an empty table counts too. Resolves with the end of it. */
export async function subscribeQueryRows(statement: string, handlers: RowHandlers): Promise<() => void> {
  return statement ? watchTable(statement, withLanguageId(), handlers) : () => {};
}
