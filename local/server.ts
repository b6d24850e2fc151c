/*
 * Runs one HTTP server on the loopback address that plays the application's whole origin: the
 * phone page, the built files under `BASE`, the `/local/` controls, and for other paths either the
 * local services or a real deployment. HTTP requests go through `answer`, which picks a branch by
 * path; WebSocket upgrades go through `openSocket`, which follows the same split. Where a local
 * handler is found, both give it a `Call` whose common part comes from `describe`.
 * `startLocalWorld` resolves once the port is bound and hands back the address and a `close`.
 */
import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import { setTimeout as sleep } from 'node:timers/promises';
import { WebSocketServer } from 'ws';
import { readBody, send } from './answer';
import { builtFiles } from './builtFiles';
import { controls } from './controls';
import { forwardTo } from './forward';
import { withHost } from './host/withHost';
import { loadServices, routeServices } from './routes';
import { Reply, type Call } from './service';
import { recordRequest, servicePath, takeFault, type Fault } from './traffic';
import { readPhone, userOfSession } from './world';

const BASE = '/Zolt.A2A.OrvexChat.App';
/** What stands at "/": a phone, drawn by `phoneWindow.ts`, with the application in it. */
const PHONE = `<!doctype html><html lang="en"><head><meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, viewport-fit=cover">
<title>Orvex</title><link rel="icon" href="${BASE}/favicon.ico"></head><body></body></html>`;

interface Options {
  /** 0 takes a free one. */
  port: number;
  /** Folder of the built application. */
  dist: string;
  /** Address of a real deployment that answers in place of the local services. */
  services?: string;
}

/**
 * The headers are tried in order, then the query. `find(Boolean)` skips an empty header, and ''
 * means that no session is named, which `callService` tests as falsy.
 */
function sessionOf({ headers }: IncomingMessage, query: URLSearchParams): string {
  const named = ['zolt.sessionid', 'zoltsessionid', 'agentsessionid'].map((name) => headers[name]);
  return named.find(Boolean)?.toString() ?? query.get('zolt.sessionid') ?? '';
}

/** Other sites that are open in the same browser must not reach the controls. */
const isForeign = ({ headers }: IncomingMessage) =>
  headers.origin !== undefined && headers.origin !== `http://${headers.host}`;

/**
 * Bytes are recorded as text, cut after 10,000 of them; a parsed or textual body goes in whole. Of
 * a query name that occurs twice only the last value stays, because `Object.fromEntries`
 * overwrites.
 */
function note(request: IncomingMessage, url: URL, body?: unknown): void {
  recordRequest({
    method: request.method ?? 'GET',
    path: url.pathname,
    query: Object.fromEntries(url.searchParams),
    headers: request.headers,
    body: Buffer.isBuffer(body) ? body.toString('utf8', 0, 10_000) : body,
  });
}

/**
 * Fills the body fields of a socket's `Call`, which has no request body to read.
 */
const noContent = { body: undefined, bytes: Buffer.alloc(0) };

/** True when the fault has settled the request; one that only waits lets it go on. */
async function suffer(fault: Fault | undefined, response: ServerResponse): Promise<boolean> {
  if (!fault) return false;
  // Waiting comes first, so one fault can both delay and then drop or answer. A fault with a body
  // but no status is sent as 200.
  if (fault.delayMs) await sleep(fault.delayMs);
  if (fault.drop) response.destroy();
  else if (fault.status !== undefined || fault.body !== undefined)
    await send(new Reply(fault.status ?? 200, fault.body), response);
  else return false;
  return true;
}

