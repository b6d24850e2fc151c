import { toBooleanFlag } from '~/app/base/records/toBooleanFlag';
import {
  type AccountScope,
  getAccountScope,
  isAccountScopeCurrent,
  isAccountScopeReadable,
  isKnownAccount,
} from './accountScope';

/** The account has changed before or while a request of its ran; nobody needs to be told. */
class AccountScopeChangedError extends Error {
  constructor() {
    super('Account scope changed');
    this.name = 'AccountScopeChangedError';
  }
}

/** For whatever changes something: what was begun under the former account ends here. */
export function assertKnownAccount(): void {
  if (!isKnownAccount()) throw new AccountScopeChangedError();
}

interface ScopedRequestOptions {
  /** The account that the request is for; the present one by default. */
  scope?: AccountScope;
  /** A logout under way stops reads, not writes. */
  write?: boolean;
}

/** Runs a request for one account: it doesn't start, and its reply goes to nobody, once another one has taken over. */
export async function runAccountScopedRequest<T>(
  operation: () => Promise<T>,
  { scope, write = false }: ScopedRequestOptions = {},
): Promise<T> {
  const isValid = write ? isAccountScopeCurrent : isAccountScopeReadable;
  const account = scope ?? getAccountScope();
  // The host need not be asked again for a scope of this moment.
  const mayStart = scope ? isValid(scope) : write || account.readable;
  if (!mayStart) throw new AccountScopeChangedError();
  const reply = await operation();
  if (!isValid(account)) throw new AccountScopeChangedError();
  return reply;
}

/** A yes or no from a reply, which carries it in `data` or itself. */
export function readScopedResultFlag(reply: unknown, flag: 'claimable' | 'claimed'): boolean {
  const record = reply as
    ({ data?: Record<string, unknown> | null } & Record<string, unknown>) | null | undefined;
  return toBooleanFlag(record?.data?.[flag] ?? record?.[flag]);
}
