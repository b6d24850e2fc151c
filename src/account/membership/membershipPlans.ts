export interface MembershipPlan {
  /** The service sells it under this code, too. */
  id: string;
  /** In the keys of its texts. */
  planKey: string;
  /** Yuan a month. */
  priceValue: number;
  level: number;
  /** Points a month. */
  baseCredits: number;
  /** Per cent on top of them, every month; in the first one its own share takes their place. */
  bonusPercentage?: number;
  firstMonthBonusPercentage?: number;
  /** How many of the features it has, which stand in their order. */
  featureCount: number;
}

export const MEMBERSHIP_PLANS: readonly MembershipPlan[] = [
  { id: 'free', planKey: 'Free', priceValue: 0, level: 0, baseCredits: 2000, featureCount: 1 },
  { id: 'basic', planKey: 'Basic', priceValue: 29, level: 1, baseCredits: 3000, featureCount: 8 },
  {
    id: 'pro',
    planKey: 'Pro',
    priceValue: 149,
    level: 2,
    baseCredits: 15_000,
    bonusPercentage: 5,
    firstMonthBonusPercentage: 15,
    featureCount: 8,
  },
  {
    id: 'advanced',
    planKey: 'Advanced',
    priceValue: 499,
    level: 3,
    baseCredits: 50_000,
    bonusPercentage: 10,
    firstMonthBonusPercentage: 20,
    featureCount: 8,
  },
  { id: 'supreme', planKey: 'Supreme', priceValue: 999, level: 4, baseCredits: 100_000, featureCount: 10 },
];

export const PAID_PLANS = MEMBERSHIP_PLANS.filter(({ priceValue }) => priceValue > 0);

export const findPlan = (id: string | null) => MEMBERSHIP_PLANS.find((plan) => plan.id === id);

export const planNameKey = (plan: MembershipPlan | undefined): string =>
  plan ? `SubscriptionPlan${plan.planKey}Name` : 'SubscriptionTitle';
