import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { A2AClient, type A2AClientOptions } from './A2AClient';
import { createJsonRpcRequest } from './createJsonRpcRequest';
import type { StreamEvent } from '../protocol/StreamEvent';

type Answer = (init: RequestInit) => Response | Promise<Response>;

/** What arrived: method, params and time in seconds. */
let calls: { method: string; params: unknown; id: string; at: number }[];

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  for (const level of ['log', 'warn', 'error'] as const) vi.spyOn(console, level).mockReturnValue();
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

function clientFor(answers: Answer[], options: Partial<A2AClientOptions> = {}) {
  calls = [];
  vi.stubGlobal('fetch', async (_url: string, init: RequestInit) => {
    const { method, params, id } = JSON.parse(String(init.body));
    const answer = answers[Math.min(calls.length, answers.length - 1)];
    calls.push({ method, params, id, at: Math.round(Date.now() / 1000) });
    return answer(init);
  });
  return new A2AClient({ url: '/agent', ...options });
}

const rejectOnAbort = (signal: AbortSignal | null | undefined, reject: (error: Error) => void) =>
  signal?.addEventListener('abort', () =>
    reject(new DOMException('The operation was aborted.', 'AbortError')),
  );

const neverAnswers: Answer = ({ signal }) =>
  new Promise((_resolve, reject) => {
    rejectOnAbort(signal, reject);
  });

/** Sends its events, then closes, breaks off or falls silent. */
const streams =
  (events: unknown[], end: 'close' | 'break' | 'silence' = 'close'): Answer =>
  ({ signal }) => {
    const body = new ReadableStream({
      async start(controller) {
        rejectOnAbort(signal, (error) => controller.error(error));
        for (const event of events) {
          controller.enqueue(new TextEncoder().encode(`data: ${JSON.stringify(event)}\n\n`));
        }
        // What is still queued is lost when a line breaks: let it be read first.
        await new Promise((resolve) => setTimeout(resolve, 10));
        if (end === 'close' && !signal?.aborted) controller.close();
        if (end === 'break') controller.error(new TypeError('network error'));
      },
    });
    return new Response(body, { headers: { 'Content-Type': 'text/event-stream' } });
  };

const answers =
  (body: unknown, init: ResponseInit = {}): Answer =>
  () =>
    new Response(typeof body === 'string' ? body : JSON.stringify(body), {
      headers: { 'Content-Type': 'application/json' },
      ...init,
    });

const question = (taskId?: string) =>
  createJsonRpcRequest('message/stream', { message: { taskId, contextId: 'c' } });

/** Reads a stream to its end: the results, and how it failed. */
async function collect(events: AsyncIterable<StreamEvent>) {
  const results: unknown[] = [];
  let failure: unknown;
  const done = (async () => {
    for await (const { result } of events) results.push(result);
  })().catch((error: unknown) => {
    failure = error;
  });
  await vi.advanceTimersByTimeAsync(300_000);
  await done;
  return { results, failure };
}

it('resumes a broken answer as one sequence, and sends the question once', async () => {
  const client = clientFor([
    streams([{ result: 1 }], 'break'),
    streams([{ result: 2 }], 'silence'),
    streams([{ result: 3 }]),
  ]);
  const { results, failure } = await collect(client.sendMessageStreaming(question('t')));
  expect({ results, failure }).toEqual({ results: [1, 2, 3], failure: undefined });
  expect(calls.map(({ method, at }) => [method, at])).toEqual([
    ['message/stream', 0],
    ['tasks/resubscribe', 2],
    // 30 seconds of silence, noticed within one more, and the 2 seconds before each attempt.
    ['tasks/resubscribe', 34],
  ]);
  expect(calls[1].params).toEqual({ id: 't', contextId: 'c' });
  expect(new Set(calls.map(({ id }) => id)).size).toBe(3);
});

it('sends a question without a task again as it was', async () => {
  const request = question();
  await collect(clientFor([streams([], 'break'), streams([])]).sendMessageStreaming(request));
  expect(calls.map(({ method, id }) => [method, id])).toEqual([
    ['message/stream', request.id],
    ['message/stream', request.id],
  ]);
});

