/*
 * Runs the log store, its transport and the cleanup rules against an in-memory IndexedDB. Helpers
 * build records whose message follows from their time, wrap them into payloads and reduce query
 * results to times, so that most expectations are short lists of numbers. The pure cleanup
 * decisions are checked with tables of figures, the rest through real transactions. Each test has
 * databases of its own, but stores made within one test share a database and see each other's
 * records.
 */
import 'fake-indexeddb/auto';
import { IDBFactory } from 'fake-indexeddb';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { LogRecord } from '../LogRecord';
import { BrowserLogStore } from './BrowserLogStore';
import { BrowserLogTransport } from './BrowserLogTransport';
import type { LogPayload } from './logRows';
import { emergencyCleanup, regularCleanup } from './retention';

// A new factory holds no databases, so nothing is left over from the test before. The other
// IndexedDB globals stay those of the `auto` import.
beforeEach(() => vi.stubGlobal('indexedDB', new IDBFactory()));
afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

const record = (time: number, data?: unknown): LogRecord => ({
  time,
  scope: 'Drumo.A',
  level: 'info',
  message: `at ${time}`,
  data,
});
const payload = (...records: LogRecord[]): LogPayload => ({
  schemaVersion: 1,
  app: 'drumo',
  runtime: 'worker',
  ownership: 'page',
  records,
});
const times = async (store: BrowserLogStore, selector = {}) =>
  (await store.queryRows(selector)).map(({ time }) => time);

it('numbers records that come at the same time, and knows a batch that comes again', async () => {
  const stores = [new BrowserLogStore({ logRunId: 'a' }), new BrowserLogStore({ logRunId: 'b' })];
  // Four appends compete for numbers. Each reads the highest number inside its own write
  // transaction, and such transactions on the same tables run one after another, so the numbers
  // are 1 to 4 without a gap.
  await Promise.all(
    stores.flatMap((store) => [1, 2].map((time) => store.appendPayload(payload(record(time))))),
  );
  const rows = await stores[0].queryRows();
  expect(rows.map(({ seq }) => seq).sort()).toEqual([1, 2, 3, 4]);

  // Store `a` gave the id `generated-1` to its first batch, which held one record. The first
  // record here replaces that one and the second is new, so 1 is appended and the total goes from
  // 4 to 5.
  const again = await stores[0].appendPayload(payload(record(1, 'longer'), record(3)), 'generated-1');
  expect(again.appendedRecords).toBe(1);
  const { recordCount, approxBytes, logRuns } = await stores[0].getSummary();
  const all = await stores[0].queryRows();
  expect(recordCount).toBe(5);
  // The replacement keeps the number of the record whose place it takes.
  expect(all.find(({ record: { data } }) => data === 'longer')?.seq).toBe(
    rows.find(({ recordKey }) => recordKey === 'a:page:drumo:worker:generated-1:0')?.seq,
  );
  // A run grows by the difference when a record is replaced. Adding the full size again would make
  // this sum too high.
  expect(approxBytes).toBe(all.reduce((sum, row) => sum + row.approxBytes, 0));
  // Run `a` has its first two records and the one at time 3; the replaced one isn't counted twice.
  expect(logRuns.map((run) => [run.logRunId, run.totalRecords, run.updatedAt])).toEqual([
    ['a', 3, 3],
    ['b', 2, 2],
  ]);
});

it('keeps a record whole, and what it is searched by beside it', async () => {
  const store = new BrowserLogStore();
  const data: Record<string, unknown> = {
    drumoRequestId: 'wdc-1',
    requestId: '',
    subId: 4,
    sizes: Array.from({ length: 60 }, () => 5n),
    text: 'x'.repeat(9000),
    bytes: new Uint8Array(9),
  };
  // The data holds itself, which a plain walk through it would never finish.
  data.self = data;
  await store.appendPayload(payload(record(1, data)));
  // The selector gives the id as text and still finds the number 4.
  const [row] = await store.queryRows({ logSubIds: ['4'] });
  expect(row).toMatchObject({ drumoRequestId: 'wdc-1', subId: 4, level: 'info', ownership: 'page' });
  // An empty id isn't copied to the row, though it stays in the record's data.
  expect(row).not.toHaveProperty('requestId');
  // The long text and the list of 60 come back at full length. Only what JSON can't carry is
  // changed: bigints become text, and the bytes and the circle become markers.
  expect(row.record.data).toEqual({
    ...data,
    sizes: Array.from({ length: 60 }, () => '5'),
    bytes: { __truncated: true, type: 'Uint8Array', byteLength: 9 },
    self: { __truncated: true, reason: 'circular_reference' },
  });
});

