/*
 * Tests the codec wrapper against a small fake of the compiled module, byte by byte. Each test
 * puts the module's reply into `answer`, calls the wrapper, then compares its result and often the
 * recorded `calls` and `freed` pointers. An empty `answer` stands for a failure of the module, as
 * its calls then return the null pointer.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { CompiledModule } from '../wasm/CompiledModule';
import { createCodec } from './createCodec';
import type { SubscriptionOp } from './subscriptionOp';

vi.spyOn(console, 'warn').mockImplementation(() => {});
vi.spyOn(console, 'error').mockImplementation(() => {});

const RESULT = 64;
const traceContext = { drumoUUID: 'r1', upstreamRequestId: '' };
/**
 * Little-endian, lowest byte first: 300 becomes 44, 1, 0, 0.
 */
const u32 = (value: number) => [value & 255, (value >> 8) & 255, (value >> 16) & 255, value >>> 24];
const text = (value: string) => Array.from(new TextEncoder().encode(value));
/**
 * The two leading bytes read as 0x1a1b in little-endian order, the mark the reader expects before
 * each record.
 */
const record = (service: string, body: number[]) => [
  0x1b,
  0x1a,
  ...u32(service.length),
  ...text(service),
  ...u32(body.length),
  ...body,
];

/** Stands for the compiled module: answers with the bytes of the test, in memory that moves at every call. */
let answer: number[];
let calls: [string, ...(number | number[])[]][];
let freed: number[];

const module: CompiledModule = {
  HEAPU8: new Uint8Array(0),
  // Requests above 900 bytes fail with a null pointer, which lets a test reach the allocation
  // error.
  _malloc: (bytes) => (bytes > 900 ? 0 : 8),
  _free: (pointer) => void freed.push(pointer),
  UTF8ToString: () => '',
  ccall(name, _returns, _types, args) {
    calls.push([name, ...args.map((arg) => (typeof arg === 'number' ? arg : Array.from(arg)))]);
    if (name === 'FreeBuffer' || answer.length === 0) return 0;
    // Fresh memory for each answer: a view taken before the call wouldn't hold the result. The
    // length in front counts its own four bytes.
    const memory = new Uint8Array(1024);
    memory.set([...u32(answer.length + 4), ...answer], RESULT);
    Object.assign(module, { HEAPU8: memory });
    return RESULT;
  },
};
const codec = createCodec(module);

beforeEach(() => {
  Object.assign(module, { HEAPU8: new Uint8Array(1024) });
  calls = [];
  freed = [];
});

it('takes the service and the body of a packed query apart', () => {
  answer = [...u32(2), ...text('hq'), 1, 2, 3];
  expect(codec.packQuery('q')).toEqual({ svcName: 'hq', body: new Uint8Array([1, 2, 3]) });
  expect(calls).toEqual([
    ['QueryPack', text('q'), 1],
    ['FreeBuffer', RESULT],
  ]);
  answer = [];
  expect(codec.packQuery('?')).toBeUndefined();
});

it('frees the copy of an answer, also when the module fails', () => {
  answer = [9, 8];
  expect(codec.OnRsp(new Uint8Array(5))).toEqual(new Uint8Array([9, 8]));
  answer = [];
  expect(() => codec.OnRsp(new Uint8Array(5))).toThrow('OnRsp');
  expect(freed).toEqual([8, 8]);
  expect(() => codec.OnRsp(new Uint8Array(1000))).toThrow('内存分配失败');
  // Still two: the failed allocation left nothing to free.
  expect(freed).toHaveLength(2);
});

it('writes one row for each operation and the query texts behind each other', () => {
  const operations: SubscriptionOp[] = [
    { kind: 'create', sql: '沪', cb: () => {}, autoSubForDisconnect: false, traceContext },
    { kind: 'modify', subId: 5, sql: 'ab', traceContext },
    { kind: 'pause', subId: 300 },
  ];
  answer = [...u32(6), ...u32(0), ...u32(5), ...u32(12290), ...u32(300), ...u32(0), ...record('hq', [7])];
  expect(codec.sendSubRequests(operations)).toEqual({
    responses: [
      { subId: 6, errorCode: 0, svcName: 'hq' },
      { subId: 5, errorCode: 12290 },
      { subId: 300, errorCode: 0 },
    ],
    requests: [{ svcName: 'hq', body: new Uint8Array([7]) }],
  });
  // Offsets count UTF-8 bytes, not characters: '沪' takes 3, so 'ab' starts at 3, and the pause
  // without a text gets length 0 at offset 5.
  const rows = [
    [1, 0, 0, 0, ...u32(0), ...u32(3), ...u32(0)],
    [2, 1, 0, 0, ...u32(5), ...u32(2), ...u32(3)],
    [4, 1, 0, 0, ...u32(300), ...u32(0), ...u32(5)],
  ];
  expect(calls[0]).toEqual(['BatchProcess', rows.flat(), 3, text('沪ab'), 5]);
});

it('leaves the service open when several follow, and stops at a record that is none', () => {
  const create: SubscriptionOp = {
    kind: 'create',
    sql: 'a',
    cb() {},
    autoSubForDisconnect: true,
    traceContext,
  };
  // After two good records the bytes 1, 2 read as 0x0201, not the mark, so the rest is dropped and
  // both records are kept.
  answer = [...u32(1), ...u32(0), ...record('a', []), ...record('b', [1]), 1, 2, 3, 4, 5, 6, 7];
  const { responses, requests } = codec.sendSubRequests([create]);
  expect(responses).toEqual([{ subId: 1, errorCode: 0 }]);
  expect(requests.map(({ svcName }) => svcName)).toEqual(['a', 'b']);
});

it('finds the requests that restore a channel', () => {
  answer = [...u32(1), ...record('hq', [4, 5])];
  expect(codec.GetSnapshotMsg('hq')).toEqual([{ svcName: 'hq', body: new Uint8Array([4, 5]) }]);
  // A bare count of zero: the reader starts behind length and count and is at the end at once.
  answer = u32(0);
  expect(codec.GetSnapshotMsg('hq')).toEqual([]);
});
