/** Chinese and English. */
export type Pair = readonly [zh: string, en: string];

export interface GrowthTask {
  taskCode: string;
  /** A key of the pages' own texts, or the text itself. */
  name: string | Pair;
  description: string | Pair;
  /** The deed that moves it. */
  taskType: string;
  action: string;
  isManual: boolean;
  accepted: boolean;
  targetValue: number;
  progress: number;
  rewardPoints: number;
  badgeCode?: string;
  isClaimed: boolean;
}

interface Badge {
  badgeCode: string;
  name: Pair;
  obtainedAt?: string;
}

/** What the growth plan knows of one user. */
export interface GrowthMember {
  tasks: GrowthTask[];
  badges: Badge[];
  hasWheel: boolean;
  /** Successful answers by day; 0 stands for a day that a card has restored. */
  days: Map<string, number>;
  /** Redeemed ones, as "2026-10 7". */
  tiers: Set<string>;
  draws: number;
  cards: number;
  /** Prize codes by the id of the request that drew them. */
  drawn: Map<string, string>;
}
