import { isKnownAccount } from '~/app/net/accountScope';
import { signedInUser } from '~/app/net/signedInUser';

let unsent = { words: '', user: '' };

/**
 * True when somebody else has signed in without a word, so that nothing may be sent from the former user's screen. It
 * begins anew next, and its message box gets back what was just typed.
 */
export function keepFromFormerScreen(words: string): boolean {
  if (isKnownAccount()) return false;
  unsent = { words, user: signedInUser() };
  return true;
}

/** For a new message box; "" when there is nothing to give back. */
export function takeUnsentWords(): string {
  const { words, user } = unsent;
  unsent = { words: '', user: '' };
  return user === signedInUser() ? words : '';
}
