/** What to tell the reader; "" for what the platform throws, which is in English and tells of its own affairs. */
export const failureText = (error: unknown): string =>
  error instanceof Error && error.constructor === Error ? error.message : '';
