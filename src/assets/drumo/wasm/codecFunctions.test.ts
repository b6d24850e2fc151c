/*
 * Tests the codec through `ccall` on a real WebAssembly memory, as its callers use it. Each test
 * starts with a new memory and an empty subscription table, so ids count from 1. The helpers write
 * operation tables into bytes and read result buffers back into plain values, which the tests then
 * compare.
 */
import { readFileSync } from 'node:fs';
import { beforeEach, expect, it } from 'vitest';
import { codecFunctions } from './codecFunctions';
import type { CompiledModule } from './CompiledModule';
import { callable } from './createCompiledModule';
import { ModuleMemory } from './ModuleMemory';

const QUOTES = "QVSELECT MATCH ZCODES ('600000.SH') LATENCY(500 MS)";
const HISTORY = "MDSELECT ROW -1 TO -20 match ZCODE '600000.SH' FROM day LATENCY(50 MS)";

let codec: CompiledModule;

beforeEach(() => {
  const binary = new WebAssembly.Module(readFileSync(new URL('memory.wasm', import.meta.url)));
  const { memory } = new WebAssembly.Instance(binary).exports;
  // Wraps the memory directly, so the tests need no fetch.
  codec = callable(new ModuleMemory(memory as WebAssembly.Memory), codecFunctions);
  codec.ccall('Init', null, [], []);
});

/** Calls, copies the result buffer out and releases it, as a caller has to. */
function result(name: string, ...args: (number | Uint8Array)[]): Buffer | null {
  const types = args.map((arg) => (typeof arg === 'number' ? 'number' : 'array'));
  const pointer = codec.ccall(name, 'number', types, args);
  if (pointer === 0) return null;
  const length = new DataView(codec.HEAPU8.buffer).getUint32(pointer, true);
  // `slice` copies; a `subarray` would still look into the block after its release, when the next
  // call may overwrite it. `HEAPU8` is read after the call because the call may have grown the
  // memory.
  const copy = Buffer.from(codec.HEAPU8.slice(pointer, pointer + length));
  codec.ccall('FreeBuffer', null, ['number'], [pointer]);
  return copy;
}

function batch(...operations: { kind: number; returns?: number; id?: number; sql?: string }[]) {
  // A row has 16 bytes: kind at 0, the returns flag at 1, then at 4, 8 and 12 the id, the
  // statement's length and its start in the blob.
  const table = Buffer.alloc(16 * operations.length);
  let blob = '';
  operations.forEach(({ kind, returns = 1, id = 0, sql = '' }, index) => {
    table.set([kind, returns], 16 * index);
    // `blob.length` is taken before the statement is appended, so it is where the statement
    // starts. Character counts serve as byte counts only while the statements are ASCII.
    [id, sql.length, blob.length].forEach((value, field) =>
      table.writeUInt32LE(value, 16 * index + 4 + 4 * field),
    );
    blob += sql;
  });
  const answer = result('BatchProcess', table, operations.length, Buffer.from(blob), blob.length)!;
  return {
    answers: operations.map((_, index) => [
      answer.readUInt32LE(4 + 8 * index),
      answer.readUInt32LE(8 + 8 * index),
    ]),
    requests: records(answer, 4 + 8 * operations.length),
  };
}

/**
 * A record is a 2-byte mark, then name and JSON body, each after a 4-byte length. `name` is where
 * the name ends: for 'hq.quoteview' in a record at 12, that is 12 + 6 + 12 = 30, and the body
 * starts at 34.
 */
function records(bytes: Buffer, at: number): [string, unknown][] {
  if (at >= bytes.length) return [];
  expect(bytes.readUInt16LE(at)).toBe(0x1a1b);
  const name = at + 6 + bytes.readUInt32LE(at + 2);
  const end = name + 4 + bytes.readUInt32LE(name);
  return [
    [bytes.toString('utf8', at + 6, name), JSON.parse(bytes.toString('utf8', name + 4, end))],
    ...records(bytes, end),
  ];
}

/**
 * Skips 8 bytes: the buffer's length and the number of orders.
 */
