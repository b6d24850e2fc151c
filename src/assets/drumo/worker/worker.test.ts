/*
 * Plays pages and gateway against a real PageConnection and WorkerConnection, with fake timers, a
 * fake WebSocket and the codec's functions working on a WebAssembly memory. connectedPage takes a
 * page from openPage through init, connect, login and health check, and subscribed adds a
 * subscription. The tests then feed packets to the latest socket and compare the requests sent
 * there and the messages that pages received. Pages, sockets and connection are set up anew before
 * each test.
 */
import { readFileSync } from 'node:fs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { errorFrame, i64, tableFrame, text } from '../frames/frameBytes.fixture';
import { FakeWebSocket, packets } from '../gateway/fakeGateway.fixture';
import { codecFunctions } from '../wasm/codecFunctions';
import { callable } from '../wasm/createCompiledModule';
import { ModuleMemory } from '../wasm/ModuleMemory';
import type { FromWorker, ToWorker, WorkerEvent, WorkerResponse } from '../WorkerMessage';
import { PageConnection } from './PageConnection';
import { WorkerConnection } from './WorkerConnection';

const QUOTES = "QVSELECT ZOLTCODE, MATCH ZCODES ('600000.SH') LATENCY(500 MS)";
/**
 * Subscriptions to QUOTES open this channel, so the packets for openings and pushes have to name
 * it.
 */
const CHANNEL = 'hq.quoteview';

/**
 * One record of 9 bytes of code and 8 of price, which makes the 17 that the query test expects.
 * Pushes carry the subscription's id; answers to queries are built with 0.
 */
const quote = (subId: number, price: bigint) =>
  tableFrame({
    subId,
    columns: [
      ['ZOLTCODE', 82, 9, 0],
      ['MATCH', 18, 8, 9],
    ],
    records: [[...text(9, '600000.SH'), ...i64(price)]],
  });
/** The packet fixture takes bodies as text, a character per byte. */
const raw = (...frames: number[][]) => String.fromCharCode(...frames.flat());

/**
 * A page hears system events once it is in this list, which openPage fills.
 */
let ports: PageConnection[];
let connection: WorkerConnection;

