import { isRecord, listOf, numberOf, textOf, type Fields } from '~/app/base/records/read';
import { resolveGrowthTaskLink } from './growthTaskLink';

export interface GrowthTask {
  taskCode: string;
  /** Begins with "growthPlan." when it is the key of a text; so does the description. */
  taskName: string;
  description: string;
  taskType: 'navigate' | 'unsupported';
  /** The route on which the task is done. */
  action: string | null;
  participationMode: 'MANUAL' | 'AUTO';
  /** A manual task counts only from when it was accepted. */
  accepted: boolean;
  icon: string;
  rewardPoints: number | null;
  rewardBadgeCode: string;
  rewardBadgeName: string;
  /** 0 in progress, 1 done and waiting to be claimed, 2 claimed. */
  status: number;
  progress: number;
  targetValue: number;
}

export interface GrowthBadge {
  badgeCode: string;
  badgeName: string;
  iconUrl: string;
  owned: boolean;
  obtainedAt: string;
}

export interface GrowthWheelSlice {
  id: string;
  /** "credits", "makeup"; everything else is a coupon. */
  kind: string;
  /** Points, cards, or what remains of the price in hundredths. */
  amount: number;
  name: string;
}

export interface GrowthWheel {
  poolCode: string;
  slices: GrowthWheelSlice[];
}

export interface GrowthOverview {
  tasks: GrowthTask[];
  badges: GrowthBadge[];
  wheel: GrowthWheel | null;
  makeupCards: number;
  lotteryChances: number;
}

export interface GrowthActivityItem {
  /** YYYY-MM-DD */
  date: string;
  /** Successful answers; 0 for a day that a card has restored, null when the service doesn't say. */
  activeCount: number | null | undefined;
}

export interface GrowthRewardItem {
  type: string;
  amount: number;
}

export interface GrowthStreakReward {
  consecutiveDays: number;
  status: string;
  rewards: GrowthRewardItem[];
  makeupCardCount: number;
}

export interface GrowthActivity {
  items: GrowthActivityItem[];
  streakRewards: GrowthStreakReward[];
  consecutiveActiveDays: number;
}

const recordsIn = (value: unknown): Fields[] => listOf(value).filter(isRecord);

/** The service names its files as the gateway inside the house does. */
export const normalizeGrowthAssetPath = (value: unknown): string =>
  textOf(value).replace(/^\/operation(?=\/api\/growth-plan)/, '');

function readTask(task: Fields): GrowthTask {
  const { type, path } = resolveGrowthTaskLink(task.taskType, task.action);
  return {
    taskCode: textOf(task.taskCode),
    taskName: textOf(task.taskName),
    description: textOf(task.description),
    taskType: type,
    action: path,
    participationMode: task.participationMode === 'MANUAL' ? 'MANUAL' : 'AUTO',
    accepted: task.accepted !== false,
    icon: normalizeGrowthAssetPath(task.icon),
    rewardPoints: numberOf(task.rewardPoints) ?? null,
    rewardBadgeCode: textOf(task.rewardBadgeCode),
    rewardBadgeName: textOf(task.rewardBadgeName),
    status: numberOf(task.status) ?? 0,
    progress: numberOf(task.progress) ?? 0,
    targetValue: numberOf(task.targetValue) ?? 0,
  };
}

const readSlice = ({ id, kind, amount, name }: Fields): GrowthWheelSlice => ({
  id: textOf(id),
  kind: textOf(kind),
  amount: numberOf(amount) ?? 0,
  name: textOf(name),
});

export function readGrowthOverview(payload: Fields): GrowthOverview {
  const { tasks, badges, wheel, makeupCards, lotteryChances } = payload;
  return {
    tasks: recordsIn(tasks).map(readTask),
    badges: recordsIn(badges).map((badge) => ({
      badgeCode: textOf(badge.badgeCode),
      badgeName: textOf(badge.badgeName),
      iconUrl: normalizeGrowthAssetPath(badge.iconUrl),
      owned: badge.owned === true,
      obtainedAt: textOf(badge.obtainedAt),
    })),
    wheel: isRecord(wheel)
      ? { poolCode: textOf(wheel.poolCode), slices: recordsIn(wheel.slices).map(readSlice) }
      : null,
    makeupCards: numberOf(makeupCards) ?? 0,
    lotteryChances: numberOf(lotteryChances) ?? 0,
  };
}

export function readGrowthActivity(payload: Fields): GrowthActivity {
  const { items, streakRewards, consecutiveActiveDays } = payload;
  return {
    items: recordsIn(items).map(({ date, activeCount }) => ({
      date: textOf(date),
      activeCount: activeCount === null ? null : numberOf(activeCount),
    })),
    streakRewards: recordsIn(streakRewards).map((reward) => ({
      consecutiveDays: numberOf(reward.consecutiveDays) ?? 0,
      status: textOf(reward.status) || 'LOCKED',
      rewards: recordsIn(reward.rewards).map((item) => ({
        type: textOf(item.type),
        amount: numberOf(item.amount) ?? 0,
      })),
      makeupCardCount: numberOf(reward.makeupCardCount) ?? 0,
    })),
    consecutiveActiveDays: numberOf(consecutiveActiveDays) ?? 0,
  };
}

/** A manual task that the user hasn't begun. */
export const isManualTaskPending = ({ participationMode, accepted }: GrowthTask): boolean =>
  participationMode === 'MANUAL' && !accepted;
