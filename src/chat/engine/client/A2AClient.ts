import { NETWORK_ERROR_CODE } from '~/app/base/conversation/chatConstants';
import { wait } from '~/app/base/wait';
import {
  A2AClientError,
  A2AClientHTTPError,
  A2AClientJSONError,
  isConnectionFailure,
  isPlainAbort,
  isPreparing,
  messageOf,
} from './a2aErrors';
import { createJsonRpcRequest, randomRequestId } from './createJsonRpcRequest';
import { resultOrThrow, routingKeyOf, streamRoutingKeyOf, taskParamsOf } from './jsonRpcExchange';
import { renewSession, withSessionRenewal, type SessionRecovery } from './sessionRenewal';
import type { JsonRpcRequest, JsonRpcResponse, StreamEvent } from '../protocol/StreamEvent';
import { readText } from './readText';
import { silenceWatch } from './silenceWatch';
import { streamExchange } from './streamExchange';

type Headers = Record<string, string>;

export interface A2AClientOptions extends SessionRecovery {
  /** Its `url` is the endpoint; else `url` is. */
  agentCard?: { url: string };
  url?: string;
  fetchOptions?: RequestInit;
  /** Reconnections of a broken stream after its first attempt. */
  maxRetries?: number;
  /** Milliseconds without any data after which a request counts as lost. */
  timeout?: number;
  /** Status code of broken lines and of silence. */
  networkErrorCode?: number;
  /** Asked at every request. */
  getHeaders?: () => Headers;
  businessCode?: number | string | (() => number | string | undefined);
}

interface CallOptions {
  httpOptions?: RequestInit;
  headers?: Headers;
}

interface StreamOptions extends CallOptions {
  maxRetries?: number;
}

type Events = AsyncGenerator<StreamEvent, void, undefined>;

const RECONNECT_DELAY_MS = 2000;

async function closeReader(reader: ReadableStreamDefaultReader | undefined): Promise<void> {
  try {
    await reader?.cancel();
  } catch (error) {
    if (!messageOf(error).includes('BodyStreamBuffer was aborted')) {
      console.error('Error cancelling reader:', error);
    }
  }
}

/** Resumes the task where it is known; else there is nothing to resume and the request goes out again. */
function reconnectRequest(first: JsonRpcRequest): JsonRpcRequest {
  const task = taskParamsOf(first);
  return task ? createJsonRpcRequest('tasks/resubscribe', task) : first;
}

/** Sends requests to one agent endpoint and keeps the streams of its answers alive. */
export class A2AClient {
  readonly url: string;
  private readonly options;
  /** All three by request id. A stream keeps the id of its first request through every reconnection. */
  private readonly pendingRequests = new Map<string, AbortController>();
  private readonly streamReaders = new Map<string, ReadableStreamDefaultReader<Uint8Array>>();
  private readonly activeStreamRequestIds = new Set<string>();

  constructor(options: A2AClientOptions) {
    const url = options.agentCard?.url ?? options.url;
    if (!url) throw new Error('Must provide either agentCard or url');
    this.url = url;
    this.options = {
      maxRetries: 4,
      timeout: 30_000,
      networkErrorCode: NETWORK_ERROR_CODE,
      getHeaders: (): Headers => ({}),
      ...options,
    };
  }

  /** Speaks to the same agent, with requests of its own. */
  sibling(): A2AClient {
    return new A2AClient({ ...this.options, url: this.url });
  }

  getRequestUrl(): string {
    const { businessCode } = this.options;
    const code = Number(typeof businessCode === 'function' ? businessCode() : businessCode);
    if (!(code > 0)) return this.url;
    return `${this.url}${this.url.includes('?') ? '&' : '?'}businessCode=${code}`;
  }

  /** Nothing on any failure. */
  async sendMessage(request: JsonRpcRequest, call?: CallOptions): Promise<JsonRpcResponse | undefined> {
    try {
      return await withSessionRenewal(this.options, () => this.post(request, call));
    } catch (error) {
      console.error('sendMessage error', error);
      return undefined;
    }
  }

  getTask<Result>(request: JsonRpcRequest, call?: CallOptions): Promise<JsonRpcResponse<Result>> {
    return withSessionRenewal(this.options, () => this.post<Result>(request, call));
  }

  cancelTask<Result>(request: JsonRpcRequest, call?: CallOptions): Promise<JsonRpcResponse<Result>> {
    return withSessionRenewal(this.options, () => this.post<Result>(request, call));
  }

  setTaskCallback(
    request: JsonRpcRequest,
    call?: Pick<CallOptions, 'httpOptions'>,
  ): Promise<JsonRpcResponse> {
    return this.post(request, call);
  }

  getTaskCallback(
    request: JsonRpcRequest,
    call?: Pick<CallOptions, 'httpOptions'>,
  ): Promise<JsonRpcResponse> {
    return this.post(request, call);
  }

  /**
   * The events of one answer. A broken line is resumed through "tasks/resubscribe", so that a question whose task is
   * known is never sent twice. Nothing is sent before the first event is asked for.
   */
  sendMessageStreaming(request: JsonRpcRequest, call: StreamOptions = {}): Events {
    request.id ??= randomRequestId();
    return this.stream(request, request.id, call);
  }

