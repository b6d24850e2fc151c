/*
 * Keeps the worker's one gateway client and carries packed statements over it. A query is sent
 * directly and answered through its callback, while subscription requests go out through one
 * `SequenceChannel` per service, which finds the callback of a push by its subId. `connect` has to
 * be called before a query or a create, which otherwise throw. Channels and callbacks outlive a
 * disconnect: the channels are detached and then attached to the next client.
 */
import { deserializeTableFrame } from '../frames/deserializeTableFrame';
import { createWSClient } from '../gateway/createWSClient';
import type { ConnectionEvent, GatewayClient, RpcResult, SessionCredentials } from '../gateway/GatewayClient';
import { createScopeLogger } from '../logging/createScopeLogger';
import { sqlLogFields } from '../logging/logFields';
import { slowQueryThresholdMs } from '../logging/logPolicy';
import { ConnectionNews } from './ConnectionNews';
import type { Codec, ServiceRequest } from './createCodec';
import { endpointLogFields, type EndpointFields } from './endpointLogFields';
import { describeErrorCode, errorCodeMessage, NOT_CONNECTED, QUERY_UNREADABLE } from './errorCodes';
import { logSubscriptionOp, traceFields } from './logSubscriptionOp';
import { SequenceChannel } from './SequenceChannel';
import type {
  PushCallback,
  PushResult,
  SubscriptionOp,
  SubscriptionOpResult,
  TraceContext,
} from './subscriptionOp';
import { channelEvent, type NotifyPages } from './systemEvent';

/**
 * Stands in for a timeout that is zero, negative or not finite.
 */
const DEFAULT_QUERY_TIMEOUT_MS = 30_000;

const log = createScopeLogger('Drumo.HalvoClient');

export interface Endpoints {
  wsEndpoint: string;
  /** Where to fall back on, in this order. */
  backupWsEndpoints: string[];
}

export interface HalvoClientOptions {
  codec: Codec;
  /** Asked at every login, so that a reconnect uses the latest key. */
  getSessionKey: () => SessionCredentials;
  /**
   * Receives both the news of the connection and the events of the sequence channels.
   */
  notify: NotifyPages;
}

/** Runs queries and subscriptions over the worker's one connection. */
export class HalvoClient {
  /**
   * Set from the first `connect` until `disconnect`. It shows that a connection is wanted, not
   * that it is open; `news.isOpen` tells that.
   */
  private client: GatewayClient | undefined;
  /**
   * Takes the listener off the current client; does nothing until there is one.
   */
  private stopListening = () => {};
  private endpoints: Endpoints = { wsEndpoint: '', backupWsEndpoints: [] };
  private readonly news: ConnectionNews;
  /**
   * By service name. Channels are made on demand and kept through a disconnect.
   */
  private readonly channels = new Map<string, SequenceChannel>();
  /**
   * By subId. Filled by a successful create, emptied by a delete, and read by the channels through
   * `callbackOf`.
   */
  private readonly callbacks = new Map<number, PushCallback>();

  constructor(private readonly options: HalvoClientOptions) {
    // Passed as a function because the endpoints change with each `connect`, and the news must log
    // those of the moment.
    this.news = new ConnectionNews(options.notify, () => this.endpointFields());
  }

  /** Resolves once logged in. A client that exists already starts afresh, with its channels and subscriptions. */
  async connect(endpoints: Endpoints): Promise<void> {
    const start = performance.now();
    const action = this.client ? 'reconnect' : 'connect';
    // Stored before the first log call, whose fields are read from here.
    this.endpoints = endpoints;
    log.info(`${action} start`, this.endpointFields());
    if (this.client) {
      if (globalThis.IS_LATER_BUILD)
        log.info('reconnect in-place wsclient dispatch', {
          ...this.endpointFields(),
          sequenceChannelCount: this.channels.size,
        });
      // Keeps the same client object, so its event listener and the attached channels needn't be
      // set up again.
      this.client.reconnectWithEndpoints(endpoints.wsEndpoint, endpoints.backupWsEndpoints);
    } else {
      this.client = this.createClient(endpoints);
    }
    // The client is already stored while the login runs, so `disconnect` can end it meanwhile.
    // Should the wait fail, the client stays and the next `connect` takes the reconnect path.
    await this.client.waitForConnection();
    const fields = { ...endpointLogFields(this.endpointFields()), cost: costSince(start) };
    if (globalThis.IS_LATER_BUILD && action === 'connect')
      log.debug('websocket init connected successfully', fields);
    log.info(`${action} completed`, fields);
  }

