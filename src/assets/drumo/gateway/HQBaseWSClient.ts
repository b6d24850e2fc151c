/*
 * Runs the life of a gateway connection as a small state machine: connecting, open, waiting for
 * the next attempt, or stopped. A GatewaySocket reports its events here, and they are passed on to
 * the request queue, the channel registry or the listeners. When a connection is lost, `leave`
 * first drops the socket, `tellClosed` then informs everybody, and `reconnect` schedules the next
 * attempt or gives up. That order matters, because callbacks may call back into the client and
 * must find its state already settled. Requests and channel openings are accepted in any state and
 * wait for a login.
 */
import { assertNever } from '~/app/base/assertNever';
import { ChannelRegistry } from './ChannelRegistry';
import type {
  ChannelListener,
  ConnectionEvent,
  ConnectionFatalEvent,
  GatewayClient,
  GatewayOptions,
  GatewayRequest,
  RpcResultCallback,
} from './GatewayClient';
import { GatewaySocket, type SocketEvent } from './GatewaySocket';
import { HibernationDetector } from './HibernationDetector';
import { RequestQueue } from './RequestQueue';
import { PacketType, type RpcMessage } from './WireMessage';
import { callOut } from './callOut';
import { createGatewayLogger } from './createGatewayLogger';
import { encodePacket } from './encodePacket';

const log = createGatewayLogger('HQBaseWSClient', 'connection');
const heartbeatLog = createGatewayLogger('HQBaseWSClient', 'heartbeat');
const rpcLog = createGatewayLogger('HQBaseWSClient', 'rpc');

const RECONNECT_INTERVAL_MS = 2000;
/** The main gateway gets this many attempts before each backup has one. */
const MAIN_ENDPOINT_TURNS = 3;

/**
 * In this class the trigger just reaches the log; the limit and the delay are the same for all
 * three.
 */
export type ReconnectTrigger = 'onError' | 'onClose' | 'hibernation';

/**
 * The socket lives inside the two states that have one, so a stale one can't be reached from the
 * others. `waiting` without a timer is the short step between `leave` and whatever is decided
 * next.
 */
type ConnectionState =
  /** From the opening of the socket to the end of the login. */
  | { status: 'connecting'; socket: GatewaySocket }
  | { status: 'open'; socket: GatewaySocket }
  /** Between two attempts. */
  | { status: 'waiting'; timer?: ReturnType<typeof setTimeout> }
  /** Given up, until `reconnectWithEndpoints`. */
  | { status: 'stopped'; fatal: ConnectionFatalEvent };

/**
 * With backups b1 and b2 this gives main, main, main, b1, b2; without backups, three times main.
 */
const endpointTurns = (endpoint: string, backups: string[] = []) => [
  ...Array.from({ length: MAIN_ENDPOINT_TURNS }, () => endpoint),
  ...backups,
];

/** Keeps one connection to the market-data gateway alive, and carries requests and channels over it. */
export class HQBaseWSClient implements GatewayClient {
  protected state: ConnectionState = { status: 'waiting' };
  private readonly getSessionKey: GatewayOptions['getSessionKey'];
  /** In the order of the attempts, which go round. The first is the configured one. */
  protected endpoints: string[];
  /**
   * Runs on through logins and losses, so after a loss the next turn in the list is taken rather
   * than the first. Only `reconnectWithEndpoints` sets it back.
   */
  private attemptCount = 0;
  /**
   * Stays set after the socket has ended, so logs and fatal events can still name the endpoint
   * that was tried last.
   */
  protected currentEndpoint = '';
  /** Since the latest login. */
  protected reconnectAttempts = 0;
  /** Whether these endpoints have ever let the client in. */
  protected hasEverAuthed = false;
  /**
   * Heartbeats are numbered apart from requests: nothing is kept pending for them, so their
   * numbers needn't be unique among the others.
   */
  private heartbeatPsno = 0;

