/*
 * Drives a client from `createWSClient` through whole connection lives, with the global WebSocket
 * and the clock replaced by fakes. The fake socket plays the gateway: a test logs it in, feeds it
 * packets or closes it, then checks what the client sent, which events it told and which addresses
 * it tried. Nothing waits for real time, so a step such as the 2000 ms between two attempts has to
 * be advanced by hand. The list of sockets is static and shared by the tests, so it is emptied
 * before each one.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import type { ConnectionEvent, RpcResult } from './GatewayClient';
import { createWSClient } from './createWSClient';
import { FakeWebSocket, packets } from './fakeGateway.fixture';

beforeEach(() => {
  vi.useFakeTimers();
  // GatewaySocket takes WebSocket from the global scope when it opens, so the fake has to be in
  // place before a client is constructed.
  vi.stubGlobal('WebSocket', FakeWebSocket);
  for (const method of ['log', 'warn', 'error'] as const) vi.spyOn(console, method).mockReturnValue();
  FakeWebSocket.sockets = [];
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

/**
 * Looked up at each call, because a reconnect makes a new socket and the test must go on with that
 * one.
 */
const gateway = () => FakeWebSocket.latest();
const urls = () => FakeWebSocket.sockets.map((socket) => socket.url);

function connect(backupEndpoints?: string[]) {
  const getSessionKey = () => ({ SessionKey: 'key', KeyType: 1 });
  const client = createWSClient('page', { endpoint: 'wss://main', backupEndpoints, getSessionKey });
  const events: ConnectionEvent[] = [];
  // Early enough for the first events: the constructor starts the attempt, but the socket tells
  // nothing before that constructor has returned.
  client.addTCPEventListener((event) => events.push(event));
  const ask = (service: string, seconds?: number) => {
    // Handed out while still empty and filled later, so a test can also see that a callback ran
    // twice or not at all.
    const results: RpcResult[] = [];
    client.sendAsyncMessage(
      service,
      { body: new Uint8Array([81]) },
      (result) => results.push(result),
      seconds,
    );
    return results;
  };
  // Takes the events out as it reads them, so a call tells just what came since the last one. A
  // fatal event shows as its reason, for instance `connect_exhausted`.
  const types = () =>
    events.splice(0).map((event) => (event.type === 'fatal' ? event.fatal.reason : event.type));
  return { client, ask, types };
}

describe('requests', () => {
  it('wait for the login and get the answer with their serial number', async () => {
    const { client, ask, types } = connect();
    const results = ask('Quote', 30);
    gateway().logIn();
    await client.waitForConnection();
    expect(types()).toEqual(['open']);

    const [request] = gateway().requests();
    // The 30 seconds asked for are 31 on the wire, and the service name has lost its capital. The
    // byte before `quote` is its length, 5, and the Q at the end is the body, byte 81.
    expect(request.text).toContain('SYS.RESNAME\0\x05quote\0\x0bSYS.TIMEOUT\0\x0231Q');
    // The first answer carries a number nobody asked with and must be dropped; the second one
    // reaches the callback.
    gateway().receive(packets.answer(request.psNo + 1, 'other'), packets.answer(request.psNo, 'table'));
    expect(results).toMatchObject([{ ok: true, bodyLength: 5, body: new TextEncoder().encode('table') }]);
  });

  it.each<[string, (psNo: number) => void, object]>([
    [
      'the gateway refuses',
      (psNo) => gateway().receive(packets.error(psNo, 12, 'no')),
      { errorCode: 12, errorMessage: 'no' },
    ],
    ['nothing comes back in time', () => vi.advanceTimersByTime(6000), { errorCode: -21 }],
    ['the connection is lost', () => gateway().onclose?.({ code: 1006, reason: '' }), { errorCode: -22 }],
  ])('fail once when %s', (_name, happen, error) => {
    const { ask } = connect();
    gateway().logIn();
    // Without seconds the default of 5 holds, and one more is added for the way: hence the 6000 ms
    // of the second case.
    const results = ask('quote');
    const [{ psNo }] = gateway().requests();
    happen(psNo);
    // By now the request has left the pending map, and in the last case the socket is over too, so
    // this answer must not call back again.
    gateway().receive(packets.answer(psNo, 'late'));
    expect(results).toEqual([expect.objectContaining({ ok: false, ...error })]);
  });
});