beforeEach(() => {
  vi.useFakeTimers();
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  // The list belongs to the class, so sockets of an earlier test would otherwise stay in the
  // counts.
  FakeWebSocket.sockets = [];
  vi.stubGlobal('WebSocket', FakeWebSocket);
  vi.stubGlobal('self', {
    location: new URL('https://orvex.test/app/assets/drumo/1/drumo-shared-worker.js'),
  });
  // Does what loading the real script would do: it defines the global Drumo2. The expected address
  // follows from the location stubbed above, with the wasm folder beside the worker's script.
  vi.stubGlobal('importScripts', (url: string) => {
    expect(url).toBe('https://orvex.test/app/assets/drumo/1/wasm/Drumo2.js');
    const binary = new WebAssembly.Module(readFileSync(new URL('../wasm/memory.wasm', import.meta.url)));
    const { memory } = new WebAssembly.Instance(binary).exports;
    const module = callable(new ModuleMemory(memory as WebAssembly.Memory), codecFunctions);
    vi.stubGlobal('Drumo2', async () => module);
  });
  ports = [];
  // The callback reads ports when an event comes, so pages opened later are told too.
  connection = new WorkerConnection('[Drumo SharedWorker]', (event) =>
    ports.forEach((port) => port.post(event)),
  );
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

function openPage() {
  const received: FromWorker[] = [];
  const clientId = `${ports.length}-drumo-sw`;
  const port = new PageConnection({
    clientId,
    connection,
    scope: 'Drumo.SharedWorker',
    // As a real port does: what is transferred is gone from the worker.
    postMessage: (message, transfer) => received.push(structuredClone(message, { transfer }) as FromWorker),
  });
  ports.push(port);
  let count = 0;
  return {
    port,
    // Takes the response with its own id out of the list and leaves everything else there for news
    // and results. Ids count up per page: after init0 and connect1, the first subscribe is
    // subscribe2.
    async ask(type: string, data?: object): Promise<WorkerResponse> {
      const requestId = `${type}${count++}`;
      await port.receive({ messageType: 'rpc-request', requestId, type, data } as ToWorker);
      const at = received.findIndex(
        (message) =>
          'requestId' in message && message.requestId === requestId && message.messageType === 'rpc-response',
      );
      return received.splice(at, 1)[0] as WorkerResponse;
    },
    // Empties the list. System events shrink to their type while other messages stay whole, so an
    // unexpected one shows up in a comparison.
    news: () =>
      received
        .splice(0)
        .map((message) => (message.messageType === 'system-event' ? message.eventType : message)),
    // Empties the list too, so system events that were waiting in it are gone for a later news().
    results: () =>
      received.splice(0).filter((message): message is WorkerEvent => message.messageType === 'event'),
  };
}

/**
 * Looks the socket up on each call, because a reconnect puts a new one in place of the old.
 */
const gateway = () => FakeWebSocket.latest();
const asked = () =>
  gateway()
    .requests()
    .map(({ text: request }) => request);
/**
 * An answer has to carry the psNo of its request, so read this before another request goes out.
 */
const latestPsNo = () => gateway().requests().slice(-1)[0].psNo;
/** The login in small steps: answers are awaited in between. */
const settle = () => vi.advanceTimersByTimeAsync(0);
/**
 * The check is answered with a table, like a query. The first settle lets the request go out, the
 * second lets the result reach the waiting connect.
 */
const answerHealthCheck = async () => {
  await settle();
  gateway().receive(packets.answer(latestPsNo(), raw(quote(0, 1n))));
  await settle();
};

async function connectedPage(sessionKey = 'key1') {
  const page = openPage();
  await page.ask('init', { sessionKey });
  // Not awaited here: the promise settles only after the login and the health check that are
  // played below, so waiting at once would hang the test.
  const connecting = page.ask('connect', { sessionKey, halvoAsPool: 'ws://gate' });
  await settle();
  gateway().logIn();
  await answerHealthCheck();
  expect(await connecting).toMatchObject({
    success: true,
    data: { connectedWsEndpoint: 'ws://gate/HQWS/WS' },
  });
  return page;
}

async function subscribed(page: ReturnType<typeof openPage>, data: object = {}) {
  const response = await page.ask('subscribe', { action: 'create', sql: QUOTES, ...data });
  return (response.data as { sub_id: number }).sub_id;
}

it('answers a query with one table whose buffer has changed hands', async () => {
  const page = await connectedPage();
  expect(await page.ask('query', { sql: QUOTES, sequenceId: 4, timeout: 1500 })).toMatchObject({
    success: true,
    data: { message: '查询请求已发送' },
  });
  // The escape \x01 ends after two hex digits, so this looks for a byte of 1 followed by the
  // character "3", which is what a timeout of 1500 is sent as.
  expect(asked().pop()).toContain('SYS.TIMEOUT\0\x013');
  gateway().receive(packets.answer(latestPsNo(), raw(quote(0, 1_012_000_000n))));
  const [{ data, sequenceId }] = page.results();
  expect({ ...data, sequenceId }).toMatchObject({ success: true, errCode: 0, errInfo: '', sequenceId: 4 });
  expect(data.serializedData?.resultSet).toMatchObject({ recordCount: 1, recordSize: 17 });
  expect(data.serializedData?.resultSet.dataBuffer.byteLength).toBe(17);
});

// All three failures reach the page in one form, an event without data: code 12 comes from the
// refusal, 12291 from the error frame, and 12317 stands for an answer without a single byte.
it.each([
  ['the gateway refuses it', (psNo: number) => packets.error(psNo, 12, 'no'), 12, 'no'],
  [
    'the table is an error',
    (psNo: number) => packets.answer(psNo, raw(errorFrame(0, 12291, 'sql'))),
    12291,
    'sql',
  ],
  ['the answer is empty', (psNo: number) => packets.answer(psNo, ''), 12317, '查询反序列化失败'],
])('tells the page of a query when %s', async (_name, answer, errCode, errInfo) => {
  const page = await connectedPage();
  await page.ask('query', { sql: QUOTES });
  gateway().receive(answer(latestPsNo()));
  expect(page.results()).toMatchObject([
    { data: { success: false, serializedData: null, errCode, errInfo } },
  ]);
});

it('opens a channel once for several subscriptions and hands each its tables', async () => {
  const [first, second] = [await connectedPage(), openPage()];
  const subId = await subscribed(first, { sequenceId: 1 });
  const otherId = await subscribed(second, { formatType: 'chart' });
  expect(asked().filter((request) => request.endsWith(CHANNEL))).toHaveLength(1);
  // The orders with the statements go out once the channel is open, one for each of the two
  // waiting subscriptions.
  gateway().receive(packets.channelOpened(CHANNEL));
  expect(
    asked()
      .slice(-2)
      .map((request) => request.includes('"sql"')),
  ).toEqual([true, true]);

  // Between the two tables lies an error frame for 77, an id that neither page holds. It must not
  // keep the table behind it from the second page.
  const push = () =>
    gateway().receive(packets.push(CHANNEL, raw(quote(subId, 1n), errorFrame(77, 5), quote(otherId, 2n))));
  push();
  // Pushes carry the id of the request that created the subscription, here the page's third.
  expect(first.results()).toMatchObject([{ requestId: 'subscribe2', data: { subId, sequenceId: 1 } }]);
  expect(second.results()).toMatchObject([
    { data: { subId: otherId, sequenceId: 0, serializedData: { flags: expect.anything() } } },
  ]);

  // Later pushes take over the sequenceId of the modify, 7 in place of 1.
  await first.ask('subscribe', { action: 'modify', subId, sql: QUOTES, sequenceId: 7 });
  // Dropping the page's requests sends the gateway one that names otherId; tables that still come
  // for that id reach nobody.
  second.port.requestManager.destroyAll();
  expect(asked().pop()).toContain(String(otherId));
  push();
  expect(first.results()).toMatchObject([{ sequenceId: 7, data: { sequenceId: 7 } }]);
  expect(second.results()).toEqual([]);
});

it('restores every subscription after an interruption with one request', async () => {
  const page = await connectedPage();
  const subId = await subscribed(page);
  gateway().receive(packets.channelOpened(CHANNEL));
  // 1006 is the WebSocket code for a connection that ended without a closing handshake, so the
  // worker takes it for an interruption and tries again.
  gateway().onclose?.({ code: 1006, reason: '' });
  // The order counts. The channel's closing is reported twice, before the loss and again after
  // reconnecting has begun.
  expect(page.news()).toEqual([
    'sequence-channel-closed',
    'connection-lost',
    'connection-reconnect-start',
    'sequence-channel-closed',
  ]);
  // Long enough for the next attempt to open a socket, which gateway() then returns.
  await vi.advanceTimersByTimeAsync(2000);
  gateway().logIn();
  gateway().receive(packets.channelOpened(CHANNEL));
  // A late second restoration would show in these twenty seconds. The new socket still has two
  // requests in all, the second with the statement.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(page.news()).toEqual(['connection-recovered', 'sequence-channel-recovered']);
  expect(asked()).toHaveLength(2);
  expect(asked()[1]).toContain(QUOTES.slice(0, 20));
  gateway().receive(packets.push(CHANNEL, raw(quote(subId, 3n))));
  expect(page.results()).toHaveLength(1);
});

it('asks for everything at once when too much has waited for the first opening', async () => {
  const page = await connectedPage();
  for (let count = 0; count < 102; count += 1) await subscribed(page);
  gateway().receive(packets.channelOpened(CHANNEL));
  expect(page.news()).toEqual(['sequence-channel-recovered']);
  const orders = asked().filter((request) => request.includes('QVSELECT ZOLTCODE'));
  // Splitting at QVSELECT gives one piece more than there are statements: 103 - 1 = 102, all in a
  // single request.
  expect(orders.map((request) => request.split('QVSELECT').length - 1)).toEqual([102]);
});

it('says after ten seconds that no attempt has brought the connection back', async () => {
  const page = await connectedPage();
  // Six rounds of two seconds make twelve, so the limit of ten passes within the loop, and the
  // rounds after it must not report it again.
  for (let attempt = 0; attempt < 6; attempt += 1) {
    gateway().onclose?.({ code: 1006, reason: '' });
    await vi.advanceTimersByTimeAsync(2000);
  }
  const timeouts = page.news().filter((event) => event === 'connection-reconnect-timeout');
  expect(timeouts).toHaveLength(1);
});

it("resumes a page's subscription when another page brings a new key", async () => {
  const [first, second] = [await connectedPage(), openPage()];
  await subscribed(first);
  gateway().receive(packets.channelOpened(CHANNEL));
  gateway().onclose?.({ code: 1006, reason: '' });
  await vi.advanceTimersByTimeAsync(2000);
  // A refused login ends the attempts as fatal, unlike a lost socket. The subscription is kept all
  // the same, which the rest of the test relies on.
  gateway().receive(packets.challenge, packets.refused(-1009, 'expired'));
  expect(first.news().pop()).toBe('connection-fatal');

  const reconnecting = second.ask('reconnect', { sessionKey: 'key2' });
  await settle();
  gateway().logIn();
  expect(await reconnecting).toMatchObject({ success: true, data: { message: 'WebSocket 重连成功' } });
  // The first packet on the new socket has to carry the second page's key.
  expect(String.fromCharCode(...gateway().sent[0])).toContain('key2');
  gateway().receive(packets.channelOpened(CHANNEL));
  // The first page has asked for nothing since, yet its statement is sent again once the channel
  // is open.
  expect(asked().pop()).toContain('QVSELECT');
});

it('lets pages that open together share one login', async () => {
  const [first, second, third] = [openPage(), openPage(), openPage()];
  await Promise.all([first.ask('init', {}), second.ask('init', {}), third.ask('init', {})]);
  const connecting = [first, second].map((page) => page.ask('connect', { sessionKey: 'key1' }));
  // Another key can't share the login of the first two. It gets a socket of its own, which makes
  // two sockets for three requests.
  const other = third.ask('connect', { sessionKey: 'key2' });
  await settle();
  gateway().logIn();
  await answerHealthCheck();
  expect(await Promise.all(connecting)).toMatchObject([{ success: true }, { success: true }]);
  // Only now is the login for key2 played, after the shared one has been answered in full.
  gateway().logIn();
  await answerHealthCheck();
  expect(await other).toMatchObject({ success: true });
  expect(FakeWebSocket.sockets).toHaveLength(2);
});

it('connects with a new key although the old one was refused meanwhile', async () => {
  const [first, second] = [openPage(), openPage()];
  await first.ask('init', {});
  const refused = first.ask('connect', { sessionKey: 'old' });
  // Asked while the login with the old key is still open, so it must outlive that refusal: the
  // first request fails with "expired" and this one goes on to a login of its own.
  const reconnecting = second.ask('reconnect', { sessionKey: 'new' });
  await settle();
  gateway().receive(packets.challenge, packets.refused(-1009, 'expired'));
  await settle();
  gateway().logIn();
  expect(await refused).toMatchObject({ success: false, error: 'expired' });
  expect(await reconnecting).toMatchObject({ success: true });
});

it('stays disconnected when a page disconnects during an interruption, and takes the channels up again', async () => {
  const page = await connectedPage();
  await subscribed(page);
  gateway().receive(packets.channelOpened(CHANNEL));
  gateway().onclose?.({ code: 1006, reason: '' });
  page.news();
  expect(await page.ask('disconnect')).toMatchObject({ success: true });
  // Time enough for several attempts if reconnecting were still going on. The count stays at one
  // socket, and the loss is the only news.
  await vi.advanceTimersByTimeAsync(30_000);
  expect([FakeWebSocket.sockets.length, page.news()]).toEqual([1, ['connection-lost']]);
  expect(await page.ask('query', { sql: QUOTES })).toMatchObject({
    success: false,
    error: expect.stringContaining('未连接'),
  });

  // Brings no key and no gateways, so those from the page's earlier requests have to serve.
  const connecting = page.ask('connect');
  await settle();
  gateway().logIn();
  gateway().receive(packets.channelOpened(CHANNEL));
  await settle();
  expect(asked().filter((request) => request.includes('QVSELECT ZOLTCODE'))).toHaveLength(1);
  expect(page.news()).toEqual(['connection-recovered', 'sequence-channel-recovered']);
  // Nobody answers the health check here. Connection and channel are back, but the request itself
  // ends with the timeout of 6 seconds, which lies within these 8.
  await vi.advanceTimersByTimeAsync(8000);
  expect(await connecting).toMatchObject({ error: expect.stringContaining('timed out after 6 seconds') });
});

it('checks a live connection instead of making another, and replaces one that is silent', async () => {
  const page = await connectedPage();
  const again = page.ask('connect', {});
  // No login is played: the existing socket only has to answer the check, and the count of sockets
  // stays at one.
  await answerHealthCheck();
  expect(await again).toMatchObject({ success: true });
  expect(await page.ask('reconnect', {})).toMatchObject({ data: { message: 'WebSocket 已连接到目标配置' } });
  expect(FakeWebSocket.sockets).toHaveLength(1);

  const silent = page.ask('connect', {});
  // This check gets no answer, so its limit runs out within the eight seconds and a second socket
  // is opened, which needs a login and a check again.
  await vi.advanceTimersByTimeAsync(8000);
  expect(FakeWebSocket.sockets).toHaveLength(2);
  gateway().logIn();
  await answerHealthCheck();
  expect(await silent).toMatchObject({ success: true });
});

// No init has been sent. A ping is answered even so, and getSVCName complains of its missing sql
// first. The log relay counts as unknown because openPage gives its PageConnection no logRelays.
it.each([
  ['ping', undefined, { success: true, data: { message: 'pong', clientId: '0-drumo-sw' } }],
  ['query', { sql: QUOTES }, { success: false, error: 'Drumo 未初始化' }],
  ['connect', undefined, { success: false, error: 'Drumo 未初始化' }],
  ['getSVCName', {}, { success: false, error: '缺少 sql 参数' }],
  ['page-log-relay', { enabled: true }, { success: false, error: '未知请求类型: page-log-relay' }],
  ['dance', undefined, { success: false, error: '未知请求类型: dance' }],
])('answers "%s" before the start', async (type, data, response) => {
  expect(await openPage().ask(type, data)).toMatchObject(response);
});

// A subId of 0 counts as given: pause gets past the check for a missing id and is refused with
// 12290. The code -1 appears as 0xFFFFFFFF, its 32 bits read without a sign.
it.each([
  ['query', {}, '缺少 sql 参数'],
  ['query', { sql: 'DROP' }, '查询失败，错误码: -1 (0xFFFFFFFF) - 未知错误(0xFFFFFFFF)'],
  ['subscribe', { action: 'create' }, '缺少 sql 参数'],
  ['subscribe', { action: 'modify', subId: 0 }, '缺少 sql 或 subId 参数'],
  ['subscribe', { action: 'pause' }, '缺少 subId 参数'],
  ['subscribe', { action: 'pause', subId: 0 }, '订阅操作失败，错误码: 12290 (0x3002) - 错误的订阅编号'],
  ['subscribe', { action: 'dance' }, '未知的订阅操作: dance'],
])('refuses a faulty "%s" of %o', async (type, data, error) => {
  const page = await connectedPage();
  expect(await page.ask(type, data)).toMatchObject({ success: false, error });
});

it('tells every page when there is no session key at all', async () => {
  const [first, second] = [openPage(), openPage()];
  await first.ask('init', {});
  expect(await first.ask('connect')).toMatchObject({
    error: 'Missing sessionKey',
    data: { fatalReason: 'missing_session' },
  });
  // The second page never sent a request. It hears of the failure because events of the connection
  // go to every page.
  expect(second.news()).toEqual(['connection-fatal']);
});

it('leaves what is no request without an answer', async () => {
  const page = openPage();
  // A string, null and an object that is no request: receive must neither throw nor post anything
  // for them.
  for (const message of ['text', null, { messageType: 'event' }]) await page.port.receive(message);
  expect(page.news()).toEqual([]);
});
