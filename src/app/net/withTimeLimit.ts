/** Aborts a call that takes longer: on a dead line requests hang for minutes. */
export async function withTimeLimit<T>(
  milliseconds: number,
  call: (signal: AbortSignal) => Promise<T>,
): Promise<T> {
  const limit = new AbortController();
  const timer = setTimeout(() => limit.abort(), milliseconds);
  try {
    return await call(limit.signal);
  } finally {
    clearTimeout(timer);
  }
}
