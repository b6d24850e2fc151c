import type { IncomingHttpHeaders } from 'node:http';
import type { WebSocket } from 'ws';
import type { User } from './world';

/** One request as a service sees it. */
export interface Call {
  method: string;
  /** Without the gateway's prefix: `/aggregation/api/x` arrives as `/api/x`. */
  path: string;
  /** What the route's `:names` matched, decoded. */
  params: Record<string, string>;
  query: URLSearchParams;
  headers: IncomingHttpHeaders;
  /** JSON as parsed, forms and other texts as text, anything else as bytes; undefined without a body. */
  body: unknown;
  /** The body as it came. */
  bytes: Buffer;
  /** Whose session the request carries, null without one; `signedIn` answers for services that need one. */
  user: User | null;
  /** Aborted when the page goes away. */
  signal: AbortSignal;
}

/** What a handler returns is sent as JSON; this class sends anything else. */
export class Reply {
  constructor(
    readonly status: number,
    readonly body: unknown = undefined,
    readonly headers: Record<string, string> = {},
  ) {}
}

/** An event stream, or any other one: what the generator yields goes out as it stands, at once. When it throws, the connection breaks off. */
export class EventStream {
  constructor(
    readonly events: AsyncIterable<string | Uint8Array>,
    readonly headers: Record<string, string> = {},
  ) {}
}

export type Handler = (call: Call) => unknown;

/** For services that need a session. An expired one never gets here: the server answers it for all. */
export const signedIn =
  (handler: (call: Call, user: User) => unknown): Handler =>
  (call) =>
    call.user ? handler(call, call.user) : new Reply(401, { code: 401, message: 'Sign in first.' });

/**
 * One service of the outside world. Every file in local/services/ exports one as `service`; the server finds
 * them by itself. Keys of `routes` are "METHOD /path/:name"; a last segment `*` matches the rest.
 */
export interface Service {
  routes: Record<string, Handler>;
  /** WebSocket paths. */
  sockets?: Record<string, (socket: WebSocket, call: Call) => void>;
  /** Back to the seeded state. */
  reset?: () => void;
}
