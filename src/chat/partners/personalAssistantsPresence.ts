import { getUserId } from '~/app/host/hostUser';
import { userKey } from '~/app/net/userKey';

/** Whether the user had personal assistants when they were listed last, so that their place is kept free. */
export function personalAssistantsPresenceKey(): string {
  const userId = getUserId().trim();
  return userId && userKey('orvex-personal-assistants-present', userId);
}

export function hasPersonalAssistantsFlag(key = personalAssistantsPresenceKey()): boolean {
  try {
    return !!key && localStorage.getItem(key) === '1';
  } catch {
    return false;
  }
}

/** Does nothing when another user has signed in since the key was taken. */
export function setPersonalAssistantsFlag(key: string, isPresent: boolean): void {
  if (!key || key !== personalAssistantsPresenceKey()) return;
  try {
    localStorage.setItem(key, isPresent ? '1' : '0');
  } catch {
    // The place then opens with the list.
  }
}
