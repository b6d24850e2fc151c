import { recordOf, textOf } from '~/app/base/records/read';
import { userKey } from '~/app/net/userKey';

/** The name of a project that nobody has created yet, until the browser is closed. */
const keyOf = (userId: string) => userKey('orvex_work_manual_draft:v1', userId);

export function readManualDraft(userId: string): string {
  try {
    return textOf(recordOf(JSON.parse(sessionStorage.getItem(keyOf(userId)) ?? '')).name);
  } catch {
    return '';
  }
}

export function writeManualDraft(userId: string, name: string): void {
  try {
    if (name) sessionStorage.setItem(keyOf(userId), JSON.stringify({ name }));
    else sessionStorage.removeItem(keyOf(userId));
  } catch {
    // Then it isn't kept.
  }
}