const MIB = 1_048_576;

// Each row gives the total of records, the bytes of the run, the limits and the expected cleanup.
// At 101 records with 100 allowed, 1 goes and the byte count stays. A run that has grown too large
// loses 1000 of 2001 records or 300 of 900, and of 5 records one is left.
it.each([
  ['below all limits', 1001, 32 * MIB - 1, {}, undefined],
  ['above the number', 101, 0, { logMaxRecords: 100 }, { count: 1, resetsBytes: false }],
  [
    'when a large run has grown',
    2001,
    32 * MIB,
    { logMaxBytes: 99 * MIB },
    { count: 1000, resetsBytes: true },
  ],
  ['when a small run has grown', 900, MIB, { logMaxBytes: MIB }, { count: 300, resetsBytes: true }],
  ['but the last record', 5, MIB, { logMaxBytes: MIB }, { count: 4, resetsBytes: true }],
])('cleans up %s', (_name, total, runBytes, retention, cleanup) => {
  expect(regularCleanup(total, runBytes, retention)).toEqual(cleanup);
});

// A small store is emptied, a large one loses half.
it.each([
  [400, 400],
  [5000, 2500],
])('gives up of %i records %i when the device is full', (total, count) => {
  expect(emergencyCleanup(total)).toEqual({ count, resetsBytes: true });
});

it('deletes once what two have found to be too much', async () => {
  const store = new BrowserLogStore();
  // Written with falling times, so the order of writing is the reverse of the order in time. That
  // 4 and 5 remain shows that the oldest by time go, not the first written.
  const appended = await store.appendPayload(payload(...[5, 4, 3, 2, 1].map((time) => record(time))));
  // Both cleanups start from the same append. The first deletes 5 - 2 = 3 records; the second
  // counts again in its own transaction and finds just 2.
  const cleanups = [1, 2].map(() => store.cleanupAfterAppend(appended, { logMaxRecords: 2 }));
  await Promise.all(cleanups);
  expect(await times(store)).toEqual([4, 5]);
});

const DAY = 86_400_000;

// Each row gives the limits, the runs that remain and their records, out of three runs with two
// records each. A limit of 3 records deletes 6 - 3 = 3: both of `old`, which then goes as a run
// too, and one of `new`.
it.each([
  ['runs that are old', { logMaxAgeMs: DAY }, ['new', 'newer'], 4],
  ['runs that are too many', { logMaxRuns: 1 }, ['newer'], 2],
  ['records that are too many', { logMaxRecords: 3, logCleanupBatchRecords: 2 }, ['new', 'newer'], 3],
  ['all bytes', { logMaxBytes: 0, logCleanupBatchRecords: 1 }, [], 0],
])('deletes %s', async (_name, retention, runs, recordCount) => {
  const now = Date.now();
  const ages = { old: 2 * DAY, new: 1000, newer: 0 };
  for (const [logRunId, age] of Object.entries(ages))
    await new BrowserLogStore({ logRunId }).appendPayload(payload(record(now - age), record(now - age)));
  const store = new BrowserLogStore();
  await store.enforceRetention(retention);
  const summary = await store.getSummary();
  expect(summary.recordCount).toBe(recordCount);
  // Runs come in the order of `createdAt`. Those created in the same millisecond are ordered by
  // their key, and there `new` comes before `newer`.
  expect(summary.logRuns.map(({ logRunId }) => logRunId)).toEqual(runs);
  expect(summary.logRuns.reduce((sum, run) => sum + run.totalRecords, 0)).toBe(recordCount);
});

