import type { QueryResult } from '~/assets/webdataclient/HalvoWebDataClient';
import { dataClientBridge } from '../client/dataClientBridge';
import { requestDataSessionId } from '../client/OrvexSession';
import { queryTable, rowsOf } from '../client/queryTable';
import { quoteLiteral } from '../client/quoteLiteral';
import { subscribeTable } from '../client/subscribeTable';
import { cellValueText, readColumn } from '../quotes/quoteCells';

const CODES = ['000001.SH'];
const COLUMNS =
  'ZOLTCODE, NAME, NAME_EN, MARKETTYPE, PREMINUTE_T, MATCH, PRECLOSE, OPEN, HIGH, LOW, CHANGE, CHANGERANGE, ' +
  'CHANGEHANDRATE, VOLUME, TURNOVER, FREESHARES, TOTALCAPITAL, CAPITALMARKETVALUE, LISTEDMARKETVALUE, TRADINGSTATUS';
const CODE_LIST = CODES.map((code) => quoteLiteral(code, '"')).join(',');
const POC_QUERY_SQL = `QVSELECT ROW 1 TO ${CODES.length} ${COLUMNS} ZCODES (${CODE_LIST}) LATENCY(500 MS)`;
const POC_SUBSCRIBE_SQL = POC_QUERY_SQL;

type Log = (line: string) => void;

/** Ends the check; its text is the last line. */
class CheckFailure extends Error {}

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

function noteWindow(log: Log, step: string, { data }: QueryResult): void {
  const { firstRow = '-', endRow = '-', content } = data ?? {};
  log(`${step}: window firstRow=${firstRow} endRow=${endRow} hasContent=${Array.isArray(content)}`);
}

async function checkSession(log: Log): Promise<string> {
  log('step1: GET /api/auth/session ...');
  const id = await requestDataSessionId();
  log(`step1: sessionId=${id ? `${id.slice(0, 6)}***` : '(empty)'}`);
  if (!id)
    throw new CheckFailure('FAIL step1: missing sessionId. Check zolt.sessionid authentication first.');
  return id;
}

async function checkQuery(log: Log): Promise<void> {
  if (typeof dataClientBridge().QueryRequestV2 !== 'function')
    throw new CheckFailure('FAIL step3: QueryRequestV2 unavailable.');
  log('step3: QueryRequestV2 ...');
  try {
    const result = await queryTable(POC_QUERY_SQL, {}, 'query timeout');
    const rows = rowsOf(result);
    noteWindow(log, 'step3', result);
    log(`step3: query rows=${rows.length}`);
    if (rows.length > 0)
      log(`step3: first zoltcode=${cellValueText(readColumn(rows[0], 'ZOLTCODE')) || '-'}`);
  } catch (error) {
    // The subscription may work all the same.
    log(`step3 WARN: ${messageOf(error)}`);
  }
}

async function checkSubscription(log: Log): Promise<() => void> {
  if (typeof dataClientBridge().SubscribeRequestV2 !== 'function')
    throw new CheckFailure('FAIL step4: SubscribeRequestV2 unavailable.');
  log('step4: SubscribeRequestV2 ...');
  const options = {};
  const stop = await subscribeTable(POC_SUBSCRIBE_SQL, options, {
    onTable(result) {
      noteWindow(log, 'step4', result);
      log(`step4: subscribe push rows=${rowsOf(result).length}`);
    },
    onError: (_error, status) => log(`step4 WARN: subscribe status=${status}`),
  });
  log('step4: subscribe armed. Gate C PASS, keep observing push events.');
  return stop;
}

/**
 * Walks from the session to a live subscription and tells each step. Resolves with the end of the subscription, which
 * goes on pushing until then.
 */
export async function checkMarketData(log: Log): Promise<() => void> {
  const { initWebDataClient, reconnectWebDataClient, isInitializedV2 } = dataClientBridge();
  try {
    if (typeof initWebDataClient !== 'function' || typeof reconnectWebDataClient !== 'function')
      throw new CheckFailure(
        'FAIL: Halvo SDK runtime unavailable. Confirm that the page has loaded webdataclient.umd.js.',
      );
    const sessionKey = await checkSession(log);
    log('step2: initWebDataClient ...');
    if (isInitializedV2?.()) await reconnectWebDataClient({ sessionKey });
    else if (!(await initWebDataClient({ sessionKey })))
      throw new CheckFailure(
        'FAIL step2: initWebDataClient returned false. Check SW, worker, wasm, and COOP/COEP readiness.',
      );
    log('step2: WebDataClient ready. Gate B PASS.');
    await checkQuery(log);
    return await checkSubscription(log);
  } catch (error) {
    log(error instanceof CheckFailure ? error.message : `ERROR: ${messageOf(error)}`);
    return () => {};
  }
}
