import type { GrowthActivity, GrowthStreakReward } from './growthRecords';

export interface StreakFacts {
  streakDays: number;
  streakRewards: GrowthStreakReward[];
  /** Days in a row that can be redeemed now, ascending. */
  claimableTiers: number[];
  /** The next one ahead. */
  nextTier: number | undefined;
  maxTier: number;
}

export function streakFacts(activity: GrowthActivity | undefined): StreakFacts {
  const { consecutiveActiveDays: streakDays = 0, streakRewards = [] } = activity ?? {};
  const ascending = streakRewards
    .filter(({ consecutiveDays }) => consecutiveDays > 0)
    .sort((a, b) => a.consecutiveDays - b.consecutiveDays);
  const tiers = ascending.map(({ consecutiveDays }) => consecutiveDays);
  return {
    streakDays,
    streakRewards,
    claimableTiers: ascending
      .filter(({ status }) => status === 'CLAIMABLE')
      .map(({ consecutiveDays }) => consecutiveDays),
    nextTier: tiers.find((tier) => tier > streakDays),
    maxTier: tiers[tiers.length - 1] ?? 0,
  };
}
