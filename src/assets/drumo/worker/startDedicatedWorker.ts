import { createScopeLogger } from '../logging/createScopeLogger';
import { PageConnection } from './PageConnection';
import { WorkerConnection } from './WorkerConnection';

const scope = 'Drumo.WebWorker';

/** A worker of one page, with a gateway connection of its own: for web views that can't share workers. */
export function startDedicatedWorker(): void {
  const worker = self as unknown as { postMessage(message: unknown, transfer: Transferable[]): void };
  const clientId = `0-drumo-ww${Date.now()}`;
  const connection = new WorkerConnection('[Drumo WebWorker]', (event) => page.post(event));
  const page = new PageConnection({
    clientId,
    connection,
    scope,
    postMessage: (message, transfer) => worker.postMessage(message, transfer),
  });
  self.addEventListener('message', ({ data }) => void page.receive(data));
  createScopeLogger(scope).debug('worker started', { clientId });
}
