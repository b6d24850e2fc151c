/** The key that a page handed over, as the login asks for it. */
export interface SessionCredentials {
  SessionKey: string;
  KeyType: number;
}

export interface GatewayOptions {
  /** Address of the main gateway, scheme and path included. */
  endpoint: string;
  /** Asked anew at every login, so that a changed key counts from the next one on. */
  getSessionKey: () => SessionCredentials;
  /** Further gateways, tried in this order after the main one. */
  backupEndpoints?: string[];
}

/** Why the client gave up. It stays down until `reconnectWithEndpoints`. */
export interface ConnectionFatalEvent {
  reason: 'auth_failed' | 'connect_exhausted' | 'manual_disconnect';
  /** The gateway's own code; only a refused login has one. */
  errorCode?: number;
  errorMessage: string;
  /** The address in use when it happened. */
  endpoint: string;
  configuredWsEndpoint: string;
  retryable: false;
  canManualReconnect: true;
}

export type ConnectionEvent =
  /** Logged in, for the first time or again. */
  | { type: 'open' }
  | { type: 'close' }
  | { type: 'fatal'; fatal: ConnectionFatalEvent }
  /** Follows "fatal" when the gateway refused the session key. */
  | { type: 'authfail'; fatal: ConnectionFatalEvent };

export interface GatewayRequest {
  /** What the codec made; copied into the packet when it is sent. */
  body: Uint8Array;
  /** Travels on the service's sequence channel: a subscription, not a query. */
  sequence?: boolean;
}

/** Codes of a failed request that the client gives itself; all others are the gateway's. */
export const RPC_TIMED_OUT = -21;
export const RPC_CONNECTION_CLOSED = -22;

export type RpcResult =
  | {
      ok: true;
      psNo: number;
      /** A view into the received packet. */
      body: Uint8Array;
      /** What the packet announced; `body` is shorter when the packet was cut on its way. */
      bodyLength: number;
    }
  | { ok: false; errorCode: number; errorMessage: string };

export type RpcResultCallback = (result: RpcResult) => void;

/** Hears of one service's sequence channel. Names come as the gateway wrote them, in lower case. */
export interface ChannelListener {
  onSequenceChannelOpen(name: string): void;
  onSequenceChannelClose(name: string): void;
  /** `data` is a view into the received packet. */
  onPushMessage(name: string, data: Uint8Array): void;
}

/** What the market-data client and its sequence channels see of the connection to the gateway. */
export interface GatewayClient {
  /** Returns the function that removes the listener again. */
  addTCPEventListener(listener: (event: ConnectionEvent) => void): () => void;
  /** Resolves once logged in; fails with the fatal event's text once the client has given up. */
  waitForConnection(): Promise<void>;
  /** Waits in the queue until logged in; the time-out (5 s unless given) runs from the sending. */
  sendAsyncMessage(
    serviceName: string,
    request: GatewayRequest,
    callback: RpcResultCallback,
    timeoutSeconds?: number,
  ): void;
  /** Asks the gateway to open the service's channel; its listener hears when it is open. */
  openSequenceChannel(serviceName: string): void;
  /** One listener per service; a later one takes its place. */
  registerSequenceChannelEvent(serviceName: string, listener: ChannelListener): void;
  /** Drops the socket and starts afresh at once, also after a fatal event. Channels and queue stay. */
  reconnectWithEndpoints(endpoint: string, backupEndpoints?: string[]): void;
  disconnect(): void;
  /** The address of the latest connection attempt, "" before the first. */
  getEndPointStr(): string;
}
