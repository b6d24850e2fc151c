/*
 * Sends one service's subscription messages through a gateway client and hands the tables that
 * come back to the callbacks of their subscriptions. `attach` supplies the client, `SendMsg` takes
 * messages from outside, and the client reports through the three `on...` methods. `status` and
 * `isFirstOpening` together decide what becomes of a message: before the first opening it waits,
 * on an open channel it goes out, otherwise it is left to the codec's snapshot. Answers and pushes
 * meet in `deliver`, where the codec unpacks them.
 */
import { errorText } from '../errorText';
import { deserializeTableFrame, UNREADABLE_FRAMES } from '../frames/deserializeTableFrame';
import type { ChannelListener, GatewayClient } from '../gateway/GatewayClient';
import { createScopeLogger } from '../logging/createScopeLogger';
import { isServerDetailEnabled } from '../logging/logPolicy';
import type { SequenceChannelEventData, SequenceChannelEventType } from '../WorkerMessage';
import type { Codec } from './createCodec';
import type { PushCallback } from './subscriptionOp';

const REOPEN_DELAY_MS = 3000;
const ANSWER_TIMEOUT_SECONDS = 10;
const MOST_WAITING = 100;

const log = createScopeLogger('Drumo.HalvoClient');

export interface ChannelOwner {
  codec: Codec;
  /** The push callback of a subscription, while there is one. */
  callbackOf(subId: number): PushCallback | undefined;
  notify(eventType: SequenceChannelEventType, data: SequenceChannelEventData): void;
}

/** Carries the subscriptions of one service: requests out, pushes in, and all of them anew after an interruption. */
export class SequenceChannel implements ChannelListener {
  /**
   * 'opening' keeps `keep` from asking for the channel again with each message that joins the
   * queue.
   */
  private status: 'closed' | 'opening' | 'open' = 'closed';
  /** The first opening sends what has waited; each later one restores what the codec knows. */
  private isFirstOpening = true;
  private waiting: Uint8Array[] = [];
  private client: GatewayClient | undefined;

  constructor(
    private readonly serviceName: string,
    private readonly owner: ChannelOwner,
  ) {}

  /** A client that was told to disconnect doesn't come back: its successor takes the channel over. */
  attach(client: GatewayClient | undefined): void {
    this.client = client;
    // Without a client `send` does nothing and the reopening timer gives up, while status and
    // queue stay as they are for the next client.
    if (!client) return;
    this.status = 'opening';
    // The listener is in place before the opening is asked for, so that the event finds one.
    client.registerSequenceChannelEvent(this.serviceName, this);
    client.openSequenceChannel(this.serviceName);
  }

  /** What can't be sent now is dropped: after the next opening the codec's snapshot holds it. */
  SendMsg(body: Uint8Array): void {
    if (this.isFirstOpening) this.keep(body);
    else if (this.status === 'open') this.send(body);
    else this.client?.openSequenceChannel(this.serviceName);
  }

  onSequenceChannelOpen(resName: string): void {
    const { serviceName, isFirstOpening, waiting } = this;
    log.debug('sequence channel opened', {
      serviceName,
      resName,
      pendingMessageCount: waiting.length,
      firstVcon: isFirstOpening,
    });
    // The state is settled and the queue swapped out before anything is sent: a `SendMsg` during
    // the sends then goes straight out, not into a list that is no longer emptied.
    this.status = 'open';
    this.isFirstOpening = false;
    this.waiting = [];
    if (isFirstOpening) {
      waiting.forEach((body) => this.send(body));
      return;
    }
    if (globalThis.IS_LATER_BUILD) log.debug('sequence channel recovered', { serviceName, resName });
    // A failing announcement is only logged, since the subscriptions below have to be restored all
    // the same.
    try {
      this.notify('sequence-channel-recovered', resName);
    } catch (error) {
      log.error('sequence channel recovered notify failed', { serviceName, errorMessage: errorText(error) });
    }
    for (const { body } of this.owner.codec.GetSnapshotMsg(serviceName)) {
      log.debug('sequence channel snapshot resend', { serviceName, messageBytes: body.length });
      this.send(body);
    }
  }

