import { randomInt } from 'node:crypto';
import type { WebSocket } from 'ws';
import { errorFrame, tableFrame } from './frames';
import {
  Fields,
  Flag,
  Kind,
  Message,
  readPacket,
  string,
  uint16,
  uint32,
  writePacket,
  type Packet,
} from './gatewayPackets';
import type { PreparedQuery } from './query';
import { QueryError } from './queryError';

/** What a connection needs of the gateway around it. */
export interface GatewayHouse {
  acceptsKey(key: string): boolean;
  prepare(statement: string): PreparedQuery;
  /** Nothing leaves the gateway meanwhile; what arrives is still worked off. */
  isMute(): boolean;
  /** True once for a packet that has to go out with a wrong check sum. */
  spoilsNext(): boolean;
  noteLogin(): void;
  noteOrders(channel: string, ids: number[]): void;
  noteQuery(statement: string): void;
}

/** One subscription arms, replaces or, without a statement, ends itself. */
interface Order {
  id: number;
  sql?: string;
}

interface Subscription {
  channel: string;
  statement: string;
  query: PreparedQuery;
  timer: NodeJS.Timeout;
  /** The frame sent last: an unchanged table isn't pushed again. */
  sent: Buffer;
}

const HANDSHAKE_VERSION = 17;
const KEY_REFUSED = -1009;
const CHANNEL_CLOSED = -1101;
const REQUEST_UNREADABLE = -1102;
/** Codes from here on are faults in a statement, numbered from 1. */
const STATEMENT_FAULTS = 65_535;
const SHORTEST_INTERVAL = 50;

/** One socket of the gateway, from its handshake to its last push. */
export class GatewayConnection {
  loggedIn = false;
  readonly channels = new Set<string>();
  readonly subscriptions = new Map<number, Subscription>();
  private readonly challenge = randomInt(2 ** 32);
  private serial = 1;

  constructor(
    private readonly socket: WebSocket,
    private readonly house: GatewayHouse,
  ) {
    socket.on('message', (bytes: Buffer) => this.receive(bytes));
    socket.on('close', () => this.subscriptions.forEach(({ timer }) => clearInterval(timer)));
    this.handshake(1, uint32(this.challenge));
  }

  private receive(bytes: Buffer): void {
    try {
      const packet = readPacket(bytes);
      if (packet.message === Message.heartbeat) this.send({ ...packet, kind: Kind.answer });
      else if (packet.message === Message.handshake) this.logIn(new Fields(packet.body));
      else if (this.loggedIn) this.serve(packet);
    } catch (error) {
      // A sound client never gets here; the close reason tells its author what was wrong.
      this.socket.close(1002, error instanceof Error ? error.message.slice(0, 100) : 'unreadable packet');
    }
  }

  private logIn(body: Fields): void {
    const [version, command, answer] = [body.uint8(), body.uint16(), body.uint32()];
    if (version !== HANDSHAKE_VERSION || command !== 2 || answer !== this.challenge)
      throw new Error('wrong handshake');
    if (!this.house.acceptsKey(body.string())) {
      this.handshake(4, uint16(KEY_REFUSED), string('会话已失效'));
      return;
    }
    this.loggedIn = true;
    this.house.noteLogin();
    this.handshake(3, uint32(randomInt(2 ** 32)));
  }

  private handshake(command: number, ...fields: Buffer[]): void {
    const body = Buffer.concat([Buffer.of(HANDSHAKE_VERSION), uint16(command), ...fields]);
    this.send({ message: Message.handshake, kind: Kind.request, serial: this.serial++, body });
  }

  private serve(packet: Packet): void {
    const service = packet.attributes?.['SYS.RESNAME'] ?? '';
    const flags = packet.flags ?? 0;
    if (service === 'ws.server') this.switchChannel(packet.command ?? 0, new Fields(packet.body).string());
    else if (flags & Flag.sequence) this.takeOrders(packet, service);
    else if (flags & Flag.wantsAnswer) this.answerQuery(packet);
  }

