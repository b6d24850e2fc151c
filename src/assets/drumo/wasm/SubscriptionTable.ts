import { hasInterval, serviceOf } from './statementRoute';

/** Kinds of operation, as the operation table names them. */
const CREATE = 1;
const MODIFY = 2;
const DELETE = 3;
const PAUSE = 4;
const RESUME = 5;

const UNKNOWN_SUBSCRIPTION = 12290;
const UNREADABLE_STATEMENT = 12291;
const NO_INTERVAL = 12293;
const OTHER_SERVICE = 12295;
const INVALID_OPERATION = 12312;

export interface Operation {
  kind: number;
  /** Whether the subscription comes back by itself after its channel was lost. */
  returns: boolean;
  id: number;
  statement: string;
}

/** What the gateway reads on a channel: a statement arms or replaces the subscription, none ends it. */
export interface ChannelOrder {
  id: number;
  sql?: string;
}

interface Subscription {
  service: string;
  statement: string;
  returns: boolean;
  paused: boolean;
}

/** Every subscription of the worker, by its id. Orders are gathered per service, so that one message carries them. */
export class SubscriptionTable {
  private readonly entries = new Map<number, Subscription>();
  private lastId = 0;

  run(operation: Operation, orders: Map<string, ChannelOrder[]>): { id: number; error: number } {
    const { kind, statement } = operation;
    const id = kind === CREATE ? this.lastId + 1 : operation.id;
    const entry = this.entries.get(id);
    const error = this.refusal(operation, entry);
    if (error !== 0) return { id: operation.id, error };

    if (kind === CREATE) {
      this.lastId = id;
      const service = serviceOf(statement);
      this.entries.set(id, { service, statement, returns: operation.returns, paused: false });
      order(orders, service, { id, sql: statement });
    } else if (entry) {
      if (kind === MODIFY) entry.statement = statement;
      if (kind === DELETE) this.entries.delete(id);
      if (kind === PAUSE) entry.paused = true;
      if (kind === RESUME) entry.paused = false;
      const ended = kind === DELETE || entry.paused;
      order(orders, entry.service, ended ? { id } : { id, sql: entry.statement });
    }
    return { id, error: 0 };
  }

  /** What brings a service's subscriptions back after its channel opened anew. */
  snapshot(service: string): ChannelOrder[] {
    return Array.from(this.entries)
      .filter(([, entry]) => entry.service === service && entry.returns && !entry.paused)
      .map(([id, entry]) => ({ id, sql: entry.statement }));
  }

  private refusal({ kind, statement }: Operation, entry: Subscription | undefined): number {
    if (kind < CREATE || kind > RESUME) return INVALID_OPERATION;
    if (kind !== CREATE && !entry) return UNKNOWN_SUBSCRIPTION;
    if (kind !== CREATE && kind !== MODIFY) return 0;
    const service = serviceOf(statement);
    if (!service) return UNREADABLE_STATEMENT;
    if (!hasInterval(statement)) return NO_INTERVAL;
    return entry && entry.service !== service ? OTHER_SERVICE : 0;
  }
}

function order(orders: Map<string, ChannelOrder[]>, service: string, item: ChannelOrder): void {
  const waiting = orders.get(service);
  if (waiting) waiting.push(item);
  else orders.set(service, [item]);
}