describe('before the first login', () => {
  it.each<[string, () => void]>([
    ['closes the socket as if all were well', () => gateway().onclose?.({ code: 1000, reason: '' })],
    ['never speaks', () => vi.advanceTimersByTime(10_000)],
    [
      'falls silent after its challenge',
      () => {
        // The challenge restarts the 10 seconds of silence, so a gateway that stops halfway
        // through the login is dropped as well.
        gateway().receive(packets.challenge);
        vi.advanceTimersByTime(10_000);
      },
    ],
  ])('gives every endpoint its turns when the gateway %s', async (_name, fail) => {
    const { client, types } = connect(['wss://b1', 'wss://b2']);
    const connection = client.waitForConnection();
    // The constructor makes the first attempt and four reconnects follow, so the fifth failure
    // finds the limit of 4 used up.
    for (let attempt = 0; attempt < 5; attempt++) {
      fail();
      vi.advanceTimersByTime(2000);
    }
    expect(urls()).toEqual(['wss://main', 'wss://main', 'wss://main', 'wss://b1', 'wss://b2']);
    expect(types().slice(-2)).toEqual(['close', 'connect_exhausted']);
    await expect(connection).rejects.toThrow('WebSocket reconnect exhausted after 4 attempts');
  });

  it('stops at a refused key, and takes up the waiting work with the next one', async () => {
    const { client, ask, types } = connect();
    client.openSequenceChannel('Quote');
    const connection = client.waitForConnection();
    gateway().receive(packets.challenge, packets.refused(-1009, 'bad key'));
    expect(types()).toEqual(['auth_failed', 'authfail', 'close']);
    expect(gateway().closedWith).toEqual([4001, 'Authentication failed']);
    await expect(connection).rejects.toThrow('bad key');

    const results = ask('quote');
    // A stopped client opens no socket, and the request's timeout hasn't begun either, since that
    // runs from the sending.
    vi.advanceTimersByTime(60_000);
    expect(urls()).toHaveLength(1);
    client.reconnectWithEndpoints('wss://main');
    gateway().logIn();
    // The queued request goes out first, then the one for the channel that was opened before the
    // key was refused.
    expect(
      gateway()
        .requests()
        .map((request) => request.text),
    ).toEqual([expect.stringContaining('quote'), expect.stringContaining('ws.server\0\x05quote')]);
    expect(results).toEqual([]);
  });
});

describe('after a login', () => {
  it('comes back without limit, and asks for each channel once', () => {
    const { client, types } = connect();
    const calls: string[] = [];
    client.registerSequenceChannelEvent('Quote', {
      onSequenceChannelOpen: (name) => calls.push(`open ${name}`),
      onSequenceChannelClose: (name) => calls.push(`close ${name}`),
      onPushMessage: (name, data) => calls.push(`push ${name} ${new TextDecoder().decode(data)}`),
    });
    client.openSequenceChannel('Quote');
    gateway().logIn();
    gateway().receive(
      packets.channelOpened('quote'),
      packets.push('quote', 'table'),
      packets.push('other', 'x'),
    );
    // Cut on its way: half a table could decode into wrong numbers.
    gateway().receive(packets.push('quote', 'tab', 5));
    expect(calls.splice(0)).toEqual(['open quote', 'push quote table']);

    // Before a first login, three turns of a single endpoint would allow two reconnects; nine in a
    // row show that the limit is gone.
    for (let attempt = 0; attempt < 9; attempt++) {
      gateway().onclose?.({ code: 1006, reason: '' });
      client.openSequenceChannel('Quote');
      vi.advanceTimersByTime(2000);
    }
    gateway().logIn();
    // Nine connections were lost, but the channel was open just at the first of them.
    expect(calls).toEqual(['close quote']);
    expect(urls()).toHaveLength(10);
    expect(types()).toEqual(['open', ...Array<string>(9).fill('close'), 'open']);
    gateway().receive(packets.channelOpened('quote'));
    client.openSequenceChannel('Quote');
    expect(gateway().requests()).toHaveLength(1);
  });

  it('leaves a gateway that sends no packets', () => {
    const { types } = connect();
    gateway().logIn();
    // The parser rejects these three bytes, the client closes the socket itself, and from there on
    // it is an ordinary lost connection.
    gateway().receive([1, 2, 3]);
    expect(gateway().closedWith).toEqual([3500, '协议解析失败']);
    expect(types()).toEqual(['open', 'close']);
    vi.advanceTimersByTime(2000);
    expect(urls()).toHaveLength(2);
  });

  it('moves to another endpoint at once', () => {
    const { client, types } = connect();
    gateway().logIn();
    // No time is advanced: the new socket must exist as soon as the call returns.
    client.reconnectWithEndpoints('wss://other');
    expect(FakeWebSocket.sockets[0].closedWith).toEqual([3001, 'Manual reconnect']);
    expect(client.getEndPointStr()).toBe('wss://other');
    gateway().logIn();
    expect(types()).toEqual(['open', 'close', 'open']);
  });

  it('gives up after a restart only where nobody has ever let it in', () => {
    const { client, types } = connect();
    gateway().logIn();
    const failTenTimes = () => {
      for (let attempt = 0; attempt < 10; attempt++) {
        gateway().onclose?.({ code: 1006, reason: '' });
        vi.advanceTimersByTime(2000);
      }
    };
    // With the same address the earlier login still counts, so ten failures don't end the
    // attempts.
    client.reconnectWithEndpoints('wss://main');
    failTenTimes();
    expect(types()).not.toContain('connect_exhausted');
    // A new address has no login to its credit. With three turns the third failure exhausts it;
    // the other seven hit a socket that is already over and change nothing.
    client.reconnectWithEndpoints('wss://other');
    failTenTimes();
    expect(types()).toContain('connect_exhausted');
  });

  it('stays away after a disconnect, also between two connections', () => {
    const { client, ask, types } = connect();
    gateway().logIn();
    gateway().onclose?.({ code: 1006, reason: '' });
    const results = ask('quote');
    client.disconnect();
    vi.advanceTimersByTime(60_000);
    expect(urls()).toHaveLength(1);
    expect(types()).toEqual(['open', 'close', 'manual_disconnect']);
    expect(results).toMatchObject([{ ok: false, errorCode: -22 }]);
  });
});

