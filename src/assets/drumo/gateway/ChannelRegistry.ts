import { ByteReader } from './ByteReader';
import { ByteWriter } from './ByteWriter';
import type { ChannelListener } from './GatewayClient';
import type { RequestQueue } from './RequestQueue';
import type { FlowMessage, RpcMessage } from './WireMessage';
import { callOut } from './callOut';
import { createGatewayLogger } from './createGatewayLogger';

const log = createGatewayLogger('HQBaseWSClient', 'sequence');

const OPEN_CHANNEL = 1;
const CHANNEL_OPENED = 101;
const CHANNEL_CLOSED = 102;

/** The sequence channels of one connection. The gateway knows and announces them in lower case. */
export class ChannelRegistry {
  protected readonly listeners = new Map<string, ChannelListener>();
  protected readonly wanted = new Set<string>();
  protected readonly opened = new Set<string>();
  protected isLoggedIn = false;

  constructor(private readonly requests: RequestQueue) {}

  register(serviceName: string, listener: ChannelListener): void {
    this.listeners.set(serviceName.toLowerCase(), listener);
  }

  /** Once asked for, a channel is asked for again at every login. */
  open(serviceName: string): void {
    const name = serviceName.toLowerCase();
    this.wanted.add(name);
    if (this.isLoggedIn && !this.opened.has(name)) this.request(name);
  }

  onLogin(): void {
    this.isLoggedIn = true;
    for (const name of this.wanted) this.request(name);
  }

  onDisconnect(): void {
    this.isLoggedIn = false;
    const names = [...this.opened];
    this.opened.clear();
    if (names.length > 0)
      log.info('sequence channel close trigger start', { openedSequenceChannelCount: names.length });
    for (const name of names) {
      callOut('sequence channel close callback', () => this.listenerOf(name)?.onSequenceChannelClose(name));
    }
  }

  /** The gateway tells that a channel has opened or closed. */
  onNotice({ commandId, body }: RpcMessage): void {
    const reader = new ByteReader(body);
    reader.skip(1);
    const name = reader.rString();
    const listener = this.listenerOf(name);
    if (commandId === CHANNEL_OPENED) {
      this.opened.add(name.toLowerCase());
      callOut('sequence channel open callback', () => listener?.onSequenceChannelOpen(name));
    } else if (commandId === CHANNEL_CLOSED) {
      this.opened.delete(name.toLowerCase());
      callOut('sequence channel close callback', () => listener?.onSequenceChannelClose(name));
    }
  }

  onPush({ body }: FlowMessage): void {
    const reader = new ByteReader(body);
    const name = reader.rString();
    reader.skip(1);
    const length = reader.rInt();
    const data = reader.rBuf(length);
    // Half a table could still decode, into wrong numbers.
    if (data.length !== length) {
      log.warn('push message size mismatch', {
        serviceName: name,
        readBytes: data.length,
        bodyBytes: length,
      });
      return;
    }
    callOut('push callback', () => this.listenerOf(name)?.onPushMessage(name, data));
  }

  protected listenerOf(name: string): ChannelListener | undefined {
    return this.listeners.get(name);
  }

  private request(name: string): void {
    log.debug('open sequence channel queued', { serviceName: name });
    this.send(name, OPEN_CHANNEL);
  }

  protected send(name: string, commandId: number): void {
    const body = Uint8Array.from(new ByteWriter().wString(name).bytes);
    this.requests.add({ serviceName: 'WS.Server', commandId, body });
  }
}