  /** Also while the connection is lost: the client would come back with the old key otherwise. */
  disconnect(): void {
    const { client } = this;
    if (!client) {
      log.info('disconnect skipped because not connected', this.endpointFields());
      return;
    }
    log.info('disconnect start', this.endpointFields());
    // The field is cleared and the listener removed before the client is told, so a close that
    // follows from it isn't reported to the pages as a loss.
    this.client = undefined;
    this.stopListening();
    this.news.end();
    client.disconnect();
    // The channels stay in the map without a client until `createClient` attaches them again.
    this.channels.forEach((channel) => channel.attach(undefined));
    if (globalThis.IS_LATER_BUILD) log.info('disconnect completed', this.endpointFields());
  }

  isConnected(): boolean {
    return this.news.isOpen;
  }

  /** The address of the latest attempt, whatever became of it. */
  getConnectedWsEndpoint(): string | undefined {
    return this.client?.getEndPointStr() || undefined;
  }

  getSVCName(sql: string): string {
    return this.options.codec.packQuery(sql)?.svcName ?? '';
  }

  /** Answers 0 when the query is on its way, -1 for a text that the codec can't pack. */
  Query(
    sql: string,
    callback: (result: PushResult) => void,
    timeout: number,
    traceContext: TraceContext,
  ): number {
    const start = performance.now();
    const request = this.options.codec.packQuery(sql);
    // Comes before the check for a client, so an unpackable text gets -1 even when not connected.
    if (!request?.svcName) return -1;
    const client = this.connectedClient();
    const fields = { ...traceFields(traceContext), serviceName: request.svcName };
    const input = {
      ...fields,
      timeout,
      requestBytes: request.body.length,
      ...sqlLogFields(sql, true),
    };
    log.info('query halvo send', input);
    if (!globalThis.IS_LATER_BUILD) log.debug('query halvo input detail', input);
    client.sendAsyncMessage(
      request.svcName,
      request,
      (answer) => {
        if (globalThis.IS_LATER_BUILD && answer.ok)
          log.debug('query response received', {
            ...fields,
            psno: answer.psNo,
            bodyBytes: answer.bodyLength,
          });
        // Failed sends, short bodies and undecodable ones all become a plain result here, so the
        // callback below has one shape to handle.
        const result = this.readAnswer(answer);
        const cost = costSince(start);
        if (result.ok) {
          const slowThreshold = slowQueryThresholdMs();
          const { totalRecords, resultSet } = result.frame;
          // The cost runs from before packing to after decoding. One that equals the threshold
          // already counts as slow.
          const level = cost >= slowThreshold ? 'warn' : 'debug';
          log[level]('query response decoded', {
            ...fields,
            ...(globalThis.IS_LATER_BUILD &&
              answer.ok && { psno: answer.psNo, packBytes: answer.bodyLength, errorCode: 0, totalRecords }),
            recordCount: resultSet.recordCount,
            cost,
            slowThreshold,
          });
        } else {
          const { errorCode, errorMessage } = result;
          // `answer.ok` tells the two failures apart: true means that the answer came but couldn't
          // be read or held an error.
          log.error(answer.ok ? 'query deserialize failed' : 'query send failed', {
            ...fields,
            errorCode,
            errorMessage,
            cost,
          });
        }
        callback(result);
      },
      toSeconds(timeout),
    );
    return 0;
  }

  /**
   * Responses match the operations by index; requests are a list of their own, each naming its
   * service. The callbacks are stored before any request is sent, so that a first push finds its
   * receiver.
   */
  Subscription(operations: SubscriptionOp[]): SubscriptionOpResult[] {
    // Before the codec notes a subscription that nobody could hear of.
    if (operations.some(({ kind }) => kind === 'create')) this.connectedClient();
    const { responses, requests } = this.options.codec.sendSubRequests(operations);
    operations.forEach((operation, index) => {
      const response = responses[index];
      // A refused create leaves no callback behind.
      if (operation.kind === 'create' && response.errorCode === 0)
        this.callbacks.set(response.subId, operation.cb);
      // Goes whatever the response says, so a deleted subscription isn't called again.
      if (operation.kind === 'delete') this.callbacks.delete(operation.subId);
      logSubscriptionOp(operation, response);
    });
    requests.forEach((request) => this.channelOf(request).SendMsg(request.body));
    return responses;
  }