const quota = { errorCode: 20012, index: 'FUSE' };

it.each<[string, Answer, number, object]>([
  ['a dead line', neverAnswers, 5, { statusCode: 99901, message: 'Heartbeat timeout: no data received' }],
  ['HTTP 503', answers('', { status: 503 }), 5, { statusCode: 503 }],
  ['HTTP 500', answers('', { status: 500, statusText: 'Oh' }), 1, { statusCode: 500, message: 'Oh' }],
  ['HTTP 401 without a way to renew', answers('', { status: 401 }), 1, { statusCode: 401 }],
  ['an exhausted quota', answers(quota, { status: 429 }), 1, { statusCode: 429, isFuseQuotaExceeded: true }],
  [
    'a quota code as text',
    answers({ ...quota, errorCode: '20012' }, { status: 429 }),
    1,
    { isFuseQuotaExceeded: false },
  ],
  ['an error event', streams([{ error: { message: 'No' } }]), 1, { code: -32603, message: 'No' }],
  ['an answer that is no JSON', answers('<html>'), 1, { name: 'A2AClientJSONError' }],
])('gives up on %s after the right number of attempts', async (_name, answer, attempts, expected) => {
  const { failure } = await collect(clientFor([answer]).sendMessageStreaming(question('t')));
  expect(calls).toHaveLength(attempts);
  expect(failure).toMatchObject(expected);
});

it('takes a plain answer for one event', async () => {
  const { results } = await collect(
    clientFor([answers({ result: null })]).sendMessageStreaming(question('t')),
  );
  expect(results).toEqual([null]);
});

it.each([
  ['before the answer begins', neverAnswers, 1000],
  ['while it streams', streams([{ result: 1 }], 'silence'), 1000],
  ['between two attempts', streams([], 'break'), 1000],
])('ends quietly when it is cancelled %s', async (_name, answer, after) => {
  const client = clientFor([answer]);
  const request = question('t');
  setTimeout(() => client.cancelRequest(request.id), after);
  const { failure } = await collect(client.sendMessageStreaming(request));
  expect({ failure, attempts: calls.length }).toEqual({ failure: undefined, attempts: 1 });
});

it('repeats a request with a renewed session, twice at most', async () => {
  const recoverSession = vi.fn(async () => true);
  const client = clientFor([answers('', { status: 401 })], { recoverSession });
  const request = createJsonRpcRequest('tasks/get', { id: 't' });
  await expect(client.getTask(request)).rejects.toMatchObject({ statusCode: 401 });
  expect(calls.map(({ id }) => id)).toEqual([request.id, request.id, request.id]);
  expect(recoverSession).toHaveBeenCalledTimes(2);
});

it('reads a long reply to its end, however slow the line', async () => {
  const pieces = ['{"result":', '"茅', '台"}'].map((piece) => new TextEncoder().encode(piece));
  const slowly: Answer = () =>
    new Response(
      new ReadableStream({
        async pull(controller) {
          await new Promise((resolve) => setTimeout(resolve, 25_000));
          const piece = pieces.shift();
          if (piece) controller.enqueue(piece);
          else controller.close();
        },
      }),
    );
  const reply = clientFor([slowly]).getTask(createJsonRpcRequest('tasks/get', { id: 't' }));
  await vi.advanceTimersByTimeAsync(120_000);
  expect(await reply).toEqual({ result: '茅台' });
});

it('gives up on a plain request after 30 seconds', async () => {
  const call = clientFor([neverAnswers]).cancelTask(createJsonRpcRequest('tasks/cancel', { id: 't' }));
  const failure = expect(call).rejects.toMatchObject({ statusCode: 99901 });
  await vi.advanceTimersByTimeAsync(30_000);
  await failure;
});

it.each([
  [undefined, '/agent'],
  [-1, '/agent'],
  ['438', '/agent?businessCode=438'],
  [() => 4438, '/agent?businessCode=4438'],
])('names the business %s', (businessCode, url) => {
  expect(new A2AClient({ url: '/agent', businessCode }).getRequestUrl()).toBe(url);
});
