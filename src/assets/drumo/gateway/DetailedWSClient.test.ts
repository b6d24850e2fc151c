import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { DetailedWSClient } from './DetailedWSClient';
import { FakeWebSocket, packets } from './fakeGateway.fixture';

let lines: string[] = [];
let now = Date.now();

beforeEach(() => {
  // The log drops what it has said within a second.
  now += 60_000;
  vi.useFakeTimers({ now });
  vi.stubGlobal('WebSocket', FakeWebSocket);
  lines = [];
  for (const method of ['log', 'warn', 'error'] as const)
    vi.spyOn(console, method).mockImplementation((...parts) => void lines.push(parts.join(' ')));
  FakeWebSocket.sockets = [];
});

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

const gateway = () => FakeWebSocket.latest();
const requests = () =>
  gateway()
    .requests()
    .map(({ text }) => text);
const connect = () =>
  new DetailedWSClient({ endpoint: 'wss://main', getSessionKey: () => ({ SessionKey: 'key', KeyType: 1 }) });

it('steers single channels, and hears of those without a listener', () => {
  const client = connect();
  const calls: string[] = [];
  const listener = (name: string) => ({
    onSequenceChannelOpen: () => calls.push(`${name} open`),
    onSequenceChannelClose: () => calls.push(`${name} close`),
    onPushMessage: () => calls.push(`${name} push`),
  });
  client.registerSequenceChannelEvent('Quote', listener('own'));
  client.registerDefaultChannelEvent(listener('default'));
  gateway().logIn();
  client.sendAsyncSequenceMessageAutoChannel('Quote', { body: new Uint8Array([81]) }, () => {}, 5);
  expect(requests().pop()).toContain('SYS.AUTOOPEN\0\x011');
  gateway().receive(packets.channelOpened('quote'), packets.channelOpened('other'));
  client.removeSequenceChannelEvent('Quote');
  gateway().receive(packets.push('quote', 'x'));
  client.closeSequenceChannel('Other');
  expect(requests().pop()).toContain('\0\x05other');
  client.simulateDisconnect();
  expect(calls).toEqual(['own open', 'default open', 'default push', 'default close', 'default close']);
  vi.advanceTimersByTime(2000);
  expect(FakeWebSocket.sockets).toHaveLength(2);
});

it.each<[string, (client: DetailedWSClient) => void, string[]]>([
  [
    'a refused key',
    () => gateway().receive(packets.challenge, packets.refused(-1009, 'bad key')),
    ['websocket auth failed', 'websocket fatal', 'websocket reconnect skipped'],
  ],
  [
    'a gateway that nobody reaches',
    () => {
      for (let attempt = 0; attempt < 3; attempt++) {
        gateway().onclose?.({ code: 1006, reason: '' });
        vi.advanceTimersByTime(2000);
      }
    },
    ['websocket reconnect exhausted'],
  ],
  [
    'a page that leaves while the line breaks',
    (client) => {
      client.addTCPEventListener(({ type }) => type === 'close' && client.disconnect());
      gateway().onclose?.({ code: 1006, reason: '' });
    },
    ['websocket reconnect skipped due to manual disconnect'],
  ],
  [
    'another endpoint',
    (client) => {
      gateway().logIn();
      client.reconnectWithEndpoints('wss://other');
    },
    [
      'websocket reconnect in-place old socket cleanup start',
      'websocket disconnect cleanup start',
      'websocket disconnect cleanup completed',
      'websocket reconnect in-place connect requested',
    ],
  ],
])('tells in the log of %s', (_name, happen, expected) => {
  happen(connect());
  const told = expected.map((line) => lines.findIndex((text) => text.includes(line)));
  expect(told.every((place) => place >= 0)).toBe(true);
  expect(told).toEqual([...told].sort((a, b) => a - b));
});