  /**
   * Must stand before `channels`, whose initializer hands this queue to the registry.
   */
  protected readonly requests = new RequestQueue();
  protected readonly channels = this.createChannels();
  private readonly detector = new HibernationDetector({
    onHibernationDetected: (reason) => this.forceReconnectFromHibernation(reason),
    onSendHeartbeat: () => this.sendHeartbeat(),
  });
  /**
   * A function that is added twice is held and called once, and a single removal takes it out.
   */
  private readonly listeners = new Set<(event: ConnectionEvent) => void>();
  private waiters: { resolve: () => void; reject: (error: Error) => void }[] = [];

  constructor({ endpoint, backupEndpoints, getSessionKey }: GatewayOptions) {
    this.getSessionKey = getSessionKey;
    this.endpoints = endpointTurns(endpoint, backupEndpoints);
    // Comes last, since the attempt reads the endpoints and the key getter set above.
    this.connect();
  }

  addTCPEventListener(listener: (event: ConnectionEvent) => void): () => void {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  }

  /**
   * Settles at the next login or when the client stops, not at a single failed attempt. In the
   * stopped state it rejects at once with the error of that stop.
   */
  async waitForConnection(): Promise<void> {
    if (this.state.status === 'open') return;
    if (this.state.status === 'stopped') throw fatalError(this.state.fatal);
    await new Promise<void>((resolve, reject) => this.waiters.push({ resolve, reject }));
  }

  sendAsyncMessage(
    serviceName: string,
    request: GatewayRequest,
    callback: RpcResultCallback,
    timeoutSeconds = 5,
  ): void {
    // Accepted in any state. While the client is stopped, the request waits without a time limit
    // until a later login sends it or a disconnect fails it.
    this.requests.add({ ...request, serviceName, answer: { callback, timeoutSeconds } });
  }

  openSequenceChannel(serviceName: string): void {
    this.channels.open(serviceName);
  }

  registerSequenceChannelEvent(serviceName: string, listener: ChannelListener): void {
    this.channels.register(serviceName, listener);
  }

  getEndPointStr(): string {
    return this.currentEndpoint;
  }

  reconnectWithEndpoints(endpoint: string, backupEndpoints?: string[]): void {
    log.info('websocket reconnect in-place requested', {
      previousWsEndpoint: this.endpoints[0],
      nextWsEndpoint: endpoint,
      ...this.situation(endpoint, backupEndpoints),
    });
    const hadSocket = this.leave(3001, 'Manual reconnect');
    // A page that opens in a tunnel must not end the attempts that bring every other page back behind it.
    if (endpoint !== this.endpoints[0]) this.hasEverAuthed = false;
    this.endpoints = endpointTurns(endpoint, backupEndpoints);
    // The new list is gone through from its beginning, with the full number of attempts.
    this.attemptCount = 0;
    this.reconnectAttempts = 0;
    // Without a socket the close has been told already, or there was none to tell. Requests that
    // are still queued then stay for the next login.
    if (hadSocket) this.tellClosed();
    this.connect();
  }

  disconnect(): void {
    const hadSocket = this.leave(1000, 'Normal closure');
    // Stops before the close is told, so whoever reacts to it finds the client stopped. With a
    // socket the listeners hear `fatal` and then `close`; without one, `fatal` alone.
    this.stopReconnect({ reason: 'manual_disconnect', errorMessage: 'Client manually disconnected' });
    // Whoever asked between two connections hears of it too: there won't be another.
    if (hadSocket) this.tellClosed();
    else this.requests.onDisconnect();
  }

  private connect(): void {
    // The turns go round: with five of them, the sixth attempt has index 5 % 5 = 0 and is back at
    // the main gateway.
    this.currentEndpoint = this.endpoints[this.attemptCount % this.endpoints.length];
    this.attemptCount++;
    log.info('websocket connect start', {
      ...this.endpointFields(),
      endpointAttemptIndex: this.attemptCount,
      backupWsEndpointCount: this.endpoints.length - MAIN_ENDPOINT_TURNS,
    });
    // The callback uses the constant it helps to create. That works because GatewaySocket tells
    // nothing during its construction, not even for an unusable address, which it reports in a
    // microtask.
    const socket = new GatewaySocket(this.currentEndpoint, this.getSessionKey, (event) => {
      this.onSocketEvent(socket, event);
    });
    this.state = { status: 'connecting', socket };
  }

