import { FrameReader } from '../frames/FrameReader';
import { createScopeLogger } from '../logging/createScopeLogger';
import { sqlLogFields } from '../logging/logFields';
import type { CompiledModule } from '../wasm/CompiledModule';
import type { SubscriptionOp, SubscriptionOpResult } from './subscriptionOp';

const RECORD_MAGIC = 0x1a1b;
const OPERATION_BYTES = 16;
const opTypes = { create: 1, modify: 2, delete: 3, pause: 4, resume: 5 };

const log = createScopeLogger('Drumo.WASM');
const encoder = new TextEncoder();

/** A request body and the service it goes to. */
export interface ServiceRequest {
  svcName: string;
  body: Uint8Array<ArrayBuffer>;
}

export type Codec = ReturnType<typeof createCodec>;

/** Carries data into the codec module and its results out again. Nothing it returns points into module memory. */
export function createCodec(module: CompiledModule) {
  /** Every result buffer begins with its whole length, and is released as soon as it is copied. */
  function takeResult(name: string, pointer: number, skip = 0): Uint8Array<ArrayBuffer> {
    if (pointer === 0) throw new Error(`The codec failed in ${name}`);
    // Read again after each call: memory that has grown leaves the earlier view empty.
    const memory = module.HEAPU8;
    const length = new DataView(memory.buffer, memory.byteOffset + pointer).getUint32(0, true);
    const result = memory.slice(pointer + skip, pointer + length);
    module.ccall('FreeBuffer', null, ['number'], [pointer]);
    return result;
  }

  function callWithText(name: string, text: string): number {
    const bytes = encoder.encode(text);
    return module.ccall(name, 'number', ['array', 'number'], [bytes, bytes.length]);
  }

  return {
    /** The service that answers a query and what to send there; undefined for a text the codec can't pack. */
    packQuery(sql: string): ServiceRequest | undefined {
      const pointer = callWithText('QueryPack', sql);
      if (pointer === 0) {
        log.error('query pack failed', sqlLogFields(sql));
        return undefined;
      }
      const result = takeResult('QueryPack', pointer);
      const reader = new FrameReader(result, 4);
      const nameBytes = reader.readUInt();
      return { svcName: reader.readFixedString(nameBytes), body: result.subarray(8 + nameBytes) };
    },

    /** The result frames in an answer or push. */
    OnRsp(body: Uint8Array): Uint8Array<ArrayBuffer> {
      const input = module._malloc(body.length);
      if (input === 0) throw new Error('内存分配失败');
      try {
        module.HEAPU8.set(body, input);
        const pointer = module.ccall('OnRsp', 'number', ['number', 'number'], [input, body.length]);
        return takeResult('OnRsp', pointer, 4);
      } finally {
        module._free(input);
      }
    },

    /** Runs the operations in one call; the requests that follow from them are still to be sent. */
    sendSubRequests(operations: SubscriptionOp[]) {
      const { table, texts } = packOperations(operations);
      const pointer = module.ccall(
        'BatchProcess',
        'number',
        ['array', 'number', 'array', 'number'],
        [table, operations.length, texts, texts.length],
      );
      const reader = new FrameReader(takeResult('BatchProcess', pointer), 4);
      const responses: SubscriptionOpResult[] = operations.map(() => ({
        subId: reader.readUInt(),
        errorCode: reader.readUInt(),
      }));
      const requests = readRequests(reader, (magicCode) =>
        log.warn('subscription request parse magic code mismatch', { magicCode }),
      );
      operations.forEach(({ kind }, index) => {
        const response = responses[index];
        if (kind === 'create' && response.errorCode === 0 && requests.length === 1)
          response.svcName = requests[0].svcName;
      });
      return { responses, requests };
    },

    /** What brings a service's subscriptions back after its channel has opened again. */
    GetSnapshotMsg(resourceName: string): ServiceRequest[] {
      const reader = new FrameReader(takeResult('VconSuc', callWithText('VconSuc', resourceName)), 8);
      const requests = readRequests(reader, (magicCode) =>
        log.warn('snapshot request parse magic code mismatch', { magicCode, resourceName }),
      );
      for (const { svcName } of requests)
        log.debug('snapshot request parsed', { resourceName, serviceName: svcName });
      return requests;
    },
  };
}

/** One row per operation, and the query texts behind each other without separators. */
function packOperations(operations: SubscriptionOp[]) {
  const sqls = operations.map((operation) => encoder.encode('sql' in operation ? operation.sql : ''));
  const table = new DataView(new ArrayBuffer(operations.length * OPERATION_BYTES));
  const texts = new Uint8Array(sqls.reduce((sum, { length }) => sum + length, 0));
  let offset = 0;
  operations.forEach((operation, index) => {
    const row = index * OPERATION_BYTES;
    const sql = sqls[index];
    table.setUint8(row, opTypes[operation.kind]);
    table.setUint8(row + 1, operation.kind === 'create' && !operation.autoSubForDisconnect ? 0 : 1);
    table.setUint32(row + 4, operation.kind === 'create' ? 0 : operation.subId, true);
    table.setUint32(row + 8, sql.length, true);
    table.setUint32(row + 12, offset, true);
    texts.set(sql, offset);
    offset += sql.length;
  });
  return { table: new Uint8Array(table.buffer), texts };
}

/** Reads to the end, or to the first record that isn't one. */
function readRequests(reader: FrameReader, onWrongMagic: (magicCode: number) => void): ServiceRequest[] {
  const requests: ServiceRequest[] = [];
  while (!reader.isAtEnd()) {
    const magicCode = reader.readUShort();
    if (magicCode !== RECORD_MAGIC) {
      onWrongMagic(magicCode);
      break;
    }
    const svcName = reader.readFixedString(reader.readUInt());
    requests.push({ svcName, body: new Uint8Array(reader.readBuffer(reader.readUInt())) });
  }
  return requests;
}
