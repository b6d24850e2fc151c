/*
 * Carries requests from the caller to the gateway and their results back. A request passes through
 * `queued` until a send function is there, then gets a serial number and, if somebody waits for
 * its answer, an entry in `pending`. An answer, a timeout or a disconnect removes that entry
 * before the callback runs, so a callback is called at most once. The owner has to call `onLogin`
 * and `onDisconnect` in step with the connection, as these alone switch sending on and off.
 */
import { ByteReader } from './ByteReader';
import {
  type GatewayRequest,
  RPC_CONNECTION_CLOSED,
  RPC_TIMED_OUT,
  type RpcResultCallback,
} from './GatewayClient';
import {
  ASyncCBFlag,
  ForwardFlag,
  InterBoundFlag,
  PacketType,
  type RpcMessage,
  SequenceFlag,
} from './WireMessage';
import { callOut } from './callOut';
import { createGatewayLogger } from './createGatewayLogger';
import { encodePacket } from './encodePacket';

const log = createGatewayLogger('HQBaseWSClient', 'rpc');

type Send = (packet: Uint8Array<ArrayBuffer>) => void;

/**
 * Without `answer` a request is sent and forgotten: it gets no timer, and a disconnect drops it
 * silently.
 */
interface QueuedRequest extends GatewayRequest {
  serviceName: string;
  /** The gateway opens the service's sequence channel by itself. */
  opensChannel?: boolean;
  commandId?: number;
  /** Who waits for the answer, and how long from the sending on. */
  answer?: { callback: RpcResultCallback; timeoutSeconds: number };
}

/** One counter for the whole worker, so that serial numbers stay unique across clients and reconnects. */
let PSNOGen = 1;

/** Holds requests until the login, sends them in order and matches the answers by serial number. */
export class RequestQueue {
  /** Only while logged in. */
  private send: Send | undefined;
  queued: QueuedRequest[] = [];
  /**
   * Sent requests that still wait for their answer, by serial number. Each has a running timer.
   */
  readonly pending = new Map<number, { callback: RpcResultCallback; timer: ReturnType<typeof setTimeout> }>();

  add(request: QueuedRequest): void {
    // Goes through the queue even while logged in, so a request made during a drain can't overtake
    // the older ones.
    this.queued.push(request);
    this.drain();
  }

  onLogin(send: Send): void {
    this.send = send;
    this.drain();
  }

  /** Fails what was sent and what still waited. What the callbacks ask anew waits for the next login. */
  onDisconnect(): void {
    // Cleared before the callbacks run, otherwise a request made in one of them would go to the
    // dead socket.
    this.send = undefined;
    const callbacks = [...this.pending.values()].map(({ callback, timer }) => {
      clearTimeout(timer);
      return callback;
    });
    for (const { answer } of this.queued) if (answer) callbacks.push(answer.callback);
    // Both stores are emptied before the first callback, so that new requests made there aren't
    // wiped out afterwards.
    this.pending.clear();
    this.queued = [];
    if (callbacks.length === 0) return;
    log.warn('pending callbacks cancelled after websocket disconnect', {
      pendingCallbackCount: callbacks.length,
    });
    const errorMessage = 'Connection closed before message could be sent';
    for (const callback of callbacks) {
      callOut('request callback', () =>
        callback({ ok: false, errorCode: RPC_CONNECTION_CLOSED, errorMessage }),
      );
    }
  }

  onAnswer(message: RpcMessage & { bodyLength: number }): void {
    const { psNo, body, bodyLength } = message;
    // Requests with a callback are sent with this flag, and an answer without it is not matched,
    // even if its number is known.
    if (!(message.transferId & ASyncCBFlag)) {
      log.trace('plain rpc response received', { psno: psNo });
      return;
    }
    const answer = this.pending.get(psNo);
    // Usual for an answer that comes after its timeout.
    if (!answer) {
      log.debug('async callback response missing callback', { psno: psNo });
      return;
    }
    this.pending.delete(psNo);
    clearTimeout(answer.timer);
    callOut('request callback', () => {
      if (message.packetType !== PacketType.error)
        return answer.callback({ ok: true, psNo, body, bodyLength });
      // The body of an error holds a short with the code, followed by the text.
      const error = new ByteReader(body);
      answer.callback({ ok: false, errorCode: error.rShort(), errorMessage: error.rString() });
    });
  }

  private drain(): void {
    // `send` is checked again for each request, because a disconnect during the loop takes it
    // away.
    while (this.send && this.queued.length > 0) this.dispatch(this.queued.shift()!, this.send);
  }

  private dispatch(request: QueuedRequest, send: Send): void {
    const { serviceName, commandId = 0, body, sequence, opensChannel, answer } = request;
    // Counts up first, so the first number is 2. The shift keeps it an unsigned 32-bit value:
    // after 4294967295 comes 0.
    const psNo = ++PSNOGen >>> 0;
    const attributes = new Map([['SYS.RESNAME', serviceName.toLowerCase()]]);
    let transferId = InterBoundFlag | ForwardFlag;
    if (sequence) transferId |= SequenceFlag;
    if (opensChannel) attributes.set('SYS.AUTOOPEN', '1');
    if (answer) {
      transferId |= ASyncCBFlag;
      // One second more than asked for, for the way.
      const seconds = answer.timeoutSeconds + 1;
      // For the default of 5 seconds the gateway is told 6, and the timer here runs 6000 ms.
      attributes.set('SYS.TIMEOUT', String(seconds));
      const timer = setTimeout(() => this.timeOut(psNo, serviceName, seconds), seconds * 1000);
      // Entered before the packet leaves, so even an immediate answer finds its callback.
      this.pending.set(psNo, { callback: answer.callback, timer });
    }
    send(
      encodePacket({
        type: 'rpc',
        packetType: PacketType.request,
        autoRN: 0,
        psNo,
        transferId,
        commandId,
        attributes,
        body,
      }),
    );
  }

  private timeOut(psNo: number, serviceName: string, timeoutSeconds: number): void {
    const answer = this.pending.get(psNo);
    if (!answer) return;
    this.pending.delete(psNo);
    log.warn('async message callback timeout', { psno: psNo, serviceName, timeoutSeconds });
    // Names the longer time: a request made with 5 seconds reports 6.
    const errorMessage = `Request with PSNO ${psNo} timed out after ${timeoutSeconds} seconds. ResName:${serviceName}`;
    callOut('request callback', () => answer.callback({ ok: false, errorCode: RPC_TIMED_OUT, errorMessage }));
  }
}
