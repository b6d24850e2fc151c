/*
 * Turns the gateway client's open, close and fatal events into system events for the pages.
 * `hasConnected` tells a first login from a reconnect, and `hasGivenUp` silences the closes that
 * follow a fatal event until the next open or a deliberate end. A single timer, started by a close
 * and stopped by open, fatal or end, reports a connection that stays away for ten seconds.
 */
import { assertNever } from '~/app/base/assertNever';
import type { ConnectionEvent, ConnectionFatalEvent } from '../gateway/GatewayClient';
import { createScopeLogger } from '../logging/createScopeLogger';
import type { ConnectionEventMetadata } from '../WorkerMessage';
import { endpointLogFields, type EndpointFields } from './endpointLogFields';
import { connectionEvent, type NotifyPages } from './systemEvent';

const RECONNECT_TIMEOUT_MS = 10_000;

const log = createScopeLogger('Drumo.HalvoClient');

/** Tells the pages how the connection fares. The first login is no news: the request that asked for it is answered. */
export class ConnectionNews {
  /** The pages know that the connection is down for good; until the next login there is nothing to add. */
  hasGivenUp = false;
  /**
   * What `HalvoClient.isConnected` answers with.
   */
  isOpen = false;
  private hasConnected = false;
  /** For the log. */
  private lastFatal: object | undefined;
  /**
   * Undefined means that no countdown is running; `onClose` depends on this to start one.
   */
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(
    private readonly notify: NotifyPages,
    private readonly endpointFields: () => EndpointFields,
  ) {}

  onEvent(event: ConnectionEvent): void {
    // Any event but open clears it, also 'authfail', which is otherwise passed over in silence.
    this.isOpen = event.type === 'open';
    switch (event.type) {
      case 'open':
        return this.onOpen();
      case 'close':
        if (!this.hasGivenUp) return this.onClose();
        if (globalThis.IS_LATER_BUILD)
          log.debug('websocket close ignored after fatal', { ...this.endpointFields(), ...this.lastFatal });
        return undefined;
      case 'fatal':
        return this.onFatal(event.fatal);
      case 'authfail':
        return undefined;
      default:
        return assertNever(event);
    }
  }

  /** The connection was ended on purpose. */
  end(): void {
    // `hasConnected` stays as it is, so a login after a deliberate end is told as a recovery.
    this.stopTimer();
    this.hasGivenUp = false;
    this.isOpen = false;
  }

  private onOpen(): void {
    this.stopTimer();
    this.hasGivenUp = false;
    const fields = endpointLogFields(this.endpointFields());
    if (globalThis.IS_LATER_BUILD) {
      log.debug('websocket open event', { ...fields, isReconnect: this.hasConnected });
      if (!this.hasConnected) log.debug('first websocket connection opened', fields);
    }
    // Tested before the flag is set below; the other way round, the first login would be announced
    // as a recovery.
    if (this.hasConnected) {
      log.info('websocket reconnect recovered', fields);
      this.tell('connection-recovered', { isReconnect: true });
    }
    this.hasConnected = true;
  }

  private onClose(): void {
    // A close before the first login is told as well, with `isReconnect` false.
    const isReconnect = this.hasConnected;
    log.warn('websocket close event', { ...this.endpointFields(), isReconnect });
    this.tell('connection-lost', { isReconnect });
    this.tell('connection-reconnect-start', { isReconnect });
    // Counted from the first loss: failed attempts every two seconds would put it off for ever.
    this.timer ??= setTimeout(() => {
      // Lets the next close start a new countdown. With closes at 0, 2 and 4 seconds the timeout
      // is told at 10; a further close at 12 leads to another at 22.
      this.timer = undefined;
      log.warn('websocket reconnect timeout', { ...this.endpointFields(), timeoutMs: RECONNECT_TIMEOUT_MS });
      this.tell('connection-reconnect-timeout', { isReconnect: true });
    }, RECONNECT_TIMEOUT_MS);
  }

  private onFatal(fatal: ConnectionFatalEvent): void {
    const { reason, errorCode, errorMessage, retryable, canManualReconnect } = fatal;
    // The fatal news takes the place of a timeout that is still pending.
    this.stopTimer();
    this.hasGivenUp = true;
    // Only `fatalReason` is masked; `reason` below falls back on the original word when there is
    // no error message.
    const fatalReason = reason === 'manual_disconnect' ? 'unknown' : reason;
    const fields = { fatalReason, errorCode, errorMessage };
    log.error('websocket fatal event', { ...this.endpointFields(), ...fields });
    if (globalThis.IS_LATER_BUILD) this.lastFatal = fields;
    this.tell('connection-fatal', {
      fatalReason,
      errorCode,
      errorMessage,
      reason: errorMessage || reason,
      retryable,
      canManualReconnect,
    });
  }

  private stopTimer(): void {
    // Clearing alone isn't enough: with the old handle left in place, `??=` would never start a
    // timer again.
    clearTimeout(this.timer);
    this.timer = undefined;
  }

  private tell(type: Parameters<typeof connectionEvent>[0], further: Partial<ConnectionEventMetadata>): void {
    // `further` is spread last, so its fields win over the common ones.
    this.notify(connectionEvent(type, { timestamp: Date.now(), ...this.endpointFields(), ...further }));
  }
}
