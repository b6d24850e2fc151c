import { book } from '../agent/ledger';
import { users } from '../world';
import type { GrowthMember, GrowthTask } from './GrowthMember';
import { seedMember } from './seedMember';
import { addDays, serviceDay, setServiceDay } from './serviceDay';
import { prizeOfDraw, prizes, type Prize } from './wheelPrizes';

/** Whose growth plan holds everything that there is. */
const RICH_USER = users[0].userid;
/** Blank days that lie further back stay blank. */
const MAKEUP_DAYS = 30;

/** What so many active days in a row within a month bring. */
export const TIERS = [
  { days: 7, draws: 1, cards: 1, points: 0 },
  { days: 14, draws: 2, cards: 1, points: 50 },
  { days: 28, draws: 3, cards: 2, points: 200 },
];

const members = new Map<string, GrowthMember>();

export function memberOf(userId: string): GrowthMember {
  const member = members.get(userId) ?? seedMember(userId === RICH_USER);
  members.set(userId, member);
  return member;
}

export function resetGrowth(): void {
  members.clear();
  setServiceDay(undefined);
}

/** A finished answer, a new scheduled task … each moves the tasks that wait for it. */
export function noteDeed(userId: string, deed: 'conversation.succeeded' | 'schedule.created'): void {
  const member = memberOf(userId);
  if (deed === 'conversation.succeeded') {
    const today = serviceDay();
    member.days.set(today, (member.days.get(today) ?? 0) + 1);
  }
  for (const task of member.tasks)
    if (task.taskType === deed && task.accepted)
      task.progress = Math.min(task.progress + 1, task.targetValue);
}

/** Lengths of the runs of active days within a month, by the day on which each ends. */
function runsIn({ days }: GrowthMember, month: string): Map<string, number> {
  const runs = new Map<string, number>();
  for (const day of [...days.keys()].filter((one) => one.startsWith(month)).sort()) {
    const before = addDays(day, -1);
    runs.set(day, 1 + (runs.get(before) ?? 0));
    runs.delete(before);
  }
  return runs;
}

/** Until today's first answer yesterday's run goes on. */
export function currentStreak(member: GrowthMember): number {
  const today = serviceDay();
  const runs = runsIn(member, today.slice(0, 7));
  return runs.get(today) ?? runs.get(addDays(today, -1)) ?? 0;
}

export function tierStatus(member: GrowthMember, month: string, days: number): string {
  if (member.tiers.has(`${month} ${days}`)) return 'CLAIMED';
  return Math.max(0, ...runsIn(member, month).values()) >= days ? 'CLAIMABLE' : 'LOCKED';
}

export function redeemTier(userId: string, month: string, days: number): boolean {
  const member = memberOf(userId);
  const tier = TIERS.find((one) => one.days === days);
  if (!tier || tierStatus(member, month, days) !== 'CLAIMABLE') return false;
  member.tiers.add(`${month} ${days}`);
  member.draws += tier.draws;
  member.cards += tier.cards;
  if (tier.points) book(userId, 'gift', tier.points, `连续活跃 ${days} 天`);
  return true;
}

export const isDone = ({ progress, targetValue }: GrowthTask): boolean => progress >= targetValue;

/** Once for each task. */
export function claimTask(userId: string, taskCode: unknown): boolean {
  const member = memberOf(userId);
  const task = member.tasks.find((one) => one.taskCode === taskCode);
  if (!task || task.isClaimed || !isDone(task)) return false;
  task.isClaimed = true;
  const badge = member.badges.find(({ badgeCode }) => badgeCode === task.badgeCode);
  if (badge) badge.obtainedAt = `${serviceDay()} 12:00:00`;
  if (task.rewardPoints) book(userId, 'gift', task.rewardPoints, '成长任务奖励');
  return true;
}

/** The same request again, as after a lost answer, is no new draw. */
export function drawPrize(userId: string, requestId: string): Prize | undefined {
  const member = memberOf(userId);
  const known = member.drawn.get(requestId);
  if (known) return prizes.find(({ id }) => id === known);
  if (!member.draws) return undefined;
  const prize = prizeOfDraw(member.drawn.size);
  member.drawn.set(requestId, prize.id);
  member.draws -= 1;
  if (prize.kind === 'credits') book(userId, 'gift', prize.amount, '幸运转盘');
  if (prize.kind === 'makeup') member.cards += prize.amount;
  return prize;
}

/** Takes a card for a blank day that has gone by. */
export function makeUp(userId: string, day: string): boolean {
  const member = memberOf(userId);
  const today = serviceDay();
  const isBlank = day < today && day >= addDays(today, -MAKEUP_DAYS) && !member.days.has(day);
  if (!member.cards || !isBlank) return false;
  member.cards -= 1;
  member.days.set(day, 0);
  return true;
}