  /** Opening or closing isn't answered but announced, and only when it changes something. */
  private switchChannel(command: number, name: string): void {
    const opens = command === 1;
    if (opens === this.channels.has(name)) return;
    if (opens) this.channels.add(name);
    else {
      this.channels.delete(name);
      this.subscriptions.forEach((subscription, id) => subscription.channel === name && this.end(id));
    }
    this.send({
      message: Message.rpc,
      kind: Kind.request,
      serial: this.serial++,
      command: opens ? 101 : 102,
      attributes: { 'SYS.RESNAME': 'sys.notify' },
      body: Buffer.concat([Buffer.of(0), string(name)]),
    });
  }

  private answerQuery(packet: Packet): void {
    const request = parse(packet.body) as { sql?: unknown } | undefined;
    const statement = request?.sql;
    if (typeof statement !== 'string') return this.refuse(packet, REQUEST_UNREADABLE, 'unreadable request');
    this.house.noteQuery(statement);
    this.answer(
      packet,
      frameOrFault(0, () => tableFrame(0, this.house.prepare(statement).read())),
    );
  }

  /** The answer carries the first table of each subscription; later ones are pushed when something has changed. */
  private takeOrders(packet: Packet, channel: string): void {
    const orders = parse(packet.body) as Order[] | undefined;
    if (!Array.isArray(orders)) return this.refuse(packet, REQUEST_UNREADABLE, 'unreadable request');
    if (!this.channels.has(channel))
      return this.refuse(packet, CHANNEL_CLOSED, `channel ${channel} is closed`);
    this.house.noteOrders(
      channel,
      orders.map(({ id }) => id),
    );
    this.answer(packet, Buffer.concat(orders.map((order) => this.follow(channel, order))));
  }

  private follow(channel: string, { id, sql }: Order): Buffer {
    this.end(id);
    if (sql === undefined) return Buffer.alloc(0);
    return frameOrFault(id, () => {
      const query = this.house.prepare(sql);
      const sent = tableFrame(id, query.read());
      const timer = setInterval(() => this.push(id), Math.max(SHORTEST_INTERVAL, query.interval));
      this.subscriptions.set(id, { channel, statement: sql, query, timer, sent });
      return sent;
    });
  }

  private end(id: number): void {
    clearInterval(this.subscriptions.get(id)?.timer);
    this.subscriptions.delete(id);
  }

  private push(id: number): void {
    const subscription = this.subscriptions.get(id);
    if (!subscription || this.house.isMute()) return;
    const frame = tableFrame(id, subscription.query.read());
    if (frame.equals(subscription.sent)) return;
    subscription.sent = frame;
    const body = Buffer.concat([string(subscription.channel), Buffer.of(1), uint32(frame.length), frame]);
    this.send({ message: Message.flow, kind: Kind.flow, serial: this.serial++, body });
  }

  private answer({ message, serial, flags }: Packet, body: Buffer): void {
    this.send({ message, kind: Kind.answer, serial, flags: (flags ?? 0) & Flag.wantsAnswer, body });
  }

  private refuse({ message, serial, flags }: Packet, code: number, text: string): void {
    const body = Buffer.concat([uint16(code), string(text)]);
    this.send({ message, kind: Kind.error, serial, flags: (flags ?? 0) & Flag.wantsAnswer, body });
  }

  private send(packet: Packet): void {
    if (this.house.isMute()) return;
    const bytes = writePacket(packet);
    if (this.house.spoilsNext()) bytes[15] ^= 0xff;
    this.socket.send(bytes);
  }
}

function frameOrFault(id: number, frame: () => Buffer): Buffer {
  try {
    return frame();
  } catch (error) {
    if (error instanceof QueryError) return errorFrame(id, STATEMENT_FAULTS + error.number, error.message);
    throw error;
  }
}

function parse(body: Buffer): unknown {
  try {
    return JSON.parse(body.toString());
  } catch {
    return undefined;
  }
}
