/*
 * Carries out the codec's functions on module memory: they take pointers and lengths, and return a
 * pointer to a result buffer or 0 for none. Operations run through the subscription table, which
 * lives on between calls and gathers orders per service; these are then packed into one buffer.
 * The caller owns each result buffer and has to give it back through `FreeBuffer`.
 */
import type { ModuleFunctions } from './createCompiledModule';
import type { ModuleMemory } from './ModuleMemory';
import { serviceOf } from './statementRoute';
import { SubscriptionTable, type ChannelOrder } from './SubscriptionTable';

const ORDER_ROW = 16;
const RECORD_MAGIC = 0x1a1b;

/**
 * The market-data codec. A query goes out as JSON with its statement, a channel message as a JSON list of orders;
 * answers and pushes are result frames already and pass through as they are.
 */
export function codecFunctions(memory: ModuleMemory): ModuleFunctions {
  const encoder = new TextEncoder();
  const decoder = new TextDecoder();
  let subscriptions = new SubscriptionTable();

  const text = (pointer: number, length: number) =>
    decoder.decode(memory.bytes.subarray(pointer, pointer + length));

  /** A result buffer begins with its whole length. Module memory may move while it is taken: write after this. */
  function result(length: number): number {
    const pointer = memory.take(length);
    if (pointer !== 0) memory.view.setUint32(pointer, length, true);
    return pointer;
  }

  // `head` is the number of bytes before the first record, the buffer's length included. All but
  // that length is left for the caller to fill, since reused blocks aren't cleared.
  function withRecords(head: number, orders: Map<string, ChannelOrder[]>): number {
    const records = Array.from(orders, ([service, list]) => ({
      name: encoder.encode(service),
      body: encoder.encode(JSON.stringify(list)),
    }));
    // The 10 bytes are the mark (2) and two lengths (4 each). A 12-byte name with a 40-byte body
    // takes 62.
    const pointer = result(
      records.reduce((sum, { name, body }) => sum + 10 + name.length + body.length, head),
    );
    if (pointer === 0) return 0;
    let at = pointer + head;
    for (const { name, body } of records) {
      memory.view.setUint16(at, RECORD_MAGIC, true);
      at = block(block(at + 2, name), body);
    }
    return pointer;
  }

  // Returns the offset just after what it wrote, so that calls can be nested to write blocks in a
  // row.
  function block(at: number, bytes: Uint8Array): number {
    memory.view.setUint32(at, bytes.length, true);
    memory.bytes.set(bytes, at + 4);
    return at + 4 + bytes.length;
  }

  return {
    Init() {
      subscriptions = new SubscriptionTable();
    },

    QueryPack(pointer, length) {
      const statement = text(pointer, length);
      const service = encoder.encode(serviceOf(statement));
      if (service.length === 0) return 0;
      const body = encoder.encode(JSON.stringify({ sql: statement }));
      const packed = result(8 + service.length + body.length);
      if (packed !== 0) memory.bytes.set(body, block(packed + 4, service));
      return packed;
    },

    OnRsp(pointer, length) {
      // An empty answer gives 0, as does a lack of memory.
      const payload = length > 0 ? result(4 + length) : 0;
      // Runs after `result`, so `memory.bytes` is the current array. Growth keeps contents and
      // offsets, so `pointer` still holds.
      if (payload !== 0) memory.bytes.copyWithin(payload + 4, pointer, pointer + length);
      return payload;
    },

    BatchProcess(table, count, blob) {
      const orders = new Map<string, ChannelOrder[]>();
      // Rows run in order, so an operation sees what earlier ones did, such as a subscription
      // created in the same batch.
      const answers = Array.from({ length: count }, (_, index) => {
        const row = table + index * ORDER_ROW;
        const start = blob + memory.view.getUint32(row + 12, true);
        return subscriptions.run(
          {
            kind: memory.view.getUint8(row),
            returns: memory.view.getUint8(row + 1) !== 0,
            id: memory.view.getUint32(row + 4, true),
            statement: text(start, memory.view.getUint32(row + 8, true)),
          },
          orders,
        );
      });
      // An id and an error code per operation follow the length: with three operations, records
      // start at 28.
      const packed = withRecords(4 + 8 * count, orders);
      if (packed === 0) return 0;
      answers.forEach(({ id, error }, index) => {
        memory.view.setUint32(packed + 4 + 8 * index, id, true);
        memory.view.setUint32(packed + 8 + 8 * index, error, true);
      });
      return packed;
    },

    VconSuc(pointer, length) {
      const service = text(pointer, length);
      const orders = subscriptions.snapshot(service);
      // Without orders the result is still a buffer, of 8 bytes and with a count of 0.
      const packed = withRecords(8, orders.length > 0 ? new Map([[service, orders]]) : new Map());
      if (packed !== 0) memory.view.setUint32(packed + 4, orders.length, true);
      return packed;
    },

    // The subscriptions outlive their channel, so there is nothing to forget.
    VconDisconnect() {},

    FreeBuffer: (pointer) => memory.release(pointer),
  };
}
