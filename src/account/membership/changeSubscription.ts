import { joinRunning } from '~/app/net/joinRunning';
import { failWhenLate } from '~/ui/load/failWhenLate';
import { subscribePlan } from '../service/commerceApi';
import { followInSimulator } from './subscriptionSimulator';
import { daysFromNow, readStoredSubscriptionState, saveSubscriptionState } from './subscriptionState';

const PERIOD_DAYS = 30;

/** Rejects, and leaves everything as it was, unless the service confirms it. */
export async function subscribeToPlan(planId: string): Promise<void> {
  const subscribing = joinRunning(['subscription', planId], () =>
    subscribePlan(planId).then(() => begin(planId)),
  );
  // A yes that comes late still counts.
  await failWhenLate(subscribing);
}

function begin(planId: string): void {
  const [now, end] = [daysFromNow(0), daysFromNow(PERIOD_DAYS)];
  saveSubscriptionState({
    planId,
    subscriptionStatus: 'ACTIVE',
    renewStatus: 'ON',
    contractState: 'SIGNED',
    signedAt: now,
    currentPeriodStart: now,
    currentPeriodEnd: end,
    nextDeductTime: end,
  });
  followInSimulator({ loggedIn: true, planId, firstMonth: true, subscriptionStatus: 'ACTIVE' });
}

/** What was paid for stays until the end of the period. */
export function cancelAutoRenew(cancelReasonCode: string, cancelReasonText: string): void {
  saveSubscriptionState({
    ...readStoredSubscriptionState(),
    subscriptionStatus: 'CANCELLED_RENEW_ON_EXPIRE',
    renewStatus: 'OFF',
    contractState: 'TERMINATED',
    terminatedAt: daysFromNow(0),
    nextDeductTime: '',
    cancelReasonCode,
    cancelReasonText,
  });
  followInSimulator({ subscriptionStatus: 'CANCELLED_RENEW_ON_EXPIRE' });
}
