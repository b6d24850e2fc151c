import type { ChannelListener, GatewayOptions, GatewayRequest, RpcResultCallback } from './GatewayClient';
import { createGatewayLogger } from './createGatewayLogger';
import { DetailedChannelRegistry } from './DetailedChannelRegistry';
import { HQBaseWSClient, type ReconnectTrigger } from './HQBaseWSClient';

const log = createGatewayLogger('HQBaseWSClient', 'connection');
const authLog = createGatewayLogger('HQBaseWSClient', 'auth');
const reconnectLog = createGatewayLogger('HQBaseWSClient', 'reconnect');
const failoverLog = createGatewayLogger('HQBaseWSClient', 'failover');
const heartbeatLog = createGatewayLogger('HQBaseWSClient', 'heartbeat');
const hibernationLog = createGatewayLogger('HQBaseWSClient', 'hibernation');

/**
 * The later build's client: its log tells each step of a connection that comes and goes, and its channels can be steered
 * one by one. The live build leaves all of it out.
 */
export class DetailedWSClient extends HQBaseWSClient {
  declare protected readonly channels: DetailedChannelRegistry;

  constructor(options: GatewayOptions) {
    super(options);
    this.noteEndpoints(options.backupEndpoints);
  }

  /** On the service's sequence channel, which the gateway opens where it isn't yet. */
  sendAsyncSequenceMessageAutoChannel(
    serviceName: string,
    request: GatewayRequest,
    callback: RpcResultCallback,
    timeoutSeconds: number,
  ): void {
    const answer = { callback, timeoutSeconds };
    this.requests.add({ ...request, serviceName, answer, sequence: true, opensChannel: true });
  }

  closeSequenceChannel(serviceName: string): void {
    this.channels.close(serviceName);
  }

  removeSequenceChannelEvent(serviceName: string): void {
    this.channels.remove(serviceName);
  }

  /** Hears of every channel that has no listener of its own. */
  registerDefaultChannelEvent(listener: ChannelListener): void {
    this.channels.defaultListener = listener;
  }

  /** As if the line had broken: for trying what happens then. */
  simulateDisconnect(): void {
    this.socket()?.giveUp(3001, 'Simulate TCP closed');
  }

  override reconnectWithEndpoints(endpoint: string, backupEndpoints?: string[]): void {
    const previousWsEndpoint = this.endpoints[0];
    const sameEndpoint = previousWsEndpoint === endpoint;
    const socket = this.socket();
    const fields = () => ({ previousWsEndpoint, nextWsEndpoint: endpoint, sameEndpoint, ...this.work() });
    if (socket)
      reconnectLog.info('websocket reconnect in-place old socket cleanup start', {
        ...fields(),
        selectedWsEndpoint: this.currentEndpoint,
        oldReadyState: socket.socket?.readyState,
      });
    super.reconnectWithEndpoints(endpoint, backupEndpoints);
    this.noteEndpoints(backupEndpoints);
    reconnectLog.info('websocket reconnect in-place connect requested', fields());
  }

  protected override onLoginRefused(errorCode: number, errorMessage: string): void {
    authLog.error('websocket auth failed', {
      selectedWsEndpoint: this.currentEndpoint,
      errorCode,
      errorMessage,
    });
    super.onLoginRefused(errorCode, errorMessage);
    this.noteSkipped('onClose');
  }

  protected override createChannels(): DetailedChannelRegistry {
    return new DetailedChannelRegistry(this.requests);
  }

  protected override situation(nextEndpoint: string, backups: string[] = []): object {
    const socket = this.socket();
    return {
      sameEndpoint: nextEndpoint === this.endpoints[0],
      hasFailoverCallback: backups.length > 0,
      hasWs: socket !== undefined,
      oldReadyState: socket?.socket?.readyState,
      authed: this.state.status === 'open',
      hasEverAuthed: this.hasEverAuthed,
      ...this.work(),
    };
  }

  protected override tellClosed(): void {
    const fields = () => ({ selectedWsEndpoint: this.currentEndpoint, ...this.work() });
    log.info('websocket disconnect cleanup start', fields());
    super.tellClosed();
    log.info('websocket disconnect cleanup completed', fields());
  }

  protected override reconnect(trigger: ReconnectTrigger): void {
    this.noteSkipped(trigger);
    const { reconnectAttempts } = this;
    const wasWaiting = this.state.status === 'waiting';
    const maxReconnectAttempts = this.mostAttempts();
    super.reconnect(trigger);
    if (wasWaiting && this.state.status === 'stopped' && this.state.fatal.reason === 'connect_exhausted')
      reconnectLog.error('websocket reconnect exhausted', {
        maxReconnectAttempts,
        reconnectAttempts,
        hasEverAuthed: this.hasEverAuthed,
        configuredWsEndpoint: this.endpoints[0],
      });
  }

  protected override sendHeartbeat(): void {
    if (this.state.status !== 'open')
      heartbeatLog.debug('heartbeat skipped (ws not open)', {
        hasWs: this.socket() !== undefined,
        readyState: this.socket()?.socket?.readyState,
      });
    super.sendHeartbeat();
  }

  /** Why a lost connection stays lost. */
  private noteSkipped(trigger: ReconnectTrigger): void {
    if (this.state.status !== 'stopped') return;
    const { reason: fatalReason, errorCode, errorMessage, configuredWsEndpoint } = this.state.fatal;
    const manuallyDisconnected = fatalReason === 'manual_disconnect';
    if (trigger === 'hibernation')
      hibernationLog.debug('hibernation reconnect skipped (manual or fatal)', {
        manuallyDisconnected,
        fatalReason,
      });
    const fields = { trigger, configuredWsEndpoint };
    if (!manuallyDisconnected) {
      reconnectLog.warn('websocket reconnect skipped', { ...fields, fatalReason, errorCode, errorMessage });
      return;
    }
    const message = 'websocket reconnect skipped due to manual disconnect';
    reconnectLog.warn(message, fields);
    if (trigger === 'onError') reconnectLog.debug(`${message} (onerror)`, { trigger });
  }

  private noteEndpoints(backups: string[] = []): void {
    if (backups.length > 0)
      failoverLog.debug('failover endpoint list updated', {
        configuredWsEndpoint: this.endpoints[0],
        backupWsEndpointCount: backups.length,
        fullEndpointCount: this.endpoints.length,
      });
  }

  /** What a lost connection interrupts. */
  private work() {
    return {
      pendingCallbackCount: this.requests.pending.size,
      queuedMessageCount: this.requests.queued.length,
      openedSequenceChannelCount: this.channels.openedCount(),
    };
  }

  private socket() {
    return 'socket' in this.state ? this.state.socket : undefined;
  }
}
