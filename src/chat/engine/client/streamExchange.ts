import { isNetworkFailure } from '~/app/net/isNetworkFailure';
import {
  A2AClientError,
  A2AClientHTTPError,
  A2AClientJSONError,
  isStreamAbort,
  messageOf,
} from './a2aErrors';
import { eventReader } from './eventReader';
import { httpFailure, resultOrThrow } from './jsonRpcExchange';
import { readText } from './readText';
import { silenceWatch } from './silenceWatch';
import type { StreamEvent } from '../protocol/StreamEvent';

interface StreamExchange {
  url: string;
  init: RequestInit;
  controller: AbortController;
  timeout: number;
  networkErrorCode: number;
  onReader: (reader: ReadableStreamDefaultReader<Uint8Array>) => void;
  onEnd: () => void;
}

function* singleEvent(text: string): Generator<StreamEvent> {
  let answer: unknown;
  try {
    answer = JSON.parse(text);
  } catch (error) {
    throw new A2AClientJSONError(`Failed to parse non-stream response: ${messageOf(error)}`);
  }
  const event = resultOrThrow(answer) as StreamEvent | null;
  if (event?.result !== undefined) yield event;
}

/** One request and the events of its answer. An abort ends it quietly, silence as a broken line. */
export async function* streamExchange({
  url,
  init,
  controller,
  timeout,
  networkErrorCode,
  onReader,
  onEnd,
}: StreamExchange): AsyncGenerator<StreamEvent, void, undefined> {
  let timedOut = false;
  // Watches the wait for the answer's head too: a dead line may swallow the request itself.
  const silence = silenceWatch(timeout, () => {
    timedOut = true;
    console.warn('Heartbeat timeout, aborting request');
    controller.abort();
  });
  try {
    const response = await fetch(url, { ...init, signal: controller.signal });
    silence.heard();
    if (!response.ok) throw await httpFailure(response);
    if (!response.body) throw new A2AClientHTTPError(503, 'Response body is null');
    if (!response.headers.get('Content-Type')?.includes('text/event-stream')) {
      yield* singleEvent(await readText(response, silence.heard));
      return;
    }
    const reader = response.body.getReader();
    onReader(reader);
    const decoder = new TextDecoder();
    const read = eventReader();
    for (;;) {
      const { done, value } = await reader.read();
      if (done) return;
      silence.heard();
      for (const event of read(decoder.decode(value, { stream: true }))) {
        yield resultOrThrow(event) as StreamEvent;
        silence.heard();
      }
    }
  } catch (error) {
    if (timedOut) throw new A2AClientHTTPError(networkErrorCode, 'Heartbeat timeout: no data received');
    if (isStreamAbort(error)) return;
    if (error instanceof A2AClientError) throw error;
    throw new A2AClientHTTPError(
      isNetworkFailure(error) ? networkErrorCode : 503,
      `Network communication error: ${messageOf(error)}`,
    );
  } finally {
    silence.stop();
    onEnd();
    // A consumer that stops early would leave the line open.
    controller.abort();
  }
}
