/*
 * Follows records from `createScopeLogger` to where the configuration sends them: the IndexedDB
 * store, an endpoint, or nowhere. `applyLogConfig` sets state that outlives a call, so tests build
 * on earlier calls on purpose and `afterEach` resets it. Console, `fetch` and the owner sink are
 * mocks, while the database is an in-memory one read back through a second store.
 */
import 'fake-indexeddb/auto';
import { IDBFactory } from 'fake-indexeddb';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { applyLogConfig } from './applyLogConfig';
import { createScopeLogger } from './createScopeLogger';
import { setSharedLogOwnerSink } from './sharedLogRelays';
import { BrowserLogStore } from './store/BrowserLogStore';

// Vitest runs this before the imports are evaluated, so modules that read the flag while loading
// see it, too.
vi.hoisted(() => {
  globalThis.IS_LATER_BUILD = true;
});

const post = vi.fn<typeof fetch>();
const owner = vi.fn();
const written = vi.fn();

beforeEach(() => {
  vi.stubGlobal('SharedWorkerGlobalScope', class {});
  // A new factory means an empty database, so no test finds the records of another.
  vi.stubGlobal('indexedDB', new IDBFactory());
  vi.stubGlobal(
    'fetch',
    post.mockReset().mockImplementation(async () => new Response()),
  );
  written.mockReset();
  // All three methods write to one mock, which keeps the order of lines across levels.
  for (const method of ['log', 'warn', 'error'] as const)
    vi.spyOn(console, method).mockImplementation(written);
  setSharedLogOwnerSink(owner.mockReset());
});

afterEach(() => {
  applyLogConfig({ selectedLogStorage: null, logEndpoint: '' });
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const stored = async () =>
  (await new BrowserLogStore().queryRows()).map(({ ownership, app, message }) => [ownership, app, message]);
/**
 * Looking at the first record of each body is enough, as the tests log errors, which are posted
 * singly.
 */
const uploaded = () =>
  post.mock.calls.map(([address, init]) => [address, JSON.parse(String(init?.body)).records[0].message]);

function logEverywhere() {
  createScopeLogger('Drumo.SharedWorker').error('worker');
  createScopeLogger('Drumo.HalvoClient').error('client');
  createScopeLogger('WSClient.Factory').error('gateway');
}

it('stores records where they belong, also those that a page takes', async () => {
  applyLogConfig({ selectedLogStorage: { sink: 'indexeddb' }, logEndpoint: 'https://logs' });
  // An empty configuration must leave the earlier choice in place; the records below are still
  // stored, not uploaded.
  applyLogConfig({});
  logEverywhere();
  // Storing goes on after the log calls return, hence the waiting; sorting makes the order of
  // arrival irrelevant.
  await vi.waitFor(async () =>
    expect((await stored()).sort()).toEqual([
      ['page', 'drumo', 'client'],
      ['page', 'wsclient', 'gateway'],
      ['sharedworker-global', 'drumo', 'worker'],
    ]),
  );
  expect(owner).toHaveBeenCalledOnce();
  expect(post).not.toHaveBeenCalled();
});

it.each([
  ['at the chosen endpoint', { sink: 'endpoint', endpoint: { endpoint: 'https://own' } }, 'https://own'],
  ['nowhere without an address', { sink: 'endpoint' }, undefined],
  ['nowhere', { sink: 'off' }, undefined],
  ['at the usual endpoint without a choice', null, 'https://logs'],
])('keeps records %s', async (_name, selectedLogStorage, endpoint) => {
  // Starts from "off" with an endpoint known. The next call names only the storage, so the case
  // with null shows that the endpoint was remembered.
  applyLogConfig({ logEndpoint: 'https://logs', selectedLogStorage: { sink: 'off' } });
  applyLogConfig({ selectedLogStorage });
  logEverywhere();
  // What a page takes isn't uploaded, too.
  const expected = endpoint ? [[endpoint, 'client'], [endpoint, 'gateway']] : []; // prettier-ignore
  await vi.waitFor(() => expect(uploaded()).toEqual(expected));
  expect(await stored()).toEqual([]);
});

it('shows only what somebody should look at', () => {
  // Level "trace" lets all five records through the logger, so it is the console transport that
  // leaves three out.
  applyLogConfig({ selectedLogStorage: { sink: 'off' }, level: 'trace' });
  const log = createScopeLogger('Drumo.A');
  for (const level of ['trace', 'debug', 'info', 'warn', 'error'] as const) log[level](level);
  // Without data the message is the last word of a line.
  expect(written.mock.calls.map(([line]) => line.split(' ').pop())).toEqual(['warn', 'error']);
  applyLogConfig({ level: null });
});

it('says once that records are lost, and not in the place that lost them', async () => {
  applyLogConfig({ selectedLogStorage: { sink: 'paper' } });
  logEverywhere();
  // Three lines come from `logEverywhere`, and the fourth is the single report for all the
  // failures.
  await vi.waitFor(() => expect(written).toHaveBeenCalledTimes(4));
  expect(written.mock.calls[3][0]).toMatch(
    /\[Drumo.SharedWorker\] \[ERROR\] unhandled promise rejection errorMessage=Unsupported log storage sink: paper$/,
  );
  // Gives a report that caused another one time to show up as a fifth line.
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(written).toHaveBeenCalledTimes(4);
  expect(owner).toHaveBeenCalledTimes(2);
});