  /** Ends a stream or a request quietly; true when there was one. */
  cancelRequest(id: string): boolean {
    this.activeStreamRequestIds.delete(id);
    const reader = this.streamReaders.get(id);
    const controller = this.pendingRequests.get(id);
    this.streamReaders.delete(id);
    this.pendingRequests.delete(id);
    void closeReader(reader);
    controller?.abort();
    return !!(reader || controller);
  }

  cancelAllRequests(): void {
    for (const id of [...this.activeStreamRequestIds, ...this.pendingRequests.keys()]) this.cancelRequest(id);
  }

  private async post<Result>(
    request: JsonRpcRequest,
    { httpOptions, headers }: CallOptions = {},
  ): Promise<JsonRpcResponse<Result>> {
    request.id ??= randomRequestId();
    const { id } = request;
    const { timeout, networkErrorCode, getHeaders, fetchOptions } = this.options;
    const controller = new AbortController();
    this.pendingRequests.set(id, controller);
    let timedOut = false;
    // A long answer on a slow line takes longer than any wait for nothing.
    const silence = silenceWatch(timeout, () => {
      timedOut = true;
      controller.abort();
    });
    try {
      const response = await fetch(this.getRequestUrl(), {
        method: 'POST',
        headers: {
          'Content-Type': 'application/json',
          ...getHeaders(),
          'X-Routing-Key': routingKeyOf(request),
          ...headers,
        },
        body: JSON.stringify(request),
        signal: controller.signal,
        ...fetchOptions,
        ...httpOptions,
      });
      if (!response.ok) throw new A2AClientHTTPError(response.status, response.statusText);
      return resultOrThrow<Result>(JSON.parse(await readText(response, silence.heard)));
    } catch (error) {
      // Too early a stop is expected and repeated by its caller.
      if (!(isPreparing(error) && request.method === 'tasks/cancel'))
        console.error('_sendRequest error', error);
      if (timedOut) throw new A2AClientHTTPError(networkErrorCode, 'Request timeout: no answer received');
      if (isPlainAbort(error)) throw new A2AClientError('Request was cancelled');
      if (error instanceof A2AClientError) throw error;
      if (error instanceof SyntaxError) {
        throw new A2AClientJSONError(`Failed to parse response: ${error.message}`);
      }
      throw new A2AClientHTTPError(503, `Network communication error: ${messageOf(error)}`);
    } finally {
      silence.stop();
      this.pendingRequests.delete(id);
    }
  }

  private async *stream(first: JsonRpcRequest, id: string, call: StreamOptions): Events {
    const { maxRetries = this.options.maxRetries } = call;
    this.activeStreamRequestIds.add(id);
    try {
      for (let attempt = 0; ; attempt += 1) {
        const request = attempt === 0 ? first : reconnectRequest(first);
        try {
          yield* this.attempt(request, id, call);
          return;
        } catch (error) {
          if (attempt >= maxRetries || !isConnectionFailure(error, this.options.networkErrorCode))
            throw error;
          const how = request.method === 'tasks/resubscribe' ? 'tasks/resubscribe' : 'retry';
          console.warn(
            `[A2AClient] stream disconnected, reconnecting via ${how} (attempt ${attempt + 1}/${maxRetries + 1})`,
          );
        }
        console.log('Stream disconnected, waiting 2s before reconnecting...');
        await wait(RECONNECT_DELAY_MS);
        if (!this.activeStreamRequestIds.has(id)) return;
      }
    } finally {
      this.activeStreamRequestIds.delete(id);
    }
  }

  private async *attempt(request: JsonRpcRequest, id: string, call: CallOptions): Events {
    for (let renewals = 0; ; renewals += 1) {
      let delivered = false;
      try {
        for await (const event of this.exchange(request, id, call)) {
          delivered = true;
          yield event;
        }
        return;
      } catch (error) {
        // A session that ends in the middle of an answer is no reason to ask again.
        if (delivered || !(await renewSession(this.options, error, renewals))) throw error;
        if (!this.activeStreamRequestIds.has(id)) return;
      }
    }
  }

  private exchange(request: JsonRpcRequest, id: string, { httpOptions, headers }: CallOptions): Events {
    const { timeout, networkErrorCode, getHeaders, fetchOptions } = this.options;
    const controller = new AbortController();
    this.pendingRequests.set(id, controller);
    return streamExchange({
      url: this.getRequestUrl(),
      init: {
        method: 'POST',
        headers: {
          'Content-Type': 'application/json',
          Accept: 'text/event-stream',
          ...getHeaders(),
          ...headers,
          'X-Routing-Key': streamRoutingKeyOf(request),
        },
        body: JSON.stringify(request),
        ...fetchOptions,
        ...httpOptions,
      },
      controller,
      timeout,
      networkErrorCode,
      onReader: (reader) => this.streamReaders.set(id, reader),
      onEnd: () => {
        this.pendingRequests.delete(id);
        this.streamReaders.delete(id);
      },
    });
  }
}
