import type { GrowthStreakReward } from '../growthRecords';

/** In the order in which they are told, each for the small hint and for the sheet. */
const KINDS = [
  { type: 'POINTS', node: 'growthPlanStreakRewardPoints', sheet: 'growthPlanStreakRewardPoints' },
  { type: 'LOTTERY_CHANCES', node: 'growthPlanNodeLottery', sheet: 'growthPlanStreakRewardLottery' },
  { type: 'MAKEUP_CARD', node: 'growthPlanNodeCards', sheet: 'growthPlanStreakRewardMakeup' },
  { type: 'BADGE', node: 'growthPlanStreakRewardBadge', sheet: 'growthPlanStreakRewardBadge' },
  { type: 'COUPON', node: 'growthPlanStreakRewardCoupon', sheet: 'growthPlanStreakRewardCoupon' },
];

type Say = (key: string, values: { amount: number; count: number }) => string;

/** What a streak brings, piece by piece; when nothing of it is known, its cards. */
export function describeStreakRewardItems(
  { rewards, makeupCardCount }: GrowthStreakReward,
  wording: 'node' | 'sheet',
  t: Say,
): string[] {
  const say = (type: string, amount: number) =>
    t(KINDS.find((kind) => kind.type === type)![wording], { amount, count: amount });
  const texts = KINDS.flatMap(({ type }) =>
    rewards.filter((item) => item.type === type).map(({ amount }) => say(type, amount)),
  );
  return texts.length ? texts : [say('MAKEUP_CARD', makeupCardCount)];
}
