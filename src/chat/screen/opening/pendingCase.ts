let pending = '';

/** The conversation with this id opens next: it is replayed as if it were being answered now. */
export const setPendingCase = (contextId: string): void => void (pending = contextId);

/** Once; "" when nothing waits. */
export function takePendingCase(): string {
  const contextId = pending;
  pending = '';
  return contextId;
}
