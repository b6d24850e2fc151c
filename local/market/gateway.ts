import type { WebSocket } from 'ws';
import { GatewayConnection, type GatewayHouse } from './gatewayConnection';
import { prepareQuery, type PreparedQuery } from './query';
import { QueryError } from './queryError';

/** The market-data gateway: its connections, the keys it accepts and the faults it has been told to show. */
export class Gateway implements GatewayHouse {
  /** Connections to close before they have logged in. */
  closeBeforeLogin = 0;
  mute = false;
  spoilNext = false;
  /** Statements with this column are refused, as for users without a right to it. */
  refuseColumn = '';
  private readonly connections = new Map<WebSocket, GatewayConnection>();
  private readonly keys = new Map<string, string>();
  private issued = 0;
  private logins = 0;
  private orders: { channel: string; ids: number[] }[] = [];
  private queries: string[] = [];

  /** The key of a signed-in user, the same until the gateway refuses it. */
  keyOf(userId: string): string {
    const key = this.keys.get(userId) ?? `market-${userId}-${(this.issued += 1)}`;
    this.keys.set(userId, key);
    return key;
  }

  refuseKeys(): void {
    this.keys.clear();
  }

  connect(socket: WebSocket): void {
    if (this.closeBeforeLogin > 0) {
      this.closeBeforeLogin -= 1;
      socket.close(1000);
      return;
    }
    this.connections.set(socket, new GatewayConnection(socket, this));
    socket.on('close', () => this.connections.delete(socket));
  }

  dropSockets(): void {
    this.connections.forEach((_, socket) => socket.terminate());
  }

  reset(): void {
    this.dropSockets();
    this.refuseKeys();
    Object.assign(this, { closeBeforeLogin: 0, mute: false, spoilNext: false, refuseColumn: '' });
    Object.assign(this, { logins: 0, orders: [], queries: [] });
  }

  /** For tests and for people who look on: what came in since the reset, and what is open now. */
  state() {
    const open = Array.from(this.connections.values());
    return {
      sockets: open.length,
      channels: open.flatMap(({ channels }) => Array.from(channels)),
      subscriptions: open.reduce((sum, { subscriptions }) => sum + subscriptions.size, 0),
      logins: this.logins,
      orders: this.orders,
      /** Those that are followed now, and those that were asked once. */
      statements: open.flatMap(({ subscriptions }) =>
        Array.from(subscriptions.values(), ({ statement }) => statement),
      ),
      queries: this.queries,
    };
  }

  acceptsKey = (key: string) => Array.from(this.keys.values()).includes(key);
  prepare = (statement: string): PreparedQuery => {
    if (this.refuseColumn && new RegExp(`\\b${this.refuseColumn}\\b`, 'i').test(statement))
      throw new QueryError(`no right to ${this.refuseColumn}`);
    return prepareQuery(statement);
  };
  isMute = () => this.mute;
  spoilsNext = () => {
    const spoils = this.spoilNext;
    this.spoilNext = false;
    return spoils;
  };
  noteLogin = () => void (this.logins += 1);
  noteQuery = (statement: string) => void this.queries.push(statement);
  noteOrders = (channel: string, ids: number[]) => void this.orders.push({ channel, ids });
}
