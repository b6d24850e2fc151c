/*
 * Reads the body of a request and writes whatever a service answers to the response. A plain value
 * becomes a 200 reply, a Reply brings its own status and headers, and an EventStream is written
 * piece by piece until it ends or fails.
 */
import type { IncomingMessage, ServerResponse } from 'node:http';
import { EventStream, Reply, type Call } from './service';

function parseBody(bytes: Buffer, type: string): unknown {
  if (bytes.length === 0) return undefined;
  if (type.includes('json')) {
    try {
      return JSON.parse(bytes.toString()) as unknown;
    } catch {
      // Malformed JSON reaches the service as text instead of failing here.
      return bytes.toString();
    }
  }
  return /^text\/|urlencoded/.test(type) ? bytes.toString() : bytes;
}

export async function readBody(
  request: IncomingMessage,
  type = request.headers['content-type'] ?? '',
): Promise<Pick<Call, 'body' | 'bytes'>> {
  const chunks: Buffer[] = [];
  for await (const chunk of request) chunks.push(chunk as Buffer);
  const bytes = Buffer.concat(chunks);
  return { bytes, body: parseBody(bytes, type) };
}

function sendReply({ status, body, headers }: Reply, response: ServerResponse): void {
  // Text, bytes and an absent body go out as they are. All else becomes JSON, null included.
  const isRaw = body === undefined || typeof body === 'string' || body instanceof Uint8Array;
  const type = typeof body === 'string' ? 'text/plain; charset=utf-8' : 'application/octet-stream';
  // The reply's own headers come last, so they replace these defaults.
  response.writeHead(status, {
    ...(body !== undefined && { 'content-type': isRaw ? type : 'application/json; charset=utf-8' }),
    'cache-control': 'no-store',
    ...headers,
  });
  response.end(isRaw ? body : JSON.stringify(body));
}

async function sendEvents({ events, headers }: EventStream, response: ServerResponse): Promise<void> {
  response.writeHead(200, {
    'content-type': 'text/event-stream; charset=utf-8',
    'cache-control': 'no-cache',
    ...headers,
  });
  // Sends the headers at once; otherwise they would wait for the first event.
  response.flushHeaders();
  try {
    for await (const event of events) {
      // Leaving the loop also ends the iterator, so its source stops when the client has gone.
      if (response.destroyed) return;
      response.write(event);
    }
    response.end();
  } catch {
    // How a service breaks its own stream off.
    response.destroy();
  }
}

export function send(answer: unknown, response: ServerResponse): void | Promise<void> {
  if (answer instanceof EventStream) return sendEvents(answer, response);
  return sendReply(answer instanceof Reply ? answer : new Reply(200, answer), response);
}
