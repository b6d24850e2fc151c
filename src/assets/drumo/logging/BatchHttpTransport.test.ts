/*
 * Runs the transport against a stubbed `fetch` and fake timers, and reads the posted bodies back
 * as JSON. The first tests follow batching and retry, the later ones what becomes of data that is
 * too large, circular or binary. Those use the level "error", which is posted within `send`, so no
 * clock has to be moved.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BatchHttpTransport } from './BatchHttpTransport';
import type { LogLevel } from './LogRecord';
import type { UploadLimits } from './uploadLimits';

const post = vi.fn<typeof fetch>();

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', post.mockReset().mockResolvedValue(new Response()));
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

function start(limits: Partial<UploadLimits> = {}, token?: string) {
  const transport = new BatchHttpTransport({ endpoint: 'https://logs', app: 'drumo', token, ...limits });
  // Resolves after the post for an error, a warning or a full batch, but at once for a record that
  // only joins the queue.
  return async (level: LogLevel, message: string, data?: unknown) => {
    await transport.send({ time: 1, scope: 'Drumo.A', level, message, data });
  };
}

const bodies = () => post.mock.calls.map(([, init]) => JSON.parse(String(init?.body)));
const messages = () =>
  bodies().map(({ records }) => records.map(({ message }: { message: string }) => message));

// The first record starts the timer and the second doesn't restart it, so both leave 1000 ms after
// the first.
it('gathers records for a second, or until twenty have come', async () => {
  const log = start();
  await log('info', 'a');
  await log('info', 'b');
  expect(post).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1000);
  expect(messages()).toEqual([['a', 'b']]);

  // The clock stands still here: the twentieth record itself triggers the post.
  for (let count = 0; count < 20; count++) await log('info', 'c');
  expect(messages()[1]).toHaveLength(20);
});

it('posts a warning at once, and after a failure with the next batch', async () => {
  const log = start({}, 'secret');
  await log('info', 'a');
  // `fetch` resolves for a 503 as well; the transport has to turn the status into a failure.
  post.mockResolvedValueOnce(new Response(null, { status: 503 }));
  await log('warn', 'b');
  await vi.advanceTimersByTimeAsync(1000);
  // The failed "b" is put in front of the waiting "a", and the timer that "a" started sends both.
  expect(messages()).toEqual([['b'], ['b', 'a']]);
  expect(post.mock.calls[0]).toEqual([
    'https://logs',
    {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'X-WDC-Log-Token': 'secret' },
      body: '{"schemaVersion":1,"runtime":"main","app":"drumo","records":[{"time":1,"scope":"Drumo.A","level":"warn","message":"b"}]}',
    },
  ]);
});

it('keeps no more for a retry than it may', async () => {
  // A failed batch goes to the front and the end is cut: the queue is a, then b a, then c b, with
  // a dropped. The limit isn't applied when "d" is queued, so three records go out.
  const log = start({ maxRetryRecords: 2 });
  post.mockRejectedValue(new TypeError('offline'));
  for (const message of ['a', 'b', 'c']) await log('error', message);
  post.mockResolvedValue(new Response());
  await log('info', 'd');
  await vi.advanceTimersByTimeAsync(1000);
  expect(messages().pop()).toEqual(['c', 'b', 'd']);
});

const circular: Record<string, unknown> = { name: 'a' };
circular.self = circular;
const failure = new Error('failed');
// The position `:1:20` follows the query directly, so removing the query must stop before it.
failure.stack = 'Error: failed\n    at run (https://host/worker.js?wdcLogToken=secret:1:20)';

// Text is cut by bytes, not characters: 1364 characters of three bytes and three dots make 4095
// bytes. In the last case each text of 4000 passes alone, but nine of them exceed the 16,384 bytes
// of a record.
it.each([
  ['a long text', '多'.repeat(5000), `${'多'.repeat(1364)}...`],
  [
    'a long list',
    Array.from({ length: 60 }, () => 0),
    { __truncated: true, reason: 'array_items_limit', totalItems: 60, items: Array(50).fill(0) },
  ],
  ['a circle', circular, { name: 'a', self: { __truncated: true, reason: 'circular_reference' } }],
  [
    'binary data',
    { buffer: new Uint8Array(9) },
    { buffer: { __truncated: true, type: 'Uint8Array', byteLength: 9 } },
  ],
  ['deep data', [[[[[1]]]]], expect.objectContaining({ reason: 'array_item_limit' })],
  [
    'more than a record may hold',
    Object.fromEntries(Array.from({ length: 9 }, (_, index) => [index, 'x'.repeat(4000)])),
    { __truncated: true, reason: 'record_bytes_limit', originalDataType: 'object' },
  ],
])('cuts %s and says so', async (_name, data, expected) => {
  await start()('error', 'message', data);
  const [record] = bodies()[0].records;
  expect(record.data).toEqual(expected);
  // The note about the cut stands beside `data`, so it is there even when all of the data has been
  // replaced.
  expect(record.__transport).toMatchObject({ truncated: true, maxRecordBytes: 16_384 });
});

it("leaves the query of the worker's address out of a stack", async () => {
  await start()('error', 'message', failure);
  expect(bodies()[0].records[0].data.stack).toBe('Error: failed\n    at run (https://host/worker.js:1:20)');
});
