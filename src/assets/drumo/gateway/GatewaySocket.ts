import { errorText } from '../errorText';
import type { SessionCredentials } from './GatewayClient';
import { createGatewayLogger } from './createGatewayLogger';
import { type Received, parseWSData } from './parseWSData';

const log = createGatewayLogger('HQBaseWSClient', 'connection');
const protocolLog = createGatewayLogger('HQBaseWSClient', 'protocol');

/** A gateway that says nothing for this long before the login is done won't let anybody in. */
const LOGIN_SILENCE_MS = 10_000;

export type SocketEvent =
  | Exclude<Received, { type: 'rejected' | 'reply' }>
  /** Nothing comes after it. */
  | { type: 'ended'; closeCode: number; closeReason: string; errorRaised: boolean };

/** One WebSocket from the first attempt to its end, with its login. */
export class GatewaySocket {
  readonly socket: WebSocket | undefined;
  private silence: ReturnType<typeof setTimeout> | undefined;
  private isAuthenticated = false;
  private errorRaised = false;
  private isOver = false;

  constructor(
    private readonly endpoint: string,
    private readonly getSessionKey: () => SessionCredentials,
    private readonly onEvent: (event: SocketEvent) => void,
  ) {
    try {
      this.socket = this.open();
    } catch (error) {
      // An address that can't be used at all is one more failed attempt, told like the others: later.
      this.onError(errorText(error));
      queueMicrotask(() => this.end(1006, ''));
    }
    this.awaitSignOfLife();
  }

  send(packet: Uint8Array<ArrayBuffer>): void {
    this.socket?.send(packet);
  }

  /** Closes without an event: the caller knows. */
  close(code: number, reason: string): void {
    if (this.isOver) return;
    this.isOver = true;
    clearTimeout(this.silence);
    this.socket?.close(code, reason);
  }

  /**
   * Closes, and tells it as if the gateway had. Doesn't wait for the close event: over a dead network that takes as long as
   * the silence did.
   */
  giveUp(code: number, reason: string): void {
    this.socket?.close(code, reason);
    this.end(code, reason);
  }

  private open(): WebSocket {
    const socket = new WebSocket(this.endpoint);
    socket.binaryType = 'arraybuffer';
    socket.onopen = () => {
      log.info('websocket connected', { connectedWsEndpoint: this.endpoint });
      this.awaitSignOfLife();
    };
    socket.onmessage = ({ data }: MessageEvent<ArrayBuffer | string>) => this.onMessage(data);
    socket.onerror = () => this.onError('websocket error event');
    // Every error event is followed by this one.
    socket.onclose = ({ code, reason }) => this.end(code, reason);
    return socket;
  }

  private onError(errorMessage: string): void {
    if (this.isOver) return;
    this.errorRaised = true;
    log.error('websocket error', { selectedWsEndpoint: this.endpoint, errorMessage });
  }

  private onMessage(data: ArrayBuffer | string): void {
    if (this.isOver) return;
    if (typeof data === 'string') {
      const messagePreview = data.slice(0, 200);
      protocolLog.error('unexpected websocket text message received', { messagePreview });
      return;
    }
    this.awaitSignOfLife();
    const received = parseWSData(new Uint8Array(data), this.getSessionKey);
    switch (received.type) {
      case 'reply':
        this.send(received.packet);
        break;
      case 'rejected':
        this.giveUp(3500, '协议解析失败');
        break;
      case 'authenticated':
        this.isAuthenticated = true;
        clearTimeout(this.silence);
        this.onEvent(received);
        break;
      default:
        this.onEvent(received);
    }
  }

  private awaitSignOfLife(): void {
    clearTimeout(this.silence);
    if (this.isAuthenticated || this.isOver) return;
    this.silence = setTimeout(() => this.giveUp(3011, 'No login'), LOGIN_SILENCE_MS);
  }

  private end(closeCode: number, closeReason: string): void {
    if (this.isOver) return;
    this.isOver = true;
    clearTimeout(this.silence);
    this.onEvent({ type: 'ended', closeCode, closeReason, errorRaised: this.errorRaised });
  }
}
