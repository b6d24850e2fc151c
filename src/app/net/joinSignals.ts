/**
 * One signal that aborts with the first of several. The oldest web views have no `AbortSignal.any`. Call `release`
 * when the work is done: some of these signals live as long as the page.
 */
export function joinSignals(signals: readonly (AbortSignal | null | undefined)[]): {
  signal: AbortSignal | undefined;
  release: () => void;
} {
  const present = signals.filter((signal) => !!signal);
  if (present.length < 2) return { signal: present[0], release: () => undefined };
  const joined = new AbortController();
  const abort = (event: Event) => joined.abort((event.target as AbortSignal).reason);
  const aborted = present.find((signal) => signal.aborted);
  if (aborted) joined.abort(aborted.reason);
  for (const signal of present) signal.addEventListener('abort', abort);
  return {
    signal: joined.signal,
    release: () => present.forEach((signal) => signal.removeEventListener('abort', abort)),
  };
}
