/*
 * Runs the local world on a real port and checks it from outside over HTTP and WebSocket: staged
 * faults, expired sessions, the request record, the guard on its controls, and forwarding to a
 * deployment. One world serves all tests, so it is reset before each. The last test starts a
 * second world of its own, in front of a small server that plays the deployment.
 */
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { afterAll, beforeEach, expect, it } from 'vitest';
import { WebSocket, WebSocketServer } from 'ws';
import { startLocalWorld } from './server';
import { readPhone } from './world';

const STATUS = '/aggregation/api/v1/user/deactivation/status';
/**
 * Port 0 lets the system pick a free one, so the address can be put together only after the start.
 */
const world = await startLocalWorld({ port: 0, dist: 'no-such-folder' });
const address = `http://localhost:${world.port}`;

const control = (name: string, body: unknown = {}, headers = {}) =>
  fetch(`${address}/local/${name}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json', ...headers },
    body: JSON.stringify(body),
  });
/**
 * The default session is read anew at each call, so after a refresh this sends the new one.
 */
const ask = (path = STATUS, zoltsessionid = readPhone().sessionId) =>
  fetch(address + path, { headers: { zoltsessionid } });
const codeOf = async (answer: Promise<Response>) => ((await (await answer).json()) as { code: number }).code;

// Hands the promise back, so the runner waits for the reset before the test begins.
beforeEach(() => control('reset'));
afterAll(() => world.close());

it('answers with a fault as often as asked, then as usual', async () => {
  await control('faults', [{ match: '/api/*/status', status: 503, body: { code: 7 }, times: 2 }]);
  // The calls are awaited one after another, which matters: two faults are used up by the first
  // two answers, and the third gets the usual code 0.
  expect([await codeOf(ask()), await codeOf(ask()), await codeOf(ask())]).toEqual([7, 7, 0]);
  await control('faults', [{ match: '/api/', drop: true }]);
  // A dropped connection leaves `fetch` without any response, so it rejects instead of giving a
  // status.
  await expect(ask()).rejects.toThrow();
  await control('faults', [{ match: '/x', containing: 'b', status: 503 }]);
  const send = (body: string) => fetch(`${address}/x`, { method: 'POST', body });
  // Both go to the same path; only the body with a "b" meets the fault. The other falls through to
  // a path nobody serves.
  expect([(await send('abc')).status, (await send('ac')).status]).toEqual([503, 404]);
});

it('refuses an expired session until the host has made a new one', async () => {
  // Has to be kept before the refresh, to show afterwards that the old session stays refused.
  const before = readPhone().sessionId;
  await control('expire');
  expect(await codeOf(ask())).toBe(10010);
  await control('host/refresh');
  expect([await codeOf(ask()), await codeOf(ask(STATUS, before))]).toEqual([0, 10010]);
});

it('keeps a record of what the services were asked, unknown paths included', async () => {
  await ask();
  expect((await ask('/cowork/nobody?a=1')).status).toBe(404);
  const seen = await (await fetch(`${address}/local/requests?match=/cowork`)).json();
  // The list must hold exactly one entry: the first request went to another path, and the filter
  // leaves it out.
  expect(seen).toEqual([
    expect.objectContaining({ method: 'GET', path: '/cowork/nobody', query: { a: '1' } }),
  ]);
});

it('keeps other sites away from the controls', async () => {
  expect((await control('expire', {}, { origin: 'http://elsewhere.test' })).status).toBe(403);
  // The status alone wouldn't show that the session was left untouched; a working request does.
  expect(await codeOf(ask())).toBe(0);
});

it('passes streams and sockets on to a real deployment as they come', async () => {
  // Replaced once a request arrives, so the test decides when the stream ends.
  let finish = () => {};
  const deployment = createServer((request, response) => {
    response.writeHead(200, { 'content-type': 'text/event-stream' });
    request.on('data', (body: Buffer) => response.write(`data: ${request.url} ${body}\n\n`));
    finish = () => response.end('data: end\n\n');
  });
  new WebSocketServer({ server: deployment }).on('connection', (socket) =>
    socket.on('message', (text) => socket.send(`heard ${text}`)),
  );
  await new Promise<void>((resolve) => deployment.listen(0, resolve));
  const services = `http://localhost:${(deployment.address() as AddressInfo).port}`;
  const front = await startLocalWorld({ port: 0, dist: 'no-such-folder', services });

  const response = await fetch(`http://localhost:${front.port}/api/a2a?x=1`, {
    method: 'POST',
    body: 'hello',
  });
  const reader = response.body!.pipeThrough(new TextDecoderStream()).getReader();
  // The stream is still open here. If the front held data back until the end, this read would
  // never finish, as `finish` comes after it.
  expect((await reader.read()).value).toBe('data: /api/a2a?x=1 hello\n\n');
  finish();
  expect((await reader.read()).value).toBe('data: end\n\n');

  const socket = new WebSocket(`ws://localhost:${front.port}/socket`);
  // Listens before anything is sent, so the answer can't slip by.
  const heard = new Promise((resolve) => socket.on('message', (text) => resolve(String(text))));
  socket.on('open', () => socket.send('you'));
  expect(await heard).toBe('heard you');
  socket.terminate();
  await front.close();
  // `close` alone waits for open connections; ending them first lets the server stop.
  deployment.closeAllConnections();
  deployment.close();
});
