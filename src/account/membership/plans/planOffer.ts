import type { MembershipPlan } from '../membershipPlans';
import { isSubscriptionActive, type SubscriptionState } from '../subscriptionState';

/** Coupons of those who were invited count for these. */
const DISCOUNTED = ['pro', 'advanced'];

export interface PlanOffer {
  isCurrent: boolean;
  /** The user has a better one. */
  isLocked: boolean;
  price: number;
  /** What it costs without the coupon; nothing when there is none. */
  listPrice?: number;
  /** Per cent on top of the points of this month. */
  bonus?: { percent: number; isFirstMonth: boolean };
  /** Points of this month. */
  credits: string;
  /** What comes after the first month, where that differs. */
  renewal?: { percent: number; credits: string };
}

const count = (value: number) => value.toLocaleString('en-US');

function creditsText(base: number, percent = 0): string {
  const extra = Math.floor((base * percent) / 100);
  return extra > 0 ? `${count(base)} + ${count(extra)}` : count(base);
}

/** What a plan offers to somebody with this membership. */
export function planOffer(plan: MembershipPlan, state: SubscriptionState): PlanOffer {
  const { id, level, priceValue, baseCredits, bonusPercentage, firstMonthBonusPercentage } = plan;
  const { planId, planLevel, isFirstMonth, discountRate = 1 } = state;
  const isActive = isSubscriptionActive(state);
  const hasCoupon = discountRate > 0 && discountRate < 1 && DISCOUNTED.includes(id);
  const isFirst = isFirstMonth && !!firstMonthBonusPercentage;
  const percent = isFirst ? firstMonthBonusPercentage : bonusPercentage;
  const differsLater = isFirst && !!bonusPercentage && bonusPercentage !== firstMonthBonusPercentage;
  return {
    isCurrent: isActive && planId === id,
    isLocked: isActive && planLevel > level,
    price: hasCoupon ? Math.floor(priceValue * discountRate) : priceValue,
    ...(hasCoupon && { listPrice: priceValue }),
    ...(percent && { bonus: { percent, isFirstMonth: isFirst } }),
    credits: creditsText(baseCredits, percent),
    ...(differsLater && {
      renewal: { percent: bonusPercentage, credits: creditsText(baseCredits, bonusPercentage) },
    }),
  };
}
