/*
 * Serves many pages from one shared worker over a single gateway connection. Each connect event
 * brings a port, for which connectPage builds a PageConnection under a fresh client id; events of
 * the connection go to every page in the map. One page at a time can own the worker's log records.
 * A page leaves when its port closes or its lock is released, and leaving drops its relay, its
 * ownership and its requests.
 */
import { errorText } from '../errorText';
import { createScopeLogger } from '../logging/createScopeLogger';
import { isDiagnostic } from '../logging/logPolicy';
import { registerPageLogRelay, removePageLogRelay, setSharedLogOwnerSink } from '../logging/sharedLogRelays';
import { PageConnection } from './PageConnection';
import { WorkerConnection } from './WorkerConnection';

const scope = 'Drumo.SharedWorker';
const log = createScopeLogger(scope);

/** One worker for every page of the origin, each with a port of its own. */
export function startSharedWorker(): void {
  const pages = new Map<string, PageConnection>();
  const connection = new WorkerConnection('[Drumo SharedWorker]', (event) => {
    log.trace('system event broadcast', { eventType: event.eventType, clientCount: pages.size });
    pages.forEach((page) => page.post(event));
  });
  /** The page that takes the records of the worker as a whole. */
  let logOwner: string | undefined;
  let clientCount = 0;

  // The last caller wins, as there is one owner and one sink. Without a port, undefined is passed
  // on in place of a sink.
  function setLogOwner(clientId: string | undefined, port?: MessagePort): void {
    logOwner = clientId;
    setSharedLogOwnerSink(
      port &&
        ((batch) => {
          try {
            port.postMessage({ messageType: 'log-records', ...batch });
          } catch (error) {
            // Given up first: the record about it would go the same way.
            setLogOwner(undefined);
            log.error('shared log owner post failed', { clientId, errorMessage: errorText(error) });
          }
        }),
    );
  }

  function connectPage(port: MessagePort): void {
    // The counter keeps ids apart even when two pages connect within the same millisecond.
    const clientId = `${clientCount++}-drumo-sw${Date.now()}`;
    const page = new PageConnection({
      clientId,
      connection,
      scope,
      postMessage: (message, transfer) => port.postMessage(message, transfer),
      logRelays: {
        setOwner(enabled) {
          if (enabled) setLogOwner(clientId, port);
          else if (logOwner === clientId) setLogOwner(undefined);
          if (isDiagnostic()) noteOwnerRoute(clientId, enabled);
        },
        setPageRelay(enabled) {
          if (enabled)
            registerPageLogRelay(clientId, (batch) =>
              port.postMessage({ messageType: 'log-records', ...batch }),
            );
          else removePageLogRelay(clientId);
        },
      },
    });
    pages.set(clientId, page);
    const leave = () => {
      // The port's close event and the lock can both lead here; delete succeeds once, so the
      // cleanup runs a single time.
      if (!pages.delete(clientId)) return;
      removePageLogRelay(clientId);
      if (logOwner === clientId) setLogOwner(undefined);
      page.requestManager.destroyAll();
      log.info('client disconnected', { clientId, clientCount: pages.size });
    };
    port.addEventListener('message', ({ data }) => {
      if (globalThis.IS_LATER_BUILD && !pages.has(clientId))
        log.warn('client message ignored because client is missing', { clientId });
      else void page.receive(data);
    });
    port.addEventListener('message', () => void followLifeLock(clientId, leave), { once: true });
    port.addEventListener('messageerror', () => log.error('port message error', { clientId }));
    port.addEventListener('close', leave);
    // With addEventListener a port delivers nothing until it is started, so this follows the
    // listeners.
    port.start();
    page.post({ messageType: 'rpc-response', requestId: 'welcome', success: true, data: { clientId } });
  }

  function noteOwnerRoute(clientId: string, ownerEnabled: boolean): void {
    createScopeLogger(`${scope}.Diagnostic`).info('shared worker log owner route verified', {
      type: 'diagnostic-owner-route',
      category: 'diagnostic.owner-route',
      source: 'drumo',
      runtime: 'sharedworker',
      clientId,
      ownerEnabled,
      hasActiveOwner: logOwner !== undefined,
      clientCount: pages.size,
    });
  }

  self.addEventListener('connect', (event) => connectPage((event as MessageEvent).ports[0]));
  log.debug('worker started');
}

/** A page that crashes doesn't close its port. Ours hold a lock under their name before they ask for anything. */
async function followLifeLock(name: string, onGone: () => void): Promise<void> {
  // Without a navigator or its locks, held stays empty and only the port's close event tells that
  // a page has left.
  const { locks } = (self as Partial<typeof self>).navigator ?? ({} as Partial<Navigator>);
  const { held = [] } = (await locks?.query()) ?? {};
  // The request is granted once the holder is gone, and then runs onGone. Without the check, a
  // name that nobody holds would be granted at once and a living page removed.
  if (held.some((lock) => lock.name === name)) await locks?.request(name, onGone);
}