it('survives a thousand damaged packets', () => {
  const { client, ask } = connect();
  client.registerSequenceChannelEvent('quote', {
    onSequenceChannelOpen() {},
    onSequenceChannelClose() {},
    onPushMessage() {},
  });
  const sound = [
    packets.challenge,
    packets.answer(2, 'table'),
    packets.error(2, 12, 'no'),
    packets.channelOpened('quote'),
    packets.push('quote', 'table'),
  ];
  gateway().logIn();
  let seed = 1;
  // The fixed seed makes a failing run repeatable. The first step gives 48271, whose remainder by
  // 5 is 1, so round 0 damages the second packet. The products stay below 2^53 and are therefore
  // exact.
  const random = (below: number) => (seed = (seed * 48_271) % 0x7fffffff) % below;
  for (let round = 0; round < 1000; round++) {
    // A copy, or the damage would add up in the shared fixture packets.
    const packet = [...sound[random(sound.length)]];
    const at = random(packet.length);
    if (round % 3 === 0) packet.splice(at, 1 + random(8));
    else if (round % 3 === 1) packet.splice(at, 0, random(256), random(256));
    // Behind the header, which its checksum guards.
    else packet[16 + random(packet.length - 16)] = random(256);
    gateway().receive(packet);
    // Some damage leaves the socket open. Otherwise the client needs its 2000 ms and a fresh login
    // before the next round.
    if (!gateway().closedWith) continue;
    vi.advanceTimersByTime(2000);
    gateway().logIn();
  }
  const results = ask('quote');
  // Read from the packet that was sent, because the serial numbers run on across clients and can't
  // be known here.
  const psNo = gateway().requests().pop()!.psNo;
  gateway().receive(packets.answer(psNo, 'table'));
  expect(results).toMatchObject([{ ok: true }]);
});

describe('watching the connection', () => {
  it('sends heartbeats, and reconnects once nothing comes back', () => {
    connect();
    gateway().logIn();
    vi.advanceTimersByTime(30_000);
    expect(gateway().sent.filter((packet) => packet[3] === 2)).toHaveLength(1);
    gateway().receive(packets.heartbeatAnswer);
    // The tick at exactly 70 seconds of silence is still within the limit; the one at 80 seconds
    // is over it.
    vi.advanceTimersByTime(70_000);
    expect(gateway().closedWith).toBeUndefined();
    vi.advanceTimersByTime(10_000);
    expect(gateway().closedWith).toEqual([3010, 'Hibernation reconnect']);
  });

  it.each([
    ['reconnects after a sleep in which the monotonic clock stood still', 300_000, true],
    ['takes a small jump of the clock for what it is', 30_000, false],
  ])('%s', (_name, jump, isDropped) => {
    connect();
    gateway().logIn();
    // Moves the wall clock alone. At the next tick it has gained the whole jump on the monotonic
    // one: 300 seconds exceed the 30 allowed, exactly 30 don't.
    vi.setSystemTime(Date.now() + jump);
    vi.advanceTimersByTime(10_000);
    expect(gateway().closedWith !== undefined).toBe(isDropped);
  });
});
