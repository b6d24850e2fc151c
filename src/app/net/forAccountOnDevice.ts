import { JOINABLE_MS } from './forAccount';
import { type DeviceOptions, type DeviceTicket, type RecordOnDevice, recordOnDevice } from './recordOnDevice';

interface Options<Value> extends DeviceOptions<Value> {
  /** Whether a value still serves without a new request. Values carry their own age, since they outlive the page. */
  isFresh: (value: Value) => boolean;
}

export interface DeviceMemory<Value> extends Pick<RecordOnDevice<Value>, 'peek' | 'set' | 'hold' | 'forget'> {
  /** What is kept and fresh, else one request for all who ask meanwhile. */
  get: () => Promise<Value>;
  /** Asks in any case. Rejects with an AbortError when a newer write, `forget` or another user came on the way. */
  reload: () => Promise<Value>;
}

/**
 * Like `forAccount`, for one answer that outlives the page, kept for each user on the phone. Where requests have keys
 * or rules of their own, `recordOnDevice` alone does.
 */
export function forAccountOnDevice<Value>(
  ask: (signal: AbortSignal) => Promise<Value>,
  { isFresh, ...options }: Options<Value>,
): DeviceMemory<Value> {
  const record = recordOnDevice(options);
  let underWay:
    { ticket: DeviceTicket; answer: Promise<Value>; since: number; request: AbortController } | undefined;

  async function send(ticket: DeviceTicket, signal: AbortSignal): Promise<Value> {
    try {
      return record.take(await ask(signal), ticket);
    } catch (error) {
      // A failure that the former user has caused is none of the present one's.
      record.assertLive(ticket);
      // Who asked first needn't hear that it was given up.
      if (underWay && underWay.ticket !== ticket) return underWay.answer;
      throw error;
    } finally {
      if (underWay?.ticket === ticket) underWay = undefined;
    }
  }

  async function reload(): Promise<Value> {
    const ticket = record.ticket();
    record.assertLive(ticket);
    const pending = underWay;
    const isShared =
      pending?.ticket.generation === ticket.generation &&
      pending.ticket.scope.epoch === ticket.scope.epoch &&
      Date.now() - pending.since < JOINABLE_MS;
    if (isShared) return pending.answer;
    const request = new AbortController();
    const answer = send(ticket, request.signal);
    underWay = { ticket, answer, since: Date.now(), request };
    pending?.request.abort();
    return answer;
  }

  return {
    peek: record.peek,
    set: record.set,
    hold: record.hold,
    forget: record.forget,
    reload,
    get: () => {
      const value = record.peek();
      return value !== undefined && isFresh(value) ? Promise.resolve(value) : reload();
    },
  };
}