const snapshot = (service: string) => records(result('VconSuc', Buffer.from(service), service.length)!, 8);

it.each([
  [QUOTES, 'hq.quoteview'],
  [HISTORY, 'hq.marketdata'],
  [`SELECT * FROMCOORD ('{"a":"SVC_NAME=''x''"}') OPTION(SVC_NAME='GRS.Stock')`, 'grs.stock'],
  ["SELECT a FROM ETFComprehensive.WholeETFData WHERE zoltcode = '510300.SH'", 'etfcomprehensive'],
  ['DROP everything', null],
])('packs %s', (sql, service) => {
  const bytes = Buffer.from(sql);
  const packed = result('QueryPack', bytes, bytes.length);
  if (service === null) return expect(packed).toBeNull();
  // The name starts at 8, after two lengths. The JSON has no length of its own and runs to the end
  // of the buffer.
  const body = 8 + packed!.readUInt32LE(4);
  expect(packed!.toString('utf8', 8, body)).toBe(service);
  expect(JSON.parse(packed!.toString('utf8', body))).toEqual({ sql });
});

it('hands an answer on as it came, also one that outgrows the memory', () => {
  const answer = Buffer.alloc(3_000_000, 7);
  const pointer = codec._malloc(answer.length);
  // `HEAPU8` must be read after `_malloc`, which may have replaced it.
  codec.HEAPU8.set(answer, pointer);
  expect(result('OnRsp', pointer, answer.length)!.subarray(4).equals(answer)).toBe(true);
  codec._free(pointer);
});

it('gathers what a batch asks of one service in one request', () => {
  const { answers, requests } = batch(
    { kind: 1, sql: QUOTES },
    { kind: 1, sql: HISTORY },
    { kind: 1, sql: QUOTES },
  );
  expect(answers).toEqual([[1, 0], [2, 0], [3, 0]]); // prettier-ignore
  expect(requests).toEqual([
    ['hq.quoteview', [{ id: 1, sql: QUOTES }, { id: 3, sql: QUOTES }]], // prettier-ignore
    ['hq.marketdata', [{ id: 2, sql: HISTORY }]],
  ]);
});

it('brings back what still runs, in one request', () => {
  const other = QUOTES.replace('MATCH', 'NAME');
  batch(
    { kind: 1, sql: QUOTES },
    { kind: 1, sql: QUOTES, returns: 0 },
    { kind: 1, sql: QUOTES },
    { kind: 1, sql: QUOTES },
  );
  // Subscription 2 doesn't return, 3 is paused and 4 deleted, so the snapshot below holds only 1,
  // with its new statement. Orders without `sql` end a subscription at the gateway.
  expect(batch({ kind: 2, id: 1, sql: other }, { kind: 4, id: 3 }, { kind: 3, id: 4 }).requests).toEqual([
    ['hq.quoteview', [{ id: 1, sql: other }, { id: 3 }, { id: 4 }]],
  ]);
  expect(snapshot('hq.quoteview')).toEqual([['hq.quoteview', [{ id: 1, sql: other }]]]);
  // Resuming sends the statement kept since before the pause.
  expect(batch({ kind: 5, id: 3 }).requests).toEqual([['hq.quoteview', [{ id: 3, sql: QUOTES }]]]);
  expect(snapshot('hq.marketdata')).toEqual([]);
});

it.each([
  ['a statement without a service', { kind: 1, sql: 'TREE x' }, 12291],
  ['a statement without an interval', { kind: 1, sql: "QVSELECT MATCH ZCODES ('600000.SH')" }, 12293],
  ['a subscription that ended', { kind: 4, id: 9 }, 12290],
  ['a change of service', { kind: 2, id: 1, sql: HISTORY }, 12295],
  ['an unknown operation', { kind: 0 }, 12312],
])('refuses %s', (_name, operation, code) => {
  // Takes id 1, which the change of service needs; id 9 was never given out.
  batch({ kind: 1, sql: QUOTES });
  const { answers, requests } = batch(operation);
  expect(answers[0][1]).toBe(code);
  expect(requests).toEqual([]);
});
