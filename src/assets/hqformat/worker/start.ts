import { createScopeLogger } from '../../drumo/logging/createScopeLogger';
import type { WorkerResponse } from '../../drumo/WorkerMessage';
import { FormatWorker } from './FormatWorker';

const log = createScopeLogger('HQFormat.Worker');
const scope = self as unknown as { postMessage(message: WorkerResponse, transfer: Transferable[]): void };
const worker = new FormatWorker((response, transfer) => scope.postMessage(response, transfer));

self.addEventListener('error', ({ message }) => log.error('worker error', { errorMessage: message }));
self.addEventListener('message', ({ data }) => void worker.receive(data));
log.debug('worker started');
