import type { LogRecordsMessage } from '../WorkerMessage';
import type { LogRecord, LogTransport } from './LogRecord';
import { logRuntime } from './logRuntime';
import { isRecord } from './logSettings';

// Pages can take over the records of the shared worker: one page those of the worker as a whole, and every
// page those of its own requests. What a page takes isn't uploaded by the worker.

/** Whose records they are: the shared worker's as a whole, or those of a page and its requests. */
export type LogOwnership = NonNullable<LogRecordsMessage['ownership']>;

/** Delivers a batch to a page. */
export type LogRelay = (batch: Omit<LogRecordsMessage, 'messageType'>) => void;

let ownerSink: LogRelay | undefined;
const pageLogRelays = new Map<string, LogRelay>();

export function setSharedLogOwnerSink(sink: LogRelay | undefined): void {
  ownerSink = sink;
}

export function registerPageLogRelay(clientId: string, relay: LogRelay): void {
  pageLogRelays.set(clientId, relay);
}

export function removePageLogRelay(clientId: string): void {
  pageLogRelays.delete(clientId);
}

const WORKER_SCOPES = ['Drumo.SharedWorker', 'Drumo.SharedWorker.Diagnostic'];
const PAGE_SCOPES = ['Drumo.ClientRequestManager', 'Drumo.NativeDiagnosticPolicyProof.SharedWorker'];

export const ownershipOf = ({ scope }: LogRecord): LogOwnership =>
  logRuntime() === 'sharedworker' && WORKER_SCOPES.includes(scope) ? 'sharedworker-global' : 'page';

/** Who takes this record; nobody outside the shared worker. */
function relayOf(record: LogRecord) {
  if (logRuntime() !== 'sharedworker') return undefined;
  if (WORKER_SCOPES.includes(record.scope)) {
    return ownerSink && { relay: ownerSink, ownership: 'sharedworker-global' as const };
  }
  const clientId = PAGE_SCOPES.includes(record.scope) && isRecord(record.data) && record.data.clientId;
  const relay = typeof clientId === 'string' ? pageLogRelays.get(clientId) : undefined;
  return relay && { relay, ownership: 'page' as const };
}

export const isTakenByPage = (record: LogRecord) => relayOf(record) !== undefined;

export const SharedLogRelay: LogTransport = {
  send(record) {
    const taker = relayOf(record);
    if (!taker) return;
    const { relay, ownership } = taker;
    try {
      relay({ app: 'drumo', runtime: 'sharedworker', ownership, records: [record] });
    } catch (error) {
      // Through the console alone: a record about it would come back here.
      const name = ownership === 'page' ? 'page log' : 'log owner';
      console.warn(`[Drumo] shared worker ${name} relay failed`, error);
    }
  },
};
