import { DEFAULT_BUSINESS_CODE } from '~/app/base/conversation/chatConstants';
import type { ApiEnvelope } from '~/app/base/records/apiEnvelope';
import { numberOf } from '~/app/base/records/read';
import { forAccount } from '~/app/net/forAccount';
import { requestGet } from '~/app/net/requestLayer';
import { withTimeLimit } from '~/app/net/withTimeLimit';
import { a2aActions } from '../store/a2aSlice';
import { appStore } from '../store/store';

/** Points; up to here a banner warns. */
const LOW_BALANCE = 100;
const REQUEST_TIMEOUT_MS = 5000;

const balances = forAccount(async () => {
  const reply = await withTimeLimit(
    (signal) =>
      requestGet<ApiEnvelope<{ totalBalance?: number }>>({
        url: '/api/v1/points/balance/type-summary',
        signal,
        useGlobalController: false,
      }),
    REQUEST_TIMEOUT_MS,
  );
  const balance = numberOf(reply?.data?.totalBalance);
  const isKnown = reply?.success === true || [0, 200].includes(Number(reply?.code));
  if (isKnown && balance !== undefined) return balance;
  throw new Error('Balance is unknown');
});

/** The balance in points, from the cache unless forced; null when it can't be told. */
export const fetchPointsBalance = ({ force = false } = {}): Promise<number | null> =>
  // The last known balance stands.
  (force ? balances.reload() : balances.get()).catch(() => balances.peek() ?? null);

/** After a payment or a reward: nobody is warned of the old balance until the new one is known. */
export function forgetPointsBalance(): void {
  balances.forget();
  appStore.dispatch(a2aActions.setPointsBalance(null));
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
