import { once } from 'node:events';
import type { AddressInfo } from 'node:net';
import { WebSocket, WebSocketServer } from 'ws';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { Gateway } from './gateway';
import { fixPrice, freezePrices, resetPrices } from './prices';

// Packets are written out by hand here: neither the gateway's own writer nor the application's takes part.
const hex = (text: string) => Buffer.from(text.replace(/\s/g, ''), 'hex');
const HEARTBEAT = 'B0 10 01 02 01 01 00000011 00000001 2A12 E0';

function crc(bytes: Buffer): number {
  return bytes.reduce((sum, byte) => {
    let next = sum ^ (byte << 8);
    for (let bit = 0; bit < 8; bit++) next = next & 0x8000 ? (next << 1) ^ 0x1021 : next << 1;
    return next & 0xffff;
  }, 0xffff);
}

/** Puts length, serial number and check sum into a head of six bytes and closes the packet. */
function packet(head: string, serial: number, ...rest: (string | Buffer)[]): Buffer {
  const body = Buffer.concat(rest.map((part) => (typeof part === 'string' ? hex(part) : part)));
  const numbers = Buffer.alloc(10);
  numbers.writeUInt32BE(17 + body.length, 0);
  numbers.writeUInt32BE(serial, 4);
  numbers.writeUInt16BE(crc(Buffer.concat([hex(head), numbers.subarray(0, 8)])), 8);
  return Buffer.concat([hex(head), numbers, body, hex('E0')]);
}

function text(value: string): Buffer {
  return Buffer.concat([hex(Buffer.byteLength(value).toString(16).padStart(4, '0')), Buffer.from(value)]);
}

/** One attribute, SYS.RESNAME, then the body. */
function request(serial: number, flags: string, command: string, service: string, body: Buffer): Buffer {
  const attributes = Buffer.concat([hex('0001'), text('SYS.RESNAME'), text(service)]);
  const length = attributes.length.toString(16).padStart(4, '0');
  return packet('B0 10 01 81 01 00', serial, flags, '00000000 00000000', command, length, attributes, body);
}

const QUERY = '6A000000';
const ORDER = '6E000000';
const json = (value: unknown) => Buffer.from(JSON.stringify(value));

let gateway: Gateway;
let server: WebSocketServer;
let socket: WebSocket;
let inbox: Buffer[];

beforeEach(async () => {
  resetPrices();
  freezePrices(true);
  gateway = new Gateway();
  server = new WebSocketServer({ port: 0, host: '127.0.0.1' });
  server.on('connection', (client) => gateway.connect(client));
  await once(server, 'listening');
  open();
});
afterEach(() => {
  gateway.reset();
  server.close();
});

function open(): void {
  const received: Buffer[] = [];
  inbox = received;
  socket = new WebSocket(`ws://127.0.0.1:${(server.address() as AddressInfo).port}`);
  socket.on('message', (bytes: Buffer) => received.push(bytes));
}

async function next(): Promise<Buffer> {
  await expect.poll(() => inbox.length, { timeout: 3000, interval: 5 }).toBeGreaterThan(0);
  return inbox.shift()!;
}

/** Returns the answer to the given session key. */
async function logIn(key: string): Promise<Buffer> {
  const greeting = await next();
  expect(greeting.subarray(16, 19)).toEqual(hex('11 0001'));
  socket.send(packet('B0 10 01 01 02 01', 1, '11 0002', greeting.subarray(19, 23), text(key), '0001'));
  return next();
}

/** The price in the first row of a frame whose only column it is. */
const priceIn = (frame: Buffer) => Number(frame.readBigInt64LE(16 + 28 + 71 + 16)) / 1e8;

it('accepts its own key only', async () => {
  const key = gateway.keyOf('1');
  expect((await logIn('stolen')).subarray(16, 21)).toEqual(hex('11 0004 FC0F'));
  socket.close();
  open();
  expect((await logIn(key)).subarray(16, 19)).toEqual(hex('11 0003'));
  expect(gateway.state()).toMatchObject({ logins: 1 });

  socket.send(hex(HEARTBEAT));
  const beat = await next();
  expect([beat.length, beat[3]]).toEqual([17, 2]);
  gateway.refuseKeys();
  expect(gateway.acceptsKey(key)).toBe(false);
});

it('answers a query, and says why it can not answer one', async () => {
  await logIn(gateway.keyOf('1'));
  fixPrice('600000.SH', 12.34);
  socket.send(
    request(7, QUERY, '0000', 'hq.quoteview', json({ sql: "qvselect match zcodes('600000.SH','X.Y')" })),
  );
  const answer = await next();
  expect(answer.subarray(3, 5)).toEqual(hex('81 02'));
  expect(answer.readUInt32BE(10)).toBe(7);
  expect(answer.subarray(16, 20)).toEqual(hex('02000000'));
  expect(priceIn(answer.subarray(32))).toBe(12.34);

  socket.send(request(8, QUERY, '0000', 'hq.quoteview', json({ sql: 'QVSELECT nonsense ZCODES()' })));
  const refusal = (await next()).subarray(32);
  expect(refusal.readUInt32LE(12)).toBe(65_536);
});

it('pushes on an open channel, and only what has changed', async () => {
  await logIn(gateway.keyOf('1'));
  const order = [{ id: 5, sql: "QVSELECT MATCH ZCODES('600000.SH') LATENCY(50 MS)" }];
  socket.send(request(2, ORDER, '0000', 'hq.quoteview', json(order)));
  expect((await next()).subarray(3, 5)).toEqual(hex('81 05'));

  for (const serial of [3, 4])
    socket.send(request(serial, '68000000', '0001', 'ws.server', text('hq.quoteview')));
  const notice = await next();
  expect(notice.subarray(28, 30)).toEqual(hex('0065'));
  expect(notice.subarray(-16, -1)).toEqual(Buffer.concat([hex('00'), text('hq.quoteview')]));

  fixPrice('600000.SH', 10);
  socket.send(request(5, ORDER, '0000', 'hq.quoteview', json(order)));
  expect(priceIn((await next()).subarray(32))).toBe(10);
  await new Promise((resolve) => setTimeout(resolve, 150));
  expect(inbox).toEqual([]);

  fixPrice('600000.SH', 10.5);
  const push = (await next()).subarray(16);
  expect(push.subarray(0, 15)).toEqual(Buffer.concat([text('hq.quoteview'), hex('01')]));
  expect(push.readInt32BE(15)).toBe(push.length - 20);
  const frame = push.subarray(19);
  expect([frame.readUInt32LE(8), priceIn(frame)]).toEqual([5, 10.5]);
});

it('hangs up on a packet that is not sound', async () => {
  await next();
  const broken = hex(HEARTBEAT);
  broken[13] = 2;
  socket.send(broken);
  const [code, reason] = (await once(socket, 'close')) as [number, Buffer];
  expect([code, reason.toString()]).toEqual([1002, 'wrong check sum']);
});
