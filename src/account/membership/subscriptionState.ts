import { type Fields, recordOf, textOf } from '~/app/base/records/read';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import { translate } from '~/i18n/translate';
import { findPlan, PAID_PLANS } from './membershipPlans';

const STATUSES = [
  'NOT_SUBSCRIBED',
  'SIGNING',
  'ACTIVE',
  'CANCEL_PENDING',
  'CANCELLED_RENEW_ON_EXPIRE',
  'EXPIRED',
] as const;

export type SubscriptionStatus = (typeof STATUSES)[number];

/** A membership, as this phone knows it. Times are ISO texts; "" where there is none. */
export interface SubscriptionState extends Fields {
  subscriptionStatus: SubscriptionStatus;
  renewStatus: 'ON' | 'OFF';
  contractState: 'NOT_SIGNED' | 'SIGNED' | 'TERMINATED';
  planId: string | null;
  planLevel: number;
  /** In the first month, or before it. */
  isFirstMonth: boolean;
  /** What a price is multiplied with, for whoever was invited. */
  discountRate?: number;
  signedAt: string;
  currentPeriodStart: string;
  currentPeriodEnd: string;
  nextDeductTime: string;
  /** When the renewal was turned off, and why. */
  terminatedAt: string;
  cancelReasonCode: string;
  cancelReasonText: string;
}

/** Sent to the window with the membership as its detail. */
export const subscriptionUpdatedEvent = 'orvex-subscription-state-updated';

const PLACE = 'orvex_subscription_state';

const oneOf = <Value extends string>(values: readonly Value[], value: unknown): Value =>
  values.find((one) => one === value) ?? values[0];

/** Earlier records name some things otherwise; what nobody knows travels along. */
export function normalizeSubscriptionState(raw: Fields): SubscriptionState {
  const { id, planId: currentId } = recordOf(raw.currentPlan);
  const planId = [raw.planId, raw.planCode, id, currentId, raw.productCode].map(textOf).find(Boolean) ?? null;
  return {
    ...raw,
    subscriptionStatus: oneOf(STATUSES, raw.subscriptionStatus || raw.status),
    renewStatus: oneOf(['OFF', 'ON'], raw.renewStatus),
    contractState: oneOf(['NOT_SIGNED', 'SIGNED', 'TERMINATED'], raw.contractState),
    planId,
    planLevel: typeof raw.planLevel === 'number' ? raw.planLevel : (findPlan(planId)?.level ?? 0),
    isFirstMonth: raw.isFirstMonth !== false,
    discountRate: typeof raw.discountRate === 'number' ? raw.discountRate : undefined,
    signedAt: textOf(raw.signedAt),
    currentPeriodStart: textOf(raw.currentPeriodStart),
    currentPeriodEnd: textOf(raw.currentPeriodEnd),
    nextDeductTime: textOf(raw.nextDeductTime),
    terminatedAt: textOf(raw.terminatedAt),
    cancelReasonCode: textOf(raw.cancelReasonCode),
    cancelReasonText: textOf(raw.cancelReasonText),
  };
}

/** It belongs to the phone, whoever is signed in. */
export const readStoredSubscriptionState = (): SubscriptionState =>
  normalizeSubscriptionState(recordOf(readStoredJson(PLACE, {})));

export const announceSubscription = (detail: SubscriptionState) =>
  window.dispatchEvent(new CustomEvent(subscriptionUpdatedEvent, { detail }));

export function saveSubscriptionState(record: Fields): void {
  const state = normalizeSubscriptionState(record);
  writeStoredJson(PLACE, state);
  announceSubscription(state);
}

export const isSubscriptionActive = ({ subscriptionStatus }: SubscriptionState): boolean =>
  ['ACTIVE', 'CANCELLED_RENEW_ON_EXPIRE', 'CANCEL_PENDING'].includes(subscriptionStatus);

/** Where whoever has a membership manages it, and everybody else finds one. */
export const subscriptionEntryRoute = (state: SubscriptionState): string =>
  `/personalCenter/subscription${isSubscriptionActive(state) ? '/manage' : ''}`;

/** The name of a paid plan on a badge, which may differ from the one in the catalogue; "" for others. */
export function subscriptionBadgeText(planId: string | null): string {
  const plan = PAID_PLANS.find(({ id }) => id === planId);
  return plan ? translate(`SubscriptionBadge${plan.planKey}`) : '';
}

/** In so many days from now; before now when negative. */
export function daysFromNow(days: number): string {
  const date = new Date();
  date.setDate(date.getDate() + days);
  return date.toISOString();
}
