/*
 * Runs scope loggers from the settings to the outgoing console line, page relay or request, with
 * the real modules between. Settings enter through `applyLogConfig` or a stubbed address, and
 * results are read from the captured console lines, the returned records and the calls of the
 * mocks. Since the settings live on the global scope, each test starts with a faked clock, console
 * and `fetch` and ends by clearing them.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { LOG_LEVELS } from './LogRecord';
import { applyLogConfig } from './applyLogConfig';
import { createScopeLogger } from './createScopeLogger';
import { isFormatDetailEnabled, isServerDetailEnabled } from './logPolicy';
import { registerPageLogRelay, removePageLogRelay, setSharedLogOwnerSink } from './sharedLogRelays';

let lines: string[];
const post = vi.fn<typeof fetch>();

beforeEach(() => {
  // The faked clock covers `Date.now()` too, which stamps the records and drives the repeat
  // window.
  vi.useFakeTimers();
  lines = [];
  for (const method of ['log', 'warn', 'error'] as const) {
    vi.spyOn(console, method).mockImplementation((line: string) => void lines.push(line));
  }
  vi.stubGlobal('fetch', post.mockReset().mockResolvedValue(new Response()));
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  // `applyLogConfig` assigns these globals directly, so `unstubAllGlobals` doesn't know them. Left
  // in place, a level from one case would decide the next.
  for (const name of Object.getOwnPropertyNames(globalThis)) {
    if (name.startsWith('__WEB_DATA_CLIENT_')) Reflect.deleteProperty(globalThis, name);
  }
});

it('writes one line per record', () => {
  vi.setSystemTime(new Date(2026, 7, 13, 14, 31, 7, 42));
  // JSON has no bigint, hence the quoted "1" inside the list, while the top-level `2n` prints bare
  // and the undefined member is left out.
  const data = { count: 2n, nothing: undefined, list: [1n], text: 'a b' };
  createScopeLogger('HQFormat.Worker').info('worker started', data);
  expect(lines).toEqual([
    '2026-08-13-14:31:07.042 [HQFormat.Worker] [INFO] worker started count=2 list=["1"] text=a b',
  ]);
});

it.each([
  ['with no settings at all', '', {}, 'Drumo.A', 'info'],
  ['by the page', '', { level: 'trace' }, 'Drumo.A', 'trace'],
  [
    'by the policy before the page',
    '',
    { level: 'trace', logPolicy: { level: 'error' } },
    'Drumo.A',
    'error',
  ],
  ['without an unknown level', '', { level: 'loud' }, 'Drumo.A', 'info'],
  ['by the address', '?wdcLogAll=on', {}, 'Drumo.A', 'debug'],
  ['by a bare parameter', '?wdcLogAll', {}, 'Drumo.A', 'info'],
  ['by a bare parameter, for the gateway client', '?wdcLogAll', {}, 'WSClient.A', 'debug'],
] as const)('chooses its level %s', (_name, search, config, scope, expected) => {
  vi.stubGlobal('location', { search });
  applyLogConfig(config);
  const logger = createScopeLogger(scope);
  // A method returns its record only if its level is on, and levels are on up to the threshold's
  // place in `LOG_LEVELS`, so the last one written is the threshold itself.
  const written = LOG_LEVELS.filter((level) => logger[level]('message'));
  expect(written[written.length - 1]).toBe(expected);
});

// Expected are server, then format details. Both need level debug or trace, diagnostic mode and
// the matching bit. In the fourth row ' Format ' is trimmed and lowercased to bit 2, and outranks
// the page's 1. In the last, the policy sets a level but no diagnostic, so the page's `diagnostic`
// doesn't count.
it.each([
  [{ level: 'debug', diagnostic: true, detailData: 1 }, [true, false]],
  [{ level: 'debug', detailData: 3 }, [false, false]],
  [{ level: 'info', diagnostic: true, detailData: 3 }, [false, false]],
  [{ logPolicy: { level: 'trace', diagnostic: 'on', detailData: ' Format ' }, detailData: 1 }, [false, true]],
  [{ logPolicy: { level: 'trace' }, diagnostic: true, detailData: 3 }, [false, false]],
])('allows details by %o', (config, expected) => {
  applyLogConfig(config);
  expect([isServerDetailEnabled(), isFormatDetailEnabled()]).toEqual(expected);
});

it('sends a repeated record once a second, and keeps each', () => {
  const logger = createScopeLogger('Drumo.A');
  // Five records at 0, 500, 1000, 1500 and 2000 ms: those at 500 and 1500 fall within a second of
  // the last one sent. The changing `time` is no part of the repeat key, but `requestId` is, so
  // the sixth record goes out at once. The buffer takes all six.
  for (let time = 0; time < 2500; time += 500) {
    logger.error('lost', { requestId: 1, time });
    vi.advanceTimersByTime(500);
  }
  logger.error('lost', { requestId: 2 });
  expect(lines.map((line) => line.replace(/.*lost /, ''))).toEqual([
    'requestId=1 time=0',
    'requestId=1 time=1000',
    'requestId=1 time=2000',
    'requestId=2',
  ]);
  expect(logger.getRecords()).toHaveLength(6);
});

it('makes data only for records that are written, and outlives its failure', () => {
  const logger = createScopeLogger('Drumo.A');
  const data = vi.fn(() => {
    throw new Error('no data');
  });
  // The default level is info, so this debug call returns before the function is touched.
  logger.debug('quiet', data);
  expect(data).not.toHaveBeenCalled();
  expect(logger.info('loud', data)?.data).toEqual({ lazyDataError: 'no data' });
});

describe('in the shared worker', () => {
  const page = vi.fn();
  const owner = vi.fn();

  beforeEach(() => {
    // `logRuntime` looks for the name alone, so an empty class is enough.
    vi.stubGlobal('SharedWorkerGlobalScope', class {});
    applyLogConfig({ logEndpoint: 'https://logs' });
    registerPageLogRelay('a', page.mockReset());
    setSharedLogOwnerSink(owner.mockReset());
  });

  // The counts stand for page, owner and `fetch`. The last row shows that a registered `clientId`
  // isn't enough: the scope has to fit as well.
  it.each([
    ["a page's own records to that page", 'Drumo.ClientRequestManager', { clientId: 'a' }, [1, 0, 0]],
    ['those of another page to the endpoint', 'Drumo.ClientRequestManager', { clientId: 'b' }, [0, 0, 1]],
    ["the worker's to the page that owns the log", 'Drumo.SharedWorker', {}, [0, 1, 0]],
    ['the rest to the endpoint', 'Drumo.WASM', { clientId: 'a' }, [0, 0, 1]],
  ] as const)('hands %s', async (_name, scope, data, expected) => {
    createScopeLogger(scope).error('message', data);
    // The logger doesn't wait for its transports, so pending promises must run before the calls
    // are counted.
    await vi.advanceTimersByTimeAsync(0);
    expect([page, owner, post].map((taker) => taker.mock.calls.length)).toEqual(expected);
  });

  it('uploads again once the pages have left', async () => {
    // Undoes the registrations of `beforeEach`, after which neither record has a taker and both
    // reach `fetch`.
    removePageLogRelay('a');
    setSharedLogOwnerSink(undefined);
    createScopeLogger('Drumo.SharedWorker').error('message');
    createScopeLogger('Drumo.ClientRequestManager').error('message', { clientId: 'a' });
    await vi.advanceTimersByTimeAsync(0);
    expect(post).toHaveBeenCalledTimes(2);
  });
});