  onSequenceChannelClose(resName: string): void {
    const { serviceName } = this;
    log.warn('sequence channel closed', { serviceName, resName, reconnectInterval: REOPEN_DELAY_MS });
    this.notify('sequence-channel-closed', resName);
    this.status = 'closed';
    // Each close arms a timer of its own, so attempts go on for as long as they end in another
    // close.
    setTimeout(() => {
      // A quick login has opened it already, or nobody is left to ask.
      if (this.status === 'open' || !this.client) return;
      if (globalThis.IS_LATER_BUILD) log.debug('sequence channel reconnect start', { serviceName, resName });
      this.notify('sequence-channel-reconnect-start', resName);
      this.client.openSequenceChannel(serviceName);
    }, REOPEN_DELAY_MS);
  }

  onPushMessage(resName: string, data: Uint8Array): void {
    this.deliver(data, 'push message', { resName });
  }

  /**
   * The first message asks for the channel, the others just join the queue. Without a client
   * nothing is asked, and the queue waits for `attach`, which opens the channel itself.
   */
  private keep(body: Uint8Array): void {
    if (this.status === 'closed') {
      this.status = 'opening';
      this.client?.openSequenceChannel(this.serviceName);
    }
    this.waiting.push(body);
    // With a limit of 100, 101 bodies can wait; the 102nd empties the whole list, itself included.
    // Clearing `isFirstOpening` makes the next opening take the codec's snapshot instead of the
    // queue.
    if (this.waiting.length <= MOST_WAITING + 1) return;
    this.waiting = [];
    this.isFirstOpening = false;
  }

  /**
   * A refused or shortened answer ends in the log without reaching a callback; only a complete
   * body goes on to `deliver`.
   */
  private send(body: Uint8Array): void {
    const { serviceName } = this;
    log.debug('sequence message send start', { serviceName, messageBytes: body.length });
    this.client?.sendAsyncMessage(
      serviceName,
      { body, sequence: true },
      (result) => {
        if (!result.ok) {
          const { errorCode, errorMessage } = result;
          log.error('sequence message send failed', {
            serviceName,
            errorCode,
            errorMessage,
            messageBytes: body.length,
          });
        } else if (result.body.length < result.bodyLength) {
          log.warn('sequence message response size mismatch', {
            serviceName,
            readBytes: result.body.length,
            bodyBytes: result.bodyLength,
          });
        } else if (result.body.length > 0) {
          // Whatever ends subscriptions is answered without a table.
          this.deliver(result.body, 'sequence message', {});
        }
      },
      ANSWER_TIMEOUT_SECONDS,
    );
  }

  /** Hands every table in an answer or push to its subscription. */
  private deliver(data: Uint8Array, source: string, fields: { resName?: string }): void {
    const { serviceName } = this;
    let payload: Uint8Array<ArrayBuffer>;
    try {
      // If unpacking throws, the whole message is lost to its subscriptions: no callback hears of
      // it.
      payload = this.owner.codec.OnRsp(data);
    } catch (error) {
      log.error(`${source} unpack failed`, { serviceName, ...fields, errorMessage: errorText(error) });
      return;
    }
    let offset = 0;
    // Tables lie end to end: with lengths of 40 and 60 in a payload of 100 bytes, `offset` goes 0,
    // 40, 100 and the loop ends.
    while (offset < payload.length) {
      const { totalLength, subId, frame, errorCode, errorMessage } = deserializeTableFrame(payload, offset);
      if (frame) {
        if (isServerDetailEnabled()) {
          const { recordCount } = frame.resultSet;
          log.debug(`${source} decoded`, { serviceName, ...fields, subId, recordCount });
        }
        this.callbackOf(subId)?.(subId, { ok: true, frame });
      } else {
        log.error(`${source} deserialize failed`, { serviceName, ...fields, subId, errorCode, errorMessage });
        const failure = { errorCode, errorMessage };
        this.callbackOf(subId, failure)?.(subId, { ok: false, ...failure });
      }
      // A code above `UNREADABLE_FRAMES` gives up the rest of the payload, while a lower one costs
      // just its own table. A length of zero has to end the loop too, or the same offset would be
      // read for ever.
      if (errorCode > UNREADABLE_FRAMES || totalLength === 0) return;
      offset += totalLength;
    }
  }

  /**
   * `failure` changes only the warning. A missing callback skips one table, not those behind it.
   */
  private callbackOf(subId: number, failure?: object): PushCallback | undefined {
    const callback = this.owner.callbackOf(subId);
    if (!callback)
      log.warn(`subscription ${failure ? 'error ' : ''}callback missing`, {
        serviceName: this.serviceName,
        subId,
        ...failure,
      });
    return callback;
  }

  private notify(eventType: SequenceChannelEventType, resName: string): void {
    this.owner.notify(eventType, { serviceName: this.serviceName, resName, timestamp: Date.now() });
  }
}
