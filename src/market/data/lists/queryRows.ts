import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { isDataRuntimeAvailable } from '../client/dataClientBridge';
import { awaitDataRuntime } from '../client/dataRuntime';
import { ensureDataSession } from '../client/OrvexSession';
import { withLanguageId } from '../client/queryLanguageOption';
import { inTime, queryTable, rowsOf } from '../client/queryTable';

const TOO_LATE = 'halvo query timeout';

/** Runs a statement once. */
export async function queryRows(statement: string): Promise<QuoteRow[]> {
  if (!statement) return [];
  await inTime(awaitDataRuntime(), TOO_LATE);
  if (!isDataRuntimeAvailable()) throw new Error('halvo runtime unavailable');
  // Without a network the client waits until it is back, however long that takes.
  await inTime(ensureDataSession(), TOO_LATE);
  return rowsOf(await queryTable(statement, withLanguageId(), TOO_LATE));
}
