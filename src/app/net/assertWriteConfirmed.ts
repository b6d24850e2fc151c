const ACCEPTED_CODES: readonly unknown[] = [0, 200, '0', '200'];

/** Hands the reply on only when the service says in so many words that it has written; silence is no yes. */
export function assertWriteConfirmed<T>(reply: T): T & object {
  if (typeof reply === 'object' && reply !== null && !Array.isArray(reply)) {
    const { code, success, error, data } = reply as Record<'code' | 'success' | 'error' | 'data', unknown>;
    const hasGoodCode = ACCEPTED_CODES.includes(code);
    const contradicts =
      ('code' in reply && !hasGoodCode) ||
      ('success' in reply && success !== true) ||
      error ||
      data === false;
    if (!contradicts && (hasGoodCode || success === true)) return reply;
  }
  throw new Error('Write response did not confirm success');
}
