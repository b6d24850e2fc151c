/*
 * Passes HTTP requests and WebSocket upgrades on to one deployment, with headers that name its own
 * origin. Both handlers build their call with the same helper, which leaves it open: one pipes the
 * body into it, the other ends it at once. Plain answers are streamed back, while an upgrade joins
 * the two raw sockets in both directions.
 */
import http, { type IncomingMessage, type ServerResponse } from 'node:http';
import https from 'node:https';
import type { Duplex } from 'node:stream';

/** Sends service calls on to a real deployment, which sees them as its own page's. */
export function forwardTo(address: string) {
  const { origin, protocol, host } = new URL(address);
  const send = protocol === 'https:' ? https.request : http.request;

  function outgoing({ method, url = '/', headers }: IncomingMessage) {
    // `host` must follow the spread to win over the page's own. `origin` and `referer` are
    // replaced only where the browser sent them.
    const own = {
      ...headers,
      host,
      ...(headers.origin && { origin }),
      ...(headers.referer && { referer: `${origin}/` }),
    };
    return send(origin + url, { method, headers: own });
  }

  /** Bytes go through as they come, so that event streams stay live. */
  function request(incoming: IncomingMessage, response: ServerResponse): void {
    const call = outgoing(incoming);
    call.on('response', (answer) => {
      response.writeHead(answer.statusCode ?? 502, answer.rawHeaders);
      // Otherwise Node would hold the head back until the first bytes of the body, and a quiet
      // event stream would seem unopened.
      response.flushHeaders();
      answer.on('error', () => response.destroy());
      answer.pipe(response);
    });
    call.on('error', (error) => {
      // A head can be sent only once; after that, cutting the connection is the one way left to
      // show the failure.
      if (response.headersSent) return void response.destroy();
      response
        .writeHead(502, { 'content-type': 'text/plain' })
        .end(`${origin} can't be reached: ${error.message}`);
    });
    response.on('close', () => call.destroy());
    incoming.pipe(call);
  }

  function socket(incoming: IncomingMessage, page: Duplex, head: Buffer): void {
    const call = outgoing(incoming);
    const join = (answer: IncomingMessage, service: Duplex, first: Buffer) => {
      page.write(headText(answer));
      page.write(first);
      // `head` holds what the page sent right behind its upgrade request; it has to go out before
      // the pipes start.
      service.write(head);
      service.on('error', () => page.destroy());
      page.on('error', () => service.destroy());
      service.pipe(page).pipe(service);
    };
    call.on('upgrade', join);
    call.on('response', (answer) => {
      page.write(headText(answer));
      answer.pipe(page);
    });
    call.on('error', () => page.destroy());
    call.end();
  }

  return { request, socket };
}

/**
 * `rawHeaders` alternates names and values, so even places start a line. The two empty strings at
 * the end make the blank line that closes the head.
 */
function headText({ statusCode, statusMessage, rawHeaders }: IncomingMessage): string {
  const lines = rawHeaders.flatMap((name, index) => (index % 2 ? [] : `${name}: ${rawHeaders[index + 1]}`));
  return [`HTTP/1.1 ${statusCode} ${statusMessage}`, ...lines, '', ''].join('\r\n');
}
