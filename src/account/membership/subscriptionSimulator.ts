/*
 * Decides whether screens get the membership stored on the phone or one made up from a tester's
 * configuration. The made-up one needs both debug mode and an enabled configuration; otherwise the
 * stored record is read. Nothing is cached: each question goes back to storage. Both ways end in
 * normalizeSubscriptionState, so callers get the same shape. A change of configuration is written
 * first and then announced, for listeners read the state again.
 */
import { getDebugMode } from '~/app/base/debugMode';
import { recordOf } from '~/app/base/records/read';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import {
  announceSubscription,
  daysFromNow,
  normalizeSubscriptionState,
  readStoredSubscriptionState,
  type SubscriptionState,
  type SubscriptionStatus,
} from './subscriptionState';

/** What testers want to see, in place of the phone's own membership. */
export interface SubscriptionDebugConfig {
  /**
   * True by default, so debug mode alone starts the simulation until a tester turns this off.
   */
  enabled: boolean;
  /**
   * When false, the result is an empty membership, whatever the other fields say.
   */
  loggedIn: boolean;
  planId: string;
  firstMonth: boolean;
  /** Has a coupon from whoever has invited them. */
  discount: boolean;
  subscriptionStatus: SubscriptionStatus;
}

/** Sent to the window with the new configuration as its detail. */
export const subscriptionDebugUpdatedEvent = 'orvex-subscription-debug-updated';

const PLACE = 'orvex_subscription_debug_state';

const USUAL: SubscriptionDebugConfig = {
  enabled: true,
  loggedIn: true,
  planId: 'pro',
  firstMonth: true,
  discount: false,
  subscriptionStatus: 'ACTIVE',
};

/**
 * Stored fields lie over the usual ones, so a partial or absent record still gives a whole
 * configuration.
 */
export const getSubscriptionDebugConfig = (): SubscriptionDebugConfig => ({
  ...USUAL,
  ...recordOf(readStoredJson(PLACE, {})),
});

export function setSubscriptionDebugConfig(config: SubscriptionDebugConfig): void {
  // Has to come before both events: the membership announced last is worked out from what is
  // stored here.
  writeStoredJson(PLACE, config);
  window.dispatchEvent(new CustomEvent(subscriptionDebugUpdatedEvent, { detail: config }));
  announceSubscription(getEffectiveSubscriptionState());
}

const isSimulated = () => getDebugMode().value && getSubscriptionDebugConfig().enabled;

/** What really happens to the membership happens to the simulated one, too. */
export function followInSimulator(change: Partial<SubscriptionDebugConfig>): void {
  // Does nothing outside a simulation, so a real change leaves the testers' configuration alone.
  if (isSimulated()) setSubscriptionDebugConfig({ ...getSubscriptionDebugConfig(), ...change });
}

/**
 * What remains for TERMINATED are CANCEL_PENDING and CANCELLED_RENEW_ON_EXPIRE: the period still
 * runs, but the contract has ended.
 */
function contractOf(status: SubscriptionStatus): SubscriptionState['contractState'] {
  if (status === 'ACTIVE' || status === 'SIGNING') return 'SIGNED';
  return status === 'NOT_SUBSCRIBED' || status === 'EXPIRED' ? 'NOT_SIGNED' : 'TERMINATED';
}

export function simulateSubscriptionState(config: SubscriptionDebugConfig): SubscriptionState {
  const { enabled, loggedIn, planId, firstMonth, discount, subscriptionStatus } = config;
  if (!enabled || !loggedIn) return normalizeSubscriptionState({});
  const isRenewed = subscriptionStatus === 'ACTIVE';
  // Without a period the times are left out, and normalizing makes them "".
  const hasPeriod = !['NOT_SUBSCRIBED', 'EXPIRED'].includes(subscriptionStatus);
  return normalizeSubscriptionState({
    planId: subscriptionStatus === 'NOT_SUBSCRIBED' ? null : planId,
    subscriptionStatus,
    renewStatus: isRenewed ? 'ON' : 'OFF',
    contractState: contractOf(subscriptionStatus),
    isFirstMonth: firstMonth,
    ...(discount && { discountRate: 0.9 }),
    ...(hasPeriod && {
      signedAt: daysFromNow(-5),
      currentPeriodStart: daysFromNow(-3),
      currentPeriodEnd: daysFromNow(27),
      ...(isRenewed ? { nextDeductTime: daysFromNow(27) } : { terminatedAt: daysFromNow(-1) }),
    }),
  });
}

/** The membership that screens show. */
export const getEffectiveSubscriptionState = (): SubscriptionState =>
  isSimulated() ? simulateSubscriptionState(getSubscriptionDebugConfig()) : readStoredSubscriptionState();

/** The same for whoever expects to wait for it. */
export const loadSubscriptionState = (): Promise<SubscriptionState> =>
  Promise.resolve(getEffectiveSubscriptionState());
