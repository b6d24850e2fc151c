const USUAL_LIMIT_MS = 30_000;

/** Aborts a call that takes longer: on a dead line requests hang for minutes, and whoever waits can't go on. */
export async function withTimeLimit<T>(
  call: (signal: AbortSignal) => Promise<T>,
  milliseconds = USUAL_LIMIT_MS,
): Promise<T> {
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(), milliseconds);
  try {
    return await call(limit.signal);
  } finally {
    clearTimeout(timer);
  }
}
