/** How the agent misbehaves. Each number of events counts from the beginning of a stream. */
export interface Disturbance {
  /** The line breaks. */
  cutAfterEvents?: number;
  /** The stream ends as if all were well. */
  closeAfterEvents?: number;
  /** Nothing more comes, and the line stays open. */
  silentAfterEvents?: number;
  /** Answers a stream's request in place of the stream. */
  status?: number;
  body?: unknown;
  /** How many streams it hits; without it, all until the next reset. */
  times?: number;
}

/** Long enough for what was written before to leave the machine. */
const LAST_WORDS_MS = 20;

const aborted = (signal: AbortSignal) =>
  new Promise((resolve) => signal.addEventListener('abort', resolve, { once: true }));

export async function* disturb(
  events: AsyncIterable<string>,
  { cutAfterEvents, closeAfterEvents, silentAfterEvents }: Disturbance,
  signal: AbortSignal,
): AsyncGenerator<string> {
  const reader = events[Symbol.asyncIterator]();
  try {
    for (let sent = 0; ; sent++) {
      if (sent === closeAfterEvents) return;
      if (sent === silentAfterEvents) await aborted(signal);
      if (sent === cutAfterEvents) {
        await new Promise((resolve) => setTimeout(resolve, LAST_WORDS_MS));
        throw new Error('The line was cut on request.');
      }
      const { done, value } = await reader.next();
      if (done) return;
      yield value;
    }
  } finally {
    await reader.return?.();
  }
}
