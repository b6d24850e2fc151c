// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from 'vitest';
import { text, u32 } from '../drumo/frames/frameBytes.fixture';
import { leaveOutKnownFields } from '../drumo/repeatedFields';
import type { RpcRequest, TableResult } from '../drumo/WorkerMessage';
import type { DataClient } from './DataClient';
import type { DataRequestOptions } from './HalvoWebDataClient';
import { QueryRequest } from './QueryRequest';
import type { FormatLink, MarketLink } from './startWorkers';
import { followPage, SubscribeRequest } from './SubscribeRequest';
import { WorkerLink, type Port } from './WorkerLink';

type Sent = RpcRequest<string, Record<string, unknown>>;

/** The far end of a worker: what it was asked, and what it says. */
function worker() {
  const sent: Sent[] = [];
  const port: Port = { postMessage: (message) => void sent.push(message as Sent), onmessage: null };
  const say = (data: unknown) => port.onmessage?.({ data } as MessageEvent);
  return {
    port,
    sent,
    /** Waits for the next request and answers it. */
    async answer(type: string, data: unknown = {}): Promise<Sent> {
      await vi.waitFor(() => expect(sent.length).toBeGreaterThan(0));
      const request = sent.shift()!;
      expect(request.type).toBe(type);
      say({ messageType: 'rpc-response', requestId: request.requestId, success: true, data });
      return request;
    },
    result: (requestId: string, data: Partial<TableResult>) => say({ messageType: 'event', requestId, data }),
  };
}

const fields = [{ name: 'ZOLTCODE', dataOffset: 0, fieldWidth: 8 }];

const table = (code: string): Partial<TableResult> => ({
  success: true,
  serializedData: {
    rowBegin: 1,
    meta: { recordSize: 8, hasVField: false, fields },
    resultSet: {
      recordCount: 1,
      recordSize: 8,
      dataBuffer: new TextEncoder().encode(code.padEnd(8, '\0')).buffer,
    },
  } as unknown as TableResult['serializedData'],
});

/** One row with one text, as the formatter sends it. */
const formatted = (value: string) => ({
  output: new Uint8Array([...u32(1), ...[0, 0, value.length, 0].flatMap(u32), ...text(value.length, value)])
    .buffer,
});

let market: ReturnType<typeof worker>;
let formatter: ReturnType<typeof worker>;
let client: DataClient;

beforeEach(() => {
  market = worker();
  formatter = worker();
  const workers = {
    market: new WorkerLink(market.port) as MarketLink,
    formatter: new WorkerLink(formatter.port) as FormatLink,
  };
  client = { workers } as DataClient;
});

async function subscribe(options: DataRequestOptions = {}) {
  const request = new SubscribeRequest(client, options);
  const onData = vi.fn();
  request.onData(onData);
  const armed = request.subscribe('QVSELECT A ZCODES() LATENCY(500 MS)');
  return { request, onData, armed };
}

it('queries with every column that the formats need, and hands over one result', async () => {
  const request = new QueryRequest(client, { hqEnable: true, needFormatFields: ['MATCH'], timeout: 9 });
  const onData = vi.fn();
  request.onData(onData);
  const asked = request.query('QVSELECT MATCH');
  const prepared = await formatter.answer('preprocessSql', { sql: 'more', dependencies: { match: ['mpm'] } });
  expect(prepared.data).toMatchObject({ sql: 'QVSELECT MATCH', needFormatFields: ['match'] });
  const { requestId, data } = await market.answer('query');
  expect(data).toMatchObject({ sql: 'more', timeout: 9 });
  await asked;

  market.result(requestId, table('A.SH'));
  market.result(requestId, table('B.SH'));
  const { data: format } = await formatter.answer('formatChanges', formatted('A.SH'));
  expect(format.description).toMatchObject({
    options: { needFormatFields: ['match'], dependencies: { match: ['mpm'] } },
  });
  await vi.waitFor(() => expect(onData).toHaveBeenCalledOnce());
  expect(onData).toHaveBeenCalledWith({
    status: 0,
    data: { content: [{ zoltcode: expect.objectContaining({ value: 'A.SH' }) }], firstRow: 1, endRow: 1 },
  });
  expect(formatter.sent).toEqual([]);
});

it('formats only the newest of the tables that wait, whose columns only the first describes', async () => {
  const { onData, armed } = await subscribe({ hqEnable: true });
  await formatter.answer('preprocessSql', { sql: 'x', dependencies: {} });
  const { requestId } = await market.answer('subscribe', { sub_id: 4 });
  await armed;
  const shorten = leaveOutKnownFields();
  for (const result of ['A.SH', 'B.SH', 'C.SH'].map(table)) {
    shorten(result as TableResult);
    market.result(requestId, result);
  }
  await formatter.answer('formatChanges', formatted('first'));
  const { data } = await formatter.answer('formatChanges', formatted('newest'));
  expect(data.description).toBeUndefined();
  await vi.waitFor(() => expect(onData).toHaveBeenCalledTimes(2));
  expect(onData.mock.lastCall?.[0].data.content).toMatchObject([{ zoltcode: { value: 'newest' } }]);
});

it('deletes a subscription that was given up before the worker had answered', async () => {
  const { request, onData, armed } = await subscribe();
  await vi.waitFor(() => expect(market.sent).toHaveLength(1));
  const ended = request.destroy();
  const { requestId } = await market.answer('subscribe', { sub_id: 7 });
  expect((await market.answer('subscribe')).data).toEqual({ action: 'delete', subId: 7 });
  await Promise.all([armed, ended]);
  market.result(requestId, { success: false });
  expect(onData).not.toHaveBeenCalled();
});

it('lets go of subscriptions while the page is put aside', async () => {
  followPage(window);
  const { armed } = await subscribe();
  await market.answer('subscribe', { sub_id: 1 });
  await armed;
  window.dispatchEvent(new Event('pagehide'));
  expect((await market.answer('subscribe')).data).toMatchObject({ action: 'delete' });
  window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }));
  expect((await market.answer('subscribe', { sub_id: 2 })).data).toMatchObject({ action: 'create' });
});

it('gives up a worker that stays silent although asked, but not one that is only slow', async () => {
  vi.useFakeTimers();
  const onLost = vi.fn();
  const link = client.workers!.market;
  link.followLife(onLost);
  const slow = link.request(link.nextId(), 'connect', {});
  const { requestId } = market.sent.shift()!;
  for (let asked = 0; asked < 5; asked += 1) {
    for (let waited = 0; !market.sent.length && waited < 30; waited += 5)
      await vi.advanceTimersByTimeAsync(5000);
    expect(market.sent).toHaveLength(1);
    await market.answer('ping');
  }
  expect(onLost).not.toHaveBeenCalled();

  const failure = expect(slow).rejects.toThrow('silent');
  await vi.advanceTimersByTimeAsync(20_000);
  await failure;
  expect(onLost).toHaveBeenCalledOnce();
  await expect(link.request(requestId, 'connect', {})).rejects.toThrow('silent');
  vi.useRealTimers();
});
