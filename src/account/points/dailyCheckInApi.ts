import type { AccountScope } from '~/app/net/accountScope';
import { requestGet, requestOther } from '~/app/net/requestLayer';
import { readScopedResultFlag, runAccountScopedRequest } from '~/app/net/runAccountScopedRequest';

const ADDRESS = '/api/v1/points/daily-check-in';

/** Whether today's points wait for the user. */
export async function getDailyCheckInStatus(scope: AccountScope): Promise<boolean> {
  const reply = await runAccountScopedRequest(
    () => requestGet({ url: `${ADDRESS}/status`, params: {}, useGlobalController: false }),
    { scope },
  );
  return readScopedResultFlag(reply, 'claimable');
}

/** Takes today's points, once: a claim is never sent again for a renewed session. */
export async function claimDailyCheckInPoints(scope: AccountScope): Promise<boolean> {
  const reply = await runAccountScopedRequest(
    () =>
      requestOther({
        url: `${ADDRESS}/claim`,
        method: 'POST',
        params: {},
        useGlobalController: false,
        retryOnSessionError: false,
      }),
    { scope, write: true },
  );
  return readScopedResultFlag(reply, 'claimed');
}
