/*
 * Takes in the messages of one page, hands each request to the worker's connection or to the
 * page's own `ClientRequestManager`, and posts back one response. `receive` checks the message,
 * applies its log settings and waits for `answer`; whatever is thrown on the way becomes a failed
 * response. Responses and the manager's later events leave through the same `post`, which logs a
 * failed send instead of throwing.
 */
import { errorText } from '../errorText';
import { applyLogConfig } from '../logging/applyLogConfig';
import { createScopeLogger, type LogScope } from '../logging/createScopeLogger';
import type { Logger } from '../logging/createLogger';
import { isNativePolicyDiagnostic } from '../logging/logPolicy';
import type { Alive, ToWorker, WorkerResponse } from '../WorkerMessage';
import { ClientRequestManager, type PostToPage } from './ClientRequestManager';
import { RequestError } from './RequestError';
import type { WorkerConnection } from './WorkerConnection';

export interface PageOptions {
  clientId: string;
  connection: WorkerConnection;
  /** May throw. */
  postMessage: (message: unknown, transfer: Transferable[]) => void;
  /** The entry's scope; it tells the two forms of the worker apart in the log. */
  scope: LogScope;
  /** Only the shared worker hands its log records to pages. */
  logRelays?: { setOwner(enabled: boolean): void; setPageRelay(enabled: boolean): void };
}

/**
 * Belongs to the worker and not to a page, so the check is logged once however many pages connect.
 */
let hasNotedSnapshot = false;

/** What the log says of a request that failed for no reason of its own. */
const FAILURES: Partial<Record<ToWorker['type'], string>> = {
  query: 'query handle exception',
  subscribe: 'subscribe handle exception',
  getSVCName: 'get svc name failed',
  disconnect: 'disconnect request failed',
};

/** One page and its messages. */
export class PageConnection {
  readonly requestManager: ClientRequestManager;
  private readonly log: Logger;

  constructor(private readonly options: PageOptions) {
    const { clientId, connection, scope } = options;
    this.log = createScopeLogger(scope);
    // `post` can be handed over here because fields are set before the constructor's body runs,
    // and as an arrow function it keeps its `this`.
    this.requestManager = new ClientRequestManager(clientId, connection, this.post);
  }

  readonly post: PostToPage = (message, transfer = []) => {
    try {
      this.options.postMessage(message, transfer);
    } catch (error) {
      // "rpc-response" is a response, "system-event" a system event.
      const name = message.messageType.replace('rpc-', '').replace('-', ' ');
      const fields = { clientId: this.options.clientId, errorMessage: errorText(error) };
      if (globalThis.IS_LATER_BUILD && message.messageType === 'system-event') {
        const { eventType, data } = message;
        // 'connection-lost' gives "connection event broadcast failed"; a type that doesn't start
        // with 'connection' is put down to a sequence channel.
        const whose = eventType.startsWith('connection') ? 'connection' : 'sequence channel';
        const { serviceName } = data as { serviceName?: string };
        this.log.error(`${whose} event broadcast failed`, {
          ...fields,
          eventType,
          serviceName,
        });
      } else this.log.error(`send ${name} failed`, fields);
    }
  };

  /** Everything that is a request is answered once; anything else has nobody to answer. */
  async receive(message: unknown): Promise<void> {
    // null needs its own test, since its `typeof` is 'object' too.
    if (typeof message !== 'object' || message === null) {
      this.log.warn('invalid message format', { messageType: typeof message });
      return;
    }
    if (!isRequest(message)) {
      this.log.warn('unknown message type', {
        messageType: (message as { messageType?: unknown }).messageType,
      });
      return;
    }
    // Applied before the request is first logged, so that its own settings already hold for it.
    // This is why 'log-policy' needs no more than an answer.
    applyLogConfig(message.logConfig);
    this.noteSnapshot();
    const { requestId, type, upstreamRequestId } = message;
    const fields = { requestType: type, drumoRequestId: requestId, upstreamRequestId };
    this.log.trace('rpc request received', fields);
    const response: WorkerResponse = { messageType: 'rpc-response', requestId, success: true };
    try {
      // Both the call and the await are inside the try, so a synchronous throw and a rejected
      // promise end in the same failed response.
      response.data = await this.answer(message);
    } catch (error) {
      response.success = false;
      response.error = errorText(error);
      // A `RequestError` is an expected refusal: its data goes to the page and nothing is logged
      // here. Other errors are logged, and the page gets only their text.
      if (error instanceof RequestError) response.data = error.data;
      else
        this.log.error((globalThis.IS_LATER_BUILD && FAILURES[type]) || 'rpc request failed', {
          ...fields,
          errorMessage: response.error,
        });
    }
    // Stands after the try, so success and failure share this one post.
    this.post(response);
  }

  /**
   * Returns a plain value or a promise, as the handler gives it; `receive` awaits either. A case
   * that breaks ends in the error below.
   */
  private answer(request: ToWorker): unknown {
    const { connection, logRelays } = this.options;
    switch (request.type) {
      case 'ping':
        return this.alive('pong');
      case 'log-policy':
        return this.alive('log policy applied');
      case 'init':
        return connection.init(request.data);
      case 'connect':
        return connection.connect(request.requestId, request.data);
      case 'disconnect':
        return connection.disconnect();
      case 'reconnect':
        return connection.reconnect(request.data);
      case 'query':
        return this.requestManager.query(request);
      case 'subscribe':
        return this.requestManager.subscribe(request);
      case 'getSVCName':
        return this.requestManager.getSVCName(request);
      case 'shared-log-owner': {
        // Without relays the request is refused like an unknown type.
        if (!logRelays) break;
        // Only a literal true switches it on; missing data or any other value switches it off.
        const enabled = request.data?.enabled === true;
        logRelays.setOwner(enabled);
        return this.alive(`shared worker log owner ${enabled ? 'registered' : 'unregistered'}`);
      }
      case 'page-log-relay': {
        if (!logRelays) break;
        const enabled = request.data?.enabled === true;
        logRelays.setPageRelay(enabled);
        return this.alive(`shared worker page log relay ${enabled ? 'enabled' : 'disabled'}`);
      }
      default:
        // Fails the build when a request type has no case. At run time an unknown type still gets
        // here, since `isRequest` doesn't look at `type`.
        request satisfies never;
    }
    throw new RequestError(`未知请求类型: ${(request as ToWorker).type}`);
  }

  private alive(message: string): Alive {
    return { message, clientId: this.options.clientId, timestamp: Date.now() };
  }

  /** Shows once that the host's log policy has reached this worker. */
  private noteSnapshot(): void {
    // The flag stays unset while the diagnostic is off, so a later request that brings the policy
    // can still be noted.
    if (hasNotedSnapshot || !isNativePolicyDiagnostic()) return;
    hasNotedSnapshot = true;
    const { clientId, scope, logRelays } = this.options;
    createScopeLogger(`${scope}.Diagnostic`).info('diagnostic snapshot route verified', {
      type: 'diagnostic-snapshot',
      category: 'diagnostic.snapshot',
      source: 'drumo',
      runtime: logRelays ? 'sharedworker' : 'worker',
      clientId,
    });
  }
}

/**
 * Tests the envelope only; `type` and `data` are left to `answer` and its handlers.
 */
const isRequest = (message: object): message is ToWorker =>
  (message as { messageType?: unknown }).messageType === 'rpc-request';
