import {
  ACCOUNT_SCOPE_INVALIDATED_EVENT,
  getAccountScope,
  isAccountScopeCurrent,
} from '~/app/net/accountScope';
import { SESSION_REFRESHED_EVENT } from '~/app/net/sessionRefreshNotifier';

let scope = getAccountScope();
let controller = new AbortController();

function followAccount(): void {
  if (isAccountScopeCurrent(scope)) return;
  scope = getAccountScope();
  controller.abort();
  controller = new AbortController();
}

// Another account brings another session, so these two events tell of every change.
for (const event of [ACCOUNT_SCOPE_INVALIDATED_EVENT, SESSION_REFRESHED_EVENT]) {
  window.addEventListener(event, followAccount);
}

/** The signal aborts when another user takes over: whatever this one's work has started ends. */
export const currentWorkIdentity = (): { signal: AbortSignal } => controller;
