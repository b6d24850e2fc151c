/** What browsers call a broken line. */
const NETWORK_FAILURE_TEXTS = [
  'Load failed',
  'Network connection lost',
  'network error',
  'Failed to fetch',
  'Failed to load',
  'NetworkError',
  'Network request failed',
];

/** The request has got no answer. What browsers throw then is told from other errors by its text alone. */
export function isNetworkFailure(error: unknown): boolean {
  const message = String((error as { message?: unknown } | null)?.message ?? error);
  return NETWORK_FAILURE_TEXTS.some((text) => message.includes(text));
}
