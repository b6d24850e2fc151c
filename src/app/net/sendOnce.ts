import { hasNewSession, isSessionError, presentSession } from './sessionRecovery';

/**
 * For what must not be sent twice, since nobody knows how far the first one has got: it keeps its outcome, and a
 * session that has run out is renewed for the user's next try.
 */
export async function sendOnce<T>(send: () => Promise<T>, source: string): Promise<T> {
  const sent = presentSession();
  const renew = async (outcome: unknown) => {
    if (isSessionError(outcome)) await hasNewSession(sent, { source, error: outcome });
  };
  try {
    const reply = await send();
    await renew(reply);
    return reply;
  } catch (error) {
    await renew(error);
    throw error;
  }
}