/** The application and its outside world on one origin. There is one such world in a process. */
export async function startLocalWorld({ port, dist, services: address }: Options) {
  const services = await loadServices();
  const { findHandler, findSocket } = routeServices([...services, controls(services)]);
  const deployment = address ? forwardTo(address) : undefined;
  const files = builtFiles(dist, {
    '/index.html': (html, query) =>
      withHost(html, query, query.get('host') === 'wechat' ? 'wechatBrowser' : 'main'),
    '/orvex-info/qelm-ios.html': (html, query) => withHost(html, query, 'reportPage'),
  });
  const upgrader = new WebSocketServer({ noServer: true });

  function describe(request: IncomingMessage, url: URL): Omit<Call, 'params' | 'signal' | 'body' | 'bytes'> {
    return {
      method: request.method ?? 'GET',
      path: servicePath(url.pathname),
      query: url.searchParams,
      headers: request.headers,
      user: userOfSession(sessionOf(request, url.searchParams)) ?? null,
    };
  }

  async function callService(
    request: IncomingMessage,
    response: ServerResponse,
    url: URL,
    content: Awaited<ReturnType<typeof readBody>>,
  ) {
    const call = { ...describe(request, url), ...content };
    // `describe` gives a null user both for no session and for an unknown one. Only a request that
    // names a session without a user ends here; one that names none goes on, and the handler
    // decides, for instance through `signedIn`.
    if (!call.user && sessionOf(request, url.searchParams)) {
      const expired = { code: 10010, success: false, message: 'The session has expired.' };
      // Agents speak JSON-RPC, where failures have a place of their own.
      return send(
        call.path === '/api/a2a' || call.path.endsWith('.Agent/')
          ? { jsonrpc: '2.0', id: null, error: expired }
          : expired,
        response,
      );
    }
    const found = findHandler(call.method, call.path);
    if (!found)
      return send(new Reply(404, { code: 404, message: `No service answers ${call.path}.` }), response);
    const left = new AbortController();
    // `close` also fires after a complete answer. `writableFinished` tells the cases apart, so the
    // signal aborts only when the connection ends before the answer is out.
    response.on('close', () => response.writableFinished || left.abort());
    return send(await found.target({ ...call, params: found.params, signal: left.signal }), response);
  }

  function servePage(request: IncomingMessage, response: ServerResponse, url: URL) {
    // A plain browser has no host to ask: its session stands in the address. Whoever a provider sends back has none there.
    const { searchParams } = url;
    const isGiven = searchParams.has('zolt.sessionid') || searchParams.has('state');
    if (!deployment && searchParams.get('host') === 'none' && !isGiven) {
      // `searchParams` belongs to `url`, so setting the session here changes `url.search` below.
      // The redirected request then has `isGiven` true and isn't redirected again.
      searchParams.set('zolt.sessionid', readPhone().sessionId);
      return void response.writeHead(302, { location: url.pathname + url.search }).end();
    }
    // The slice keeps the slash after `BASE`: `/Zolt.A2A.OrvexChat.App/index.html` becomes
    // `/index.html`, the form of the keys given to `builtFiles`.
    return files(request, response, decodeURI(url.pathname.slice(BASE.length)), searchParams);
  }

  async function answer(request: IncomingMessage, response: ServerResponse) {
    const url = new URL(request.url ?? '/', 'http://localhost');
    const path = url.pathname;
    // Faults are looked up only in branches that call this, so "/", the bare `BASE` and `/local/`
    // paths outside `/local/host/` are out of their reach.
    const fault = (body?: string) => suffer(takeFault(request.method ?? 'GET', path, body), response);
    if (path === '/' || path === BASE) {
      // With `host=none` or `host=wechat` there is no phone around the application: "/" redirects
      // to it and keeps the query. The bare `BASE` takes the same redirect to gain its slash.
      if (path === '/' && !['none', 'wechat'].includes(url.searchParams.get('host') ?? ''))
        return void response
          .writeHead(200, { 'content-type': 'text/html; charset=utf-8' })
          .end(await withHost(PHONE, url.searchParams, 'phoneWindow'));
      return void response.writeHead(302, { location: `${BASE}/${url.search}` }).end();
    }
    if (path.startsWith('/local/')) {
      if (isForeign(request)) return send(new Reply(403), response);
      if (path.startsWith('/local/host/') && (await fault())) return undefined;
      return callService(request, response, url, await readBody(request, 'json'));
    }
    if (path.startsWith(`${BASE}/`)) return (await fault()) || servePage(request, response, url);
    if (deployment) {
      // Recorded without a body: reading it here would use up the stream that `deployment.request`
      // still needs.
      note(request, url);
      return (await fault()) || deployment.request(request, response);
    }
    // The body is read before the fault is looked up, because `takeFault` gets its text. Recording
    // comes before the fault too, so a request that a fault settles is still on record.
    const content = await readBody(request);
    note(request, url, content.body);
    return (await fault(content.bytes.toString())) || callService(request, response, url, content);
  }

  // Sockets under `/local/` are not recorded, meet no faults and stay here even when a deployment
  // answers the rest.
  async function openSocket(request: IncomingMessage, stream: Duplex, head: Buffer) {
    const url = new URL(request.url ?? '/', 'http://localhost');
    const isLocal = url.pathname.startsWith('/local/');
    if (!isLocal) note(request, url);
    const fault = isLocal ? undefined : takeFault('GET', url.pathname);
    if (fault?.delayMs) await sleep(fault.delayMs);
    // No handshake has taken place yet, so a fault's status is not sent: like `drop`, it just ends
    // the connection.
    if ((isLocal && isForeign(request)) || fault?.drop || fault?.status) return void stream.destroy();
    if (deployment && !isLocal) return deployment.socket(request, stream, head);
    const call = describe(request, url);
    const found = findSocket('GET', call.path);
    // Before the upgrade there is no response object, only the raw stream, so the status line is
    // written by hand. The empty line ends the head.
    if (!found) return void stream.end('HTTP/1.1 404 Not Found\r\n\r\n');
    return upgrader.handleUpgrade(request, stream, head, (socket) => {
      const left = new AbortController();
      socket.on('close', () => left.abort());
      found.target(socket, { ...call, ...noContent, params: found.params, signal: left.signal });
    });
  }

  const server = createServer((request, response) => {
    // `createServer` ignores the promise of its listener. Without this catch a rejection would be
    // unhandled, which by default ends a Node process.
    answer(request, response).catch((error: unknown) => {
      // The page that left in the middle of its own request needs no answer.
      if (response.destroyed) return;
      console.error(`${request.method} ${request.url?.split('?')[0]}:`, error);
      // Once the headers are out, no status can be sent any more; breaking the connection is what
      // still shows the page a failure.
      if (response.headersSent) response.destroy();
      else void send(new Reply(500, { code: 500, message: String(error) }), response);
    });
  });
  server.on('upgrade', (request, stream, head) => {
    // A stream that emits `error` without a listener throws, which would take the whole process
    // down when a page breaks off.
    stream.on('error', () => stream.destroy());
    openSocket(request, stream, head).catch(() => stream.destroy());
  });
  // A port that is already taken arrives as an `error` event, which this turns into a rejection of
  // `startLocalWorld`.
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, '127.0.0.1', resolve);
  });
  // Read after listening, since port 0 gets its real number only then.
  const taken = (server.address() as AddressInfo).port;

  async function close(): Promise<void> {
    // `closeAllConnections` leaves upgraded sockets alone, so the WebSocket clients are ended
    // here. `server.close` refuses new connections at once but calls back only when the open ones
    // are gone, hence it starts before they are cut and is awaited after.
    upgrader.clients.forEach((client) => client.terminate());
    const closed = new Promise((resolve) => server.close(resolve));
    server.closeAllConnections();
    await closed;
  }
  return { url: `http://localhost:${taken}${BASE}/`, port: taken, close };
}