  private channelOf({ svcName, body }: ServiceRequest): SequenceChannel {
    const known = this.channels.get(svcName);
    if (known) return known;
    const channel = new SequenceChannel(svcName, {
      codec: this.options.codec,
      // Looked up at the time of the push, so one channel also serves subscriptions made after it.
      callbackOf: (subId) => this.callbacks.get(subId),
      notify: (eventType, data) => this.options.notify(channelEvent(eventType, data)),
    });
    this.channels.set(svcName, channel);
    if (globalThis.IS_LATER_BUILD)
      log.debug('subscription created sequence channel', { serviceName: svcName, messageBytes: body.length });
    // The client may be undefined, as when a delete follows a disconnect. The channel is in the
    // map by then, so `createClient` will attach it later.
    channel.attach(this.client);
    return channel;
  }

  /**
   * Checks only that a client exists, not that it is logged in. It throws, where `Query` returns a
   * code for a bad statement.
   */
  private connectedClient(): GatewayClient {
    if (!this.client) throw new Error(describeErrorCode(NOT_CONNECTED));
    return this.client;
  }

  private readAnswer(answer: RpcResult): PushResult {
    // A failed answer already has the shape of a failed push.
    if (!answer.ok) return answer;
    const { body, bodyLength } = answer;
    const unreadable = {
      ok: false,
      errorCode: QUERY_UNREADABLE,
      errorMessage: errorCodeMessage(QUERY_UNREADABLE),
    } as const;
    // Caught before decoding: 900 bytes read of 1000 announced can't hold the whole table.
    if (body.length < bodyLength) {
      log.warn('query response size mismatch', { readBytes: body.length, bodyBytes: bodyLength });
      return unreadable;
    }
    try {
      const { frame, errorCode, errorMessage } = deserializeTableFrame(this.options.codec.OnRsp(body), 0);
      // Without a frame the decoder's own code and message are passed on; `QUERY_UNREADABLE` is
      // for a body that makes it throw.
      return frame ? { ok: true, frame } : { ok: false, errorCode, errorMessage };
    } catch {
      return unreadable;
    }
  }

  private createClient({ wsEndpoint, backupWsEndpoints }: Endpoints): GatewayClient {
    const client = createWSClient('page', {
      endpoint: wsEndpoint,
      backupEndpoints: backupWsEndpoints,
      getSessionKey: this.options.getSessionKey,
    });
    this.stopListening = client.addTCPEventListener((event) => this.onGatewayEvent(event));
    // Channels left from an earlier client are taken over here, before the login is awaited.
    this.channels.forEach((channel) => channel.attach(client));
    return client;
  }

  private onGatewayEvent(event: ConnectionEvent): void {
    this.news.onEvent(event);
    // After a fatal event the closes are kept from the channels, just as the pages aren't told of
    // them.
    if (event.type !== 'close' || this.news.hasGivenUp) return;
    // The gateway client tells only the channels that were open.
    this.channels.forEach((channel, serviceName) => channel.onSequenceChannelClose(serviceName));
  }

  private endpointFields(): EndpointFields {
    return {
      configuredWsEndpoint: this.endpoints.wsEndpoint,
      connectedWsEndpoint: this.getConnectedWsEndpoint(),
      backupWsEndpointCount: this.endpoints.backupWsEndpoints.length,
    };
  }
}

/** The gateway counts whole seconds. */
function toSeconds(timeout: number): number {
  const milliseconds = Number.isFinite(timeout) && timeout > 0 ? timeout : DEFAULT_QUERY_TIMEOUT_MS;
  // Rounds up, so that a short timeout doesn't become 0: 400 ms gives 1 second, 1500 ms gives 2.
  return Math.ceil(milliseconds / 1000);
}

/**
 * `toFixed` returns a string; `Number` makes it a number again, in milliseconds with at most two
 * decimals.
 */
const costSince = (start: number) => Number((performance.now() - start).toFixed(2));
