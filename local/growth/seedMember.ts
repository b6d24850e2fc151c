/*
 * Builds the state in which a user's growth plan starts: tasks, badges, active days, draws and
 * cards. One kind of member gets a task in nearly every stage, the other just two tasks and a
 * short streak. Everything is made anew on each call, because the growth book changes these
 * objects in place.
 */
import { chance } from '../market/chance';
import type { GrowthMember, GrowthTask } from './GrowthMember';
import { addDays, dayOfMonth, serviceDay } from './serviceDay';

/**
 * `fields` is spread last, so it overrides any default. Without it a task is accepted, unclaimed
 * and done after one deed.
 */
const task = (taskCode: string, taskType: string, fields: Partial<GrowthTask>): GrowthTask => ({
  taskCode,
  taskType,
  name: `growthPlan.task.${taskCode}.title`,
  description: `growthPlan.task.${taskCode}.desc`,
  action: '',
  isManual: false,
  accepted: true,
  targetValue: 1,
  progress: 0,
  rewardPoints: 20,
  isClaimed: false,
  ...fields,
});

const chatThrice = () =>
  task('chat3', 'conversation.succeeded', {
    action: '/chat',
    isManual: true,
    accepted: false,
    targetValue: 3,
    rewardPoints: 30,
    badgeCode: 'talker',
  });

/**
 * Progress of 1 out of 1 without `isClaimed`, as in "checkin" and "create", makes a reward that
 * can be claimed at once.
 */
const richTasks = (): GrowthTask[] => [
  task('skill1', 'skill.used', { progress: 1, isClaimed: true, badgeCode: 'craftsman' }),
  chatThrice(),
  task('checkin', 'conversation.succeeded', { progress: 1 }),
  task('schedule', 'schedule.created', { rewardPoints: 50 }),
  task('create', 'skill.created', { progress: 1, rewardPoints: 100, badgeCode: 'maker' }),
  task('invite', 'referral.completed', { rewardPoints: 500 }),
  // These two links lead nowhere: one to a page that phones lack, one is broken.
  task('nightowl', 'conversation.succeeded', { action: '/news', targetValue: 3, badgeCode: 'owl' }),
  task('expert', 'expert.asked', {
    name: ['向专家提 1 个问题', 'Ask an expert a question'],
    description: ['在专家页选择一位专家并提问', 'Choose somebody on the experts page'],
    action: '/experts/%E0%A4%A',
    rewardPoints: 0,
  }),
  task('agent1', 'agent.used', { progress: 1, isClaimed: true, badgeCode: 'swarm' }),
];

/**
 * Those without `obtainedAt` are still to be won; claiming a task with the same `badgeCode` fills
 * it in.
 */
const badges = (): GrowthMember['badges'] => [
  { badgeCode: 'talker', name: ['健谈者', 'Talker'] },
  { badgeCode: 'craftsman', name: ['技能达人', 'Craftsman'], obtainedAt: '2026-03-18 09:30:00' },
  { badgeCode: 'maker', name: ['创造者', 'Maker'] },
  { badgeCode: 'owl', name: ['夜猫子', 'Night owl'] },
  { badgeCode: 'swarm', name: ['蜂群指挥官', 'Swarm commander'], obtainedAt: '2026-05-06 20:12:00' },
];

/** A year of answers with gaps in it, and at its end so many days in a row, the last of them on `until`. */
export function seedDays(until: string, streak: number): Map<string, number> {
  const days = new Map<string, number>();
  // The day before the streak stays blank, so that the run can't grow longer by chance. Until
  // 2026-10-07 with a streak of 3, the gap is 10-04, and 10-05 to 10-07 are active.
  const gap = addDays(until, -streak);
  for (let day = `${until.slice(0, 4)}-01-01`; day <= until; day = addDays(day, 1)) {
    const isActive = day > gap || (day < gap && chance(`${day} active`) < 0.6);
    if (isActive) days.set(day, 1 + Math.floor(5 * chance(`${day} answers`)));
  }
  return days;
}

/** Today's first answer is still to come. */
const usualDays = (most: number) => {
  const today = serviceDay();
  // Streaks count within a month, so this one starts no earlier than the 1st. On the 4th, 9
  // becomes 3; on the 1st it is 0, and yesterday itself is the gap.
  return seedDays(addDays(today, -1), Math.min(most, dayOfMonth(today) - 1));
};

export const seedMember = (isRich: boolean): GrowthMember => ({
  tasks: isRich
    ? richTasks()
    : [chatThrice(), task('invite', 'referral.completed', { rewardPoints: 500 })].map((one) => ({
        ...one,
        badgeCode: undefined,
      })),
  badges: isRich ? badges() : [],
  hasWheel: isRich,
  days: usualDays(isRich ? 9 : 2),
  tiers: new Set(),
  draws: isRich ? 2 : 0,
  cards: isRich ? 2 : 0,
  drawn: new Map(),
});