it('finds records by run, time and content', async () => {
  const store = new BrowserLogStore({ logRunId: 'a' });
  await store.appendPayload(
    payload(...[2001, 1000, 999, 2000].map((time) => record(time, { sqlHash: 'x' }))),
  );
  await new BrowserLogStore({ logRunId: 'b' }).appendPayload(payload(record(1500)));
  // Both ends are included: 1000 and 2000 are found, 999 and 2001 aren't.
  const between = { from: 1000, to: 2000 };
  expect(await times(store, { ...between, logRunIds: ['a'] })).toEqual([1000, 2000]);
  expect(await times(store, { ...between, logRunIds: ['a', 'b'] })).toEqual([1000, 1500, 2000]);
  // A limit of 2.5 gives two records, the latest ones, still in rising order of time. The record
  // of run `b` has no hash and drops out.
  expect(await times(store, { logSqlHashes: ['x'], recentLogRecords: 2.5 })).toEqual([2000, 2001]);
  await store.clear({ logRunIds: ['a'] });
  expect(await times(store)).toEqual([1500]);
});

it('exports files whose counts agree with their contents', async () => {
  const store = new BrowserLogStore({ logRunId: 'a' });
  // Without records there is still a manifest, but no chunk and no time range.
  const empty = await store.exportLogs();
  expect(empty.files.map(({ fileName }) => fileName)).toEqual(['manifest.json']);
  expect(empty.manifest).not.toHaveProperty('timeRange');

  await store.appendPayload(payload(record(1, { subId: 7, text: '价' }), record(2)));
  // One byte is less than any line needs, so each record gets a chunk of its own. The empty list
  // of levels filters nothing.
  const { manifest, files } = await store.exportLogs({ logChunkBytes: 1, logApps: ['drumo'], logLevels: [] });
  expect(manifest).toMatchObject({
    logRunIds: ['a'],
    recordCount: 2,
    selector: { logApps: ['drumo'] },
    indexes: { logApps: { drumo: 2 }, logLevels: { info: 2 } },
    chunks: [{ fileName: 'records/records-000001.jsonl', recordCount: 1 }, { recordCount: 1 }],
    timeRange: { from: 1, to: 2 },
  });
  expect(JSON.parse(files[0].content)).toEqual(manifest);
  // Compared as text, so that the order of the members and the line break at the end are fixed as
  // well. The character outside ASCII isn't escaped.
  expect(files[1].content).toBe(
    '{"schemaVersion":1,"logRunId":"a","seq":1,"time":1,"level":"info","app":"drumo","runtime":"worker",' +
      '"ownership":"page","scope":"Drumo.A","message":"at 1","subId":7,"data":{"subId":7,"text":"价"}}\n',
  );
  // That character is one unit in a string but 3 bytes in UTF-8, so a count by `length` would come
  // out too low.
  expect(files[1].bytes).toBe(new TextEncoder().encode(files[1].content).length);
});

it('makes way for whoever deletes the database, and goes on in a new one', async () => {
  const [store, other] = [new BrowserLogStore(), new BrowserLogStore()];
  await store.appendPayload(payload(record(1)));
  // `store` still has its connection open. It must close when asked, or the deletion would wait;
  // its next append opens a new, empty database.
  await other.deleteDatabase();
  await store.appendPayload(payload(record(2)));
  expect(await times(other)).toEqual([2]);
});

it('makes room on a full device, and gives up after the third time', async () => {
  const transport = new BrowserLogTransport({ app: 'drumo', ownership: 'page', logRunId: 'a' });
  await transport.send(record(1));
  const full = () => {
    throw new DOMException('no room', 'QuotaExceededError');
  };
  // Only the next `put` fails, later ones reach the real method. The failed append is undone, the
  // emergency cleanup takes record 1, and the second try writes record 2.
  const put = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementationOnce(full);
  await transport.send(record(2));
  const store = new BrowserLogStore();
  expect(await times(store)).toEqual([2]);

  // A second transport on the same run adds its record beside those already there.
  await new BrowserLogTransport({ app: 'drumo', ownership: 'page', logRunId: 'a' }).send(record(3));
  expect(await times(store)).toEqual([2, 3]);

  // From here on no `put` succeeds, and the error reaches whoever called `send`.
  put.mockImplementation(full);
  await expect(transport.send(record(4))).rejects.toThrow('no room');
});
