/*
 * Runs the shared worker in a faked global scope, with real message channels as its pages, and
 * follows two pages from the greeting to the closing of their ports. It covers client names, log
 * requests, a refused query, the records sent to the log owner, and service to the second page
 * after the first has left.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { FromWorker } from '../WorkerMessage';
import { startSharedWorker } from './startSharedWorker';

let worker: EventTarget;

beforeEach(() => {
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  // An EventTarget serves as the global scope, so the worker's listener and the connect events
  // sent by openPage meet on one object. It has no navigator, hence no locks: pages leave only
  // when their port closes.
  worker = Object.assign(new EventTarget(), {
    location: new URL('https://orvex.test/assets/drumo/x.js?wdcLogToken=1'),
  });
  vi.stubGlobal('self', worker);
  vi.stubGlobal('SharedWorkerGlobalScope', class {});
  // Comes after the stubs, because it registers its connect listener on self at once.
  startSharedWorker();
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

function openPage() {
  const { port1, port2 } = new MessageChannel();
  worker.dispatchEvent(Object.assign(new Event('connect'), { ports: [port2] }));
  const received: FromWorker[] = [];
  // Setting onmessage also starts the port, so the greeting already posted during the connect
  // event is queued and still arrives.
  port1.onmessage = ({ data }) => received.push(data as FromWorker);
  return {
    port: port1,
    ask: (type: string, data?: object) =>
      port1.postMessage({ messageType: 'rpc-request', requestId: type, type, data }),
    /** Waits for the next messages and takes them. */
    next: (count: number) =>
      vi.waitFor(() => expect(received.length).toBe(count)).then(() => received.splice(0)),
  };
}

it('greets each page with a name of its own and forgets those that have left', async () => {
  const [first, second] = [openPage(), openPage()];
  expect(await first.next(1)).toMatchObject([
    { requestId: 'welcome', success: true, data: { clientId: expect.stringMatching(/^0-drumo-sw\d+$/) } },
  ]);
  expect(await second.next(1)).toMatchObject([{ data: { clientId: expect.stringMatching(/^1-/) } }]);

  first.ask('page-log-relay', { enabled: true });
  first.ask('shared-log-owner', { enabled: true });
  // No page has sent init, so this is refused for that reason before the missing sql matters.
  first.ask('query', {});
  expect(await first.next(3)).toMatchObject([
    { data: { message: 'shared worker page log relay enabled' } },
    { data: { message: 'shared worker log owner registered' } },
    { error: 'Drumo 未初始化' },
  ]);
  // The owner hears of the worker's own troubles.
  second.port.postMessage('no request');
  expect(await first.next(1)).toMatchObject([
    {
      messageType: 'log-records',
      ownership: 'sharedworker-global',
      records: [{ message: 'invalid message format' }],
    },
  ]);

  first.port.close();
  await vi.waitFor(() =>
    expect(console.log).toHaveBeenCalledWith(expect.stringContaining('client disconnected')),
  );
  second.ask('ping');
  expect(await second.next(1)).toMatchObject([{ data: { message: 'pong' } }]);
  second.port.close();
});