  /**
   * Needs no check whether the socket is still the current one: after its `close` a GatewaySocket
   * tells nothing more.
   */
  private onSocketEvent(socket: GatewaySocket, event: SocketEvent): void {
    this.detector.onActivity();
    switch (event.type) {
      case 'authenticated':
        return this.onLogin(socket);
      case 'refused':
        return this.onLoginRefused(event.errorCode, event.errorMessage);
      case 'ended':
        return this.onSocketEnded(event);
      case 'rpc':
        return this.onRpcMessage(event);
      case 'flow':
        return this.channels.onPush(event);
      // Its one effect is the sign of life noted above.
      case 'ignored':
        return undefined;
      default:
        return assertNever(event);
    }
  }

  private onLogin(socket: GatewaySocket): void {
    this.state = { status: 'open', socket };
    this.hasEverAuthed = true;
    this.reconnectAttempts = 0;
    this.detector.start();
    // From here on new requests are sent directly. What had queued up goes out before the channels
    // ask for theirs.
    this.requests.onLogin((packet) => socket.send(packet));
    this.channels.onLogin();
    this.emit({ type: 'open' });
    for (const { resolve } of this.takeWaiters()) resolve();
  }

  /**
   * A refusal ends the attempts instead of scheduling another. Listeners get `fatal`, `authfail`
   * and `close` in this order, and requests that were waiting for the login fail with the close.
   */
  protected onLoginRefused(errorCode: number, errorMessage: string): void {
    this.leave(4001, 'Authentication failed');
    const fatal = this.stopReconnect({ reason: 'auth_failed', errorCode, errorMessage });
    this.emit({ type: 'authfail', fatal });
    this.tellClosed();
  }

  private onSocketEnded({ closeCode, closeReason, errorRaised }: SocketEvent & { type: 'ended' }): void {
    log.warn('websocket closed', {
      selectedWsEndpoint: this.currentEndpoint,
      closeCode,
      closeReason,
      normalClose: closeCode === 1000,
      errorRaised,
    });
    // The socket is over already, so closing it again does nothing; this call is for the state and
    // the detector.
    this.leave(closeCode, closeReason);
    this.tellClosed();
    this.reconnect(errorRaised ? 'onError' : 'onClose');
  }

  private forceReconnectFromHibernation(reason: string): void {
    log.warn('websocket hibernation detected, force reconnect', { reason, ...this.endpointFields() });
    // This closes the socket without an `ended` event, so the two steps that would follow one are
    // taken here.
    this.leave(3010, 'Hibernation reconnect');
    this.tellClosed();
    this.reconnect('hibernation');
  }

  /** The next attempt, or the end: before the first login every endpoint has its turns once. */
  protected reconnect(trigger: ReconnectTrigger): void {
    // A listener may have reconnected or disconnected meanwhile.
    if (this.state.status !== 'waiting') return;
    const { reconnectAttempts } = this;
    const most = this.mostAttempts();
    // With two backups the limit is 4: counts 0 to 3 schedule another attempt, and 4 ends it after
    // five attempts in all, the first one included.
    if (most >= 0 && reconnectAttempts >= most) {
      const errorMessage = `WebSocket reconnect exhausted after ${reconnectAttempts} attempts`;
      this.stopReconnect({ reason: 'connect_exhausted', errorMessage });
      return;
    }
    this.reconnectAttempts++;
    log.info('websocket reconnect scheduled', {
      trigger,
      configuredWsEndpoint: this.endpoints[0],
      maxReconnectAttempts: most,
      reconnectIntervalMs: RECONNECT_INTERVAL_MS,
      reconnectAttempt: this.reconnectAttempts,
      hasEverAuthed: this.hasEverAuthed,
    });
    // The timer is kept in the state so that `leave` can cancel it. Otherwise a disconnect would
    // be followed by a new connection.
    this.state = { status: 'waiting', timer: setTimeout(() => this.connect(), RECONNECT_INTERVAL_MS) };
  }

