import { getAccountScope, isAccountScopeCurrent } from '~/app/net/accountScope';
import { isStillPresent, presentUser } from '~/app/net/presentUser';

let unsent: { words: string; writer: ReturnType<typeof presentUser> } | undefined;

/**
 * Begins with a message box and ends with it. Another account sets the whole screen up anew, also when only the name of
 * the same user has come: what he had typed then waits for the next box.
 */
export function keepUnsentWords(read: () => string): () => void {
  const scope = getAccountScope();
  const writer = presentUser();
  return () => {
    const words = isAccountScopeCurrent(scope) ? '' : read();
    if (words) unsent = { words, writer };
  };
}

/** For a new message box; "" when nothing waits for who is there now. */
export function takeUnsentWords(): string {
  const words = unsent && isStillPresent(unsent.writer) ? unsent.words : '';
  unsent = undefined;
  return words;
}
