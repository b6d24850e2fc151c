import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import { getAccountScope, isAccountScopeReadable, type AccountScope } from '~/app/net/accountScope';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { getPointsBalance } from '../services/commerceApi';

/** Points; up to here a banner warns. */
const LOW_BALANCE = 100;
const REQUEST_TIMEOUT_MS = 5000;

interface Account {
  scope: AccountScope;
  balance: number | null;
  request: Promise<number | null> | null;
}

let account: Account | undefined;

/** A balance never outlives a change of account. */
function currentAccount(): Account {
  if (!account || !isAccountScopeReadable(account.scope)) {
    account = { scope: getAccountScope(), balance: null, request: null };
  }
  return account;
}

async function requestBalance(owner: Account): Promise<number | null> {
  const isCurrent = () => account === owner && isAccountScopeReadable(owner.scope);
  try {
    const reply = await withTimeLimit(REQUEST_TIMEOUT_MS, (signal) =>
      getPointsBalance({ signal, useGlobalController: false }),
    );
    const balance = reply?.data?.totalBalance;
    if (isCurrent() && typeof balance === 'number' && Number.isFinite(balance)) owner.balance = balance;
  } catch {
    // The last known balance stands.
  }
  owner.request = null;
  return isCurrent() ? owner.balance : null;
}

/** The balance in points, from the cache unless forced; null when it can't be told. */
export async function fetchPointsBalance({ force = false } = {}): Promise<number | null> {
  const owner = currentAccount();
  if (!isAccountScopeReadable(owner.scope)) return null;
  if (!force && owner.balance !== null) return owner.balance;
  owner.request ??= requestBalance(owner);
  return owner.request;
}

/** Only questions to the product's own agent cost points. */
export const isOrvexProduct = (businessCode: unknown): boolean =>
  String(businessCode ?? '') === DEFAULT_BUSINESS_CODE;

export const isLowBalance = (balance: unknown): boolean =>
  typeof balance === 'number' && balance <= LOW_BALANCE;

/** A balance that can't be read never blocks a question. */
export async function checkPointsBalance(
  businessCode: unknown,
): Promise<{ ok: boolean; insufficient: boolean }> {
  const balance = isOrvexProduct(businessCode) ? await fetchPointsBalance({ force: true }) : null;
  const insufficient = balance !== null && balance <= 0;
  return { ok: !insufficient, insufficient };
}
