import type { QuoteRow } from '~/assets/webdataclient/HalvoWebDataClient';
import { isDataRuntimeAvailable } from '../client/dataClientBridge';
import { ensureDataSession } from '../client/OrvexSession';
import { withLanguageId } from '../client/queryLanguageOption';
import { queryTable, rowsOf } from '../client/queryTable';

/** Runs a statement once. */
export async function queryRows(statement: string): Promise<QuoteRow[]> {
  if (!statement) return [];
  if (!isDataRuntimeAvailable()) throw new Error('halvo runtime unavailable');
  await ensureDataSession();
  return rowsOf(await queryTable(statement, withLanguageId(), 'halvo query timeout'));
}