  /** -1 for no limit: whoever was let in once is so again. */
  protected mostAttempts = () => (this.hasEverAuthed ? -1 : this.endpoints.length - 1);

  private stopReconnect(
    cause: Pick<ConnectionFatalEvent, 'reason' | 'errorCode' | 'errorMessage'>,
  ): ConnectionFatalEvent {
    // `retryable` is false because no attempt follows by itself; `reconnectWithEndpoints` still
    // works from here.
    const fatal: ConnectionFatalEvent = {
      ...cause,
      endpoint: this.currentEndpoint,
      configuredWsEndpoint: this.endpoints[0],
      retryable: false,
      canManualReconnect: true,
    };
    // Set before anybody is told, so a listener that calls `waitForConnection` gets the rejection
    // instead of waiting for a login that won't come.
    this.state = { status: 'stopped', fatal };
    log.error('websocket fatal', { ...fatal });
    this.emit({ type: 'fatal', fatal });
    for (const { reject } of this.takeWaiters()) reject(fatalError(fatal));
    return fatal;
  }

  /** Gives up the socket or the next attempt, whichever there is. True for a socket. */
  private leave(code: number, reason: string): boolean {
    // Read first, because the next line replaces the state that holds the socket or the timer.
    const { state } = this;
    this.state = { status: 'waiting' };
    this.detector.stop();
    if (state.status === 'waiting') clearTimeout(state.timer);
    if (!('socket' in state)) return false;
    state.socket.close(code, reason);
    return true;
  }

  /**
   * Called while the fields are being initialized, so an override in a subclass runs before that
   * class's own fields exist.
   */
  protected createChannels(): ChannelRegistry {
    return new ChannelRegistry(this.requests);
  }

  /** For the log, where the client is told to start afresh. */
  protected situation(_nextEndpoint: string, _backups?: string[]): object {
    return { status: this.state.status };
  }

  protected tellClosed(): void {
    // Comes first because it empties the queue. What channels or listeners ask for in response is
    // added afterwards and survives until the next login.
    this.requests.onDisconnect();
    this.channels.onDisconnect();
    this.emit({ type: 'close' });
  }

  /**
   * Answers and errors belong to a request of ours. A request from the gateway matters just when
   * it is a `sys.notify`, in whatever case it is written; the others, and those without a name,
   * are merely traced.
   */
  private onRpcMessage(message: RpcMessage & { bodyLength: number }): void {
    const { packetType, commandId, attributes } = message;
    if (packetType === PacketType.answer || packetType === PacketType.error) {
      this.requests.onAnswer(message);
    } else if (packetType !== PacketType.request) {
      rpcLog.warn('unknown rpc message type received', { packetType });
    } else if (attributes.get('SYS.RESNAME')?.toLowerCase() === 'sys.notify') {
      this.channels.onNotice(message);
    } else {
      rpcLog.trace('rpc request message received', { commandId });
    }
  }

  protected sendHeartbeat(): void {
    // A heartbeat makes sense after the login alone, and the check also gives access to the
    // socket.
    if (this.state.status !== 'open') return;
    const psNo = ++this.heartbeatPsno;
    const { request } = PacketType;
    const body = new Uint8Array(0);
    this.state.socket.send(encodePacket({ type: 'heartbeat', packetType: request, autoRN: 1, psNo, body }));
    heartbeatLog.debug('heartbeat sent', { psno: psNo, selectedWsEndpoint: this.currentEndpoint });
  }

  private emit(event: ConnectionEvent): void {
    for (const listener of this.listeners) callOut(`"${event.type}" listener`, () => listener(event));
  }

  private takeWaiters() {
    const waiters = this.waiters;
    // The list is swapped before anybody is settled, so a waiter is settled once and later ones
    // start a new list.
    this.waiters = [];
    return waiters;
  }

  private endpointFields() {
    return { configuredWsEndpoint: this.endpoints[0], selectedWsEndpoint: this.currentEndpoint };
  }
}

/**
 * An empty message falls back to the reason, so the error still says something, such as
 * `auth_failed`.
 */
const fatalError = ({ errorMessage, reason }: ConnectionFatalEvent) => new Error(errorMessage || reason);
