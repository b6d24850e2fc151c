import { errorText } from '../errorText';
import { createScopeLogger } from '../logging/createScopeLogger';
import { sqlLogFields } from '../logging/logFields';
import type { HalvoClient } from './HalvoClient';

/** Two securities, three columns: it only has to come back. */
const connectHealthQuery =
  "QVSELECT name, match, zoltcode ZCODES ('600000.SH','SPTAUUSDOZ.IDC') LATENCY(100 MS)";
const connectHealthTimeoutMs = 5000;
/** For the case that the query's own time-out never starts, since it waits for a login. */
const connectHealthGuardMs = 8000;

const log = createScopeLogger('Drumo.WorkerConnection');

/** What has happened to the connection before the check. */
export type ConnectPhase =
  'existing-same-target' | 'after-health-reconnect' | 'after-target-reconnect' | 'after-initial-connect';

/** An open socket may lead nowhere: only an answer proves the connection. `endpoints` are for the log. */
export async function checkConnection(
  client: HalvoClient,
  requestId: string,
  phase: ConnectPhase,
  endpoints: object,
): Promise<void> {
  const fields = { drumoRequestId: requestId, phase, ...endpoints };
  log.info('connect health query start', {
    ...fields,
    timeoutMs: connectHealthTimeoutMs,
    ...sqlLogFields(connectHealthQuery),
  });
  let guard: ReturnType<typeof setTimeout> | undefined;
  try {
    await new Promise<void>((resolve, reject) => {
      guard = setTimeout(
        () => reject(new Error(`connect health query guard timeout after ${connectHealthGuardMs}ms`)),
        connectHealthGuardMs,
      );
      const submitCode = client.Query(
        connectHealthQuery,
        (result) => {
          if (result.ok) resolve();
          else
            reject(
              new Error(
                result.errorMessage || `connect health query failed with errorCode=${result.errorCode}`,
              ),
            );
        },
        connectHealthTimeoutMs,
        {
          drumoUUID: `${requestId}-connect-health`,
          upstreamRequestId: 'drumo-connect-health',
          sequenceId: 0,
        },
      );
      if (submitCode !== 0)
        reject(new Error(`connect health query submit failed with errorCode=${submitCode}`));
    });
    log.info('connect health query success', fields);
  } catch (error) {
    log.warn('connect health query failed', { ...fields, errorMessage: errorText(error) });
    throw error;
  } finally {
    clearTimeout(guard);
  }
}
