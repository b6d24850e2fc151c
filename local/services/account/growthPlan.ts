/*
 * Puts the HTTP side on the growth plan, whose rules lie in `growthBook`: tasks, badges, streak
 * rewards, restored days and a prize wheel. The plan's routes pass through `forProduct`, which
 * wants a session and the product header; those that change something also pass through `write`,
 * which wants the activity code in the body. The handlers then work on the member that `memberOf`
 * gives for the user and word their answers in the language of the request. The `/local/growth`
 * control skips these checks and sets the state directly.
 */
import {
  claimTask,
  currentStreak,
  drawPrize,
  isDone,
  makeUp,
  memberOf,
  redeemTier,
  resetGrowth,
  TIERS,
  tierStatus,
} from '../../growth/growthBook';
import type { GrowthMember, GrowthTask, Pair } from '../../growth/GrowthMember';
import { seedDays } from '../../growth/seedMember';
import { dayOfMonth, isDay, serviceDay, setServiceDay } from '../../growth/serviceDay';
import { POOL, prizes } from '../../growth/wheelPrizes';
import { Reply, signedIn, type Call, type Service } from '../../service';
import { readPhone, type User } from '../../world';

const ACTIVITY = 'GROWTH_PLAN';
/** The gateway's name for where the icons lie. */
const ICONS = '/operation/api/growth-plan/icons';

const done = (data: unknown) => ({ code: 0, success: true, message: 'success', data });
/**
 * Says that a request is not acceptable at all. An action that merely doesn't succeed is answered
 * with `done` and an inner `success: false`.
 */
const refuse = (message: string) => ({ code: 4001, success: false, message, data: null });
const fieldsOf = ({ body }: Call) => Object(body) as Record<string, unknown>;
/**
 * Takes the call first and the text later, so one `say` serves a whole answer. A pair holds
 * Chinese, then English; any `x-language` other than `en` gives Chinese, and a plain string stays
 * as it is.
 */
const wordsFor =
  ({ headers }: Call) =>
  (text: string | Pair) =>
    typeof text === 'string' ? text : text[headers['x-language'] === 'en' ? 1 : 0];

/** For when it has worked, and for when it hasn't. */
type Outcomes = readonly [Pair, Pair];
const CLAIM_WORDS: Outcomes = [
  ['领取成功', 'Claimed'],
  ['该奖励暂不可领取', 'This reward can’t be claimed now'],
];
const MAKEUP_WORDS: Outcomes = [
  ['补登成功', 'The day is restored'],
  ['该日不可补登', 'This day can’t be restored'],
];
const REDEEM_WORDS: Outcomes = [
  ['兑换成功', 'Redeemed'],
  ['该奖励暂不可兑换', 'This reward can’t be redeemed now'],
];

/**
 * The outer `success` is true even when the action failed; the inner one and the message tell how
 * it went.
 */
const outcome = (call: Call, success: boolean, words: Outcomes) =>
  done({ success, message: wordsFor(call)(words[success ? 0 : 1]) });

type Answer = (call: Call, user: User) => unknown;

/** The plan belongs to this product and asks everybody to say so. */
const forProduct = (answer: Answer) =>
  signedIn((call, user) =>
    call.headers['x-product-type'] === 'orvex' ? answer(call, user) : refuse('Unknown product'),
  );

/**
 * Runs inside `forProduct`, so a missing session or a wrong product is refused before the activity
 * code is looked at.
 */
const write = (answer: Answer) =>
  forProduct((call, user) =>
    fieldsOf(call).activityCode === ACTIVITY ? answer(call, user) : refuse('There is no such activity.'),
  );

function describeTask(task: GrowthTask, { badges }: GrowthMember, say: ReturnType<typeof wordsFor>) {
  // The fields named here are taken out because they go out worded or derived. Whatever is left in
  // `rest` is sent as it stands, so a new field of `GrowthTask` reaches the page without a change
  // here.
  const { isClaimed, isManual, name, description, badgeCode, ...rest } = task;
  const badge = badges.find((one) => one.badgeCode === badgeCode);
  // `status` is 2 once claimed, 1 when done but not yet claimed, and 0 before that. The claimed
  // mark is asked first, as a claimed task may be done as well. The badge fields are missing, not
  // null, when the task's badge isn't among the member's.
  return {
    ...rest,
    taskName: say(name),
    description: say(description),
    participationMode: isManual ? 'MANUAL' : 'AUTO',
    visibility: 'ALL',
    icon: `${ICONS}/task-${task.taskCode}.svg`,
    status: isClaimed ? 2 : isDone(task) ? 1 : 0,
    ...(badge && { rewardBadgeCode: badgeCode, rewardBadgeName: say(badge.name) }),
  };
}

function overview(call: Call, { userid }: User) {
  // A GET has no body for `write` to check, so the activity code is read from the query.
  if (call.query.get('activityCode') !== ACTIVITY) return refuse('There is no such activity.');
  const member = memberOf(userid);
  const say = wordsFor(call);
  return done({
    tasks: member.tasks.map((task) => describeTask(task, member, say)),
    badges: member.badges.map(({ badgeCode, name, obtainedAt = null }) => ({
      badgeCode,
      badgeName: say(name),
      iconUrl: `${ICONS}/badge-${badgeCode}.svg`,
      owned: obtainedAt !== null,
      obtainedAt,
    })),
    wheel: member.hasWheel
      ? { poolCode: POOL, slices: prizes.map((prize) => ({ ...prize, name: prize.name && say(prize.name) })) }
      : null,
    makeupCards: member.cards,
    monthlyMakeupClaimed: false,
    lotteryChances: member.draws,
  });
}

function activity({ query }: Call, { userid }: User) {
  const month = query.get('month') ?? serviceDay().slice(0, 7);
  // `year` widens the days listed, but the streak rewards are still judged for `month`.
  const span = query.get('year') ?? month;
  const member = memberOf(userid);
  // Days are written year first, so a year and a month both work as a prefix, and sorting as text
  // puts them in order of time.
  return done({
    items: [...member.days]
      .filter(([day]) => day.startsWith(`${span}-`))
      .sort()
      .map(([date, activeCount]) => ({ date, activeCount })),
    streakRewards: TIERS.map(({ days, draws, cards, points }) => ({
      consecutiveDays: days,
      status: tierStatus(member, month, days),
      rewards: [
        { type: 'LOTTERY_CHANCES', amount: draws },
        { type: 'MAKEUP_CARD', amount: cards },
        ...(points ? [{ type: 'POINTS', amount: points }] : []),
      ],
      makeupCardCount: cards,
    })),
    consecutiveActiveDays: currentStreak(member),
  });
}

function redeem(call: Call, { userid }: User) {
  const { month, tiers } = fieldsOf(call);
  // Each tier is tried in turn, and one that fails doesn't undo the others. `results` tells them
  // apart; anything but a list counts as an empty one.
  const results = (Array.isArray(tiers) ? tiers : []).map((tier) => ({
    consecutiveDays: Number(tier),
    success: redeemTier(userid, String(month), Number(tier)),
  }));
  // `every` is true for an empty list, so the length is tested too: asking for no tier is no
  // success.
  const success = results.length > 0 && results.every((one) => one.success);
  return done({ success, message: wordsFor(call)(REDEEM_WORDS[success ? 0 : 1]), results });
}

function draw(call: Call, { userid }: User) {
  const { poolCode, requestId } = fieldsOf(call);
  const { hasWheel } = memberOf(userid);
  if (!hasWheel || poolCode !== POOL || typeof requestId !== 'string' || !requestId)
    return refuse('There is no such pool.');
  const prize = drawPrize(userid, requestId);
  // Having no draws left is an ordinary outcome and not a refusal, so it goes out through `done`.
  if (!prize)
    return done({ success: false, message: wordsFor(call)(['抽奖次数不足', 'You have no draws left']) });
  const prizeName = prize.name ? wordsFor(call)(prize.name) : '';
  return done({ success: true, prizeCode: prize.id, prizeName, message: '' });
}

function accept(call: Call, { userid }: User) {
  const task = memberOf(userid).tasks.find(({ taskCode }) => taskCode === fieldsOf(call).taskCode);
  if (!task) return refuse('There is no such task.');
  task.accepted = true;
  return done({ success: true, message: '' });
}

/** A coloured field with a sign in it, another one for each name. */
function icon({ params }: Call) {
  // `badge-first.svg` gives the kind `badge` and the code `first`. Any kind other than `badge` is
  // drawn as a rounded square.
  const [kind, code = ''] = params.rest.replace(/\.svg$/, '').split('-');
  // Depends on the code alone, so an icon keeps its colour between requests. For `AB` the sum is
  // 47 × (65 + 66) = 6157, and the remainder by 360 is the hue 37.
  const hue = [...code].reduce((sum, letter) => sum + 47 * letter.charCodeAt(0), 0) % 360;
  const shape =
    kind === 'badge'
      ? '<path d="M48 6l12 12 17-2 2 17 12 12-9 14 3 17-17 3-9 14-15-8-16 6-8-15-17-4 4-17-9-14 13-11 2-17 17 1z" />'
      : '<rect width="96" height="96" rx="24"/>';
  return new Reply(
    200,
    `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96" fill="hsl(${hue} 55% 48%)">${shape}<path d="M48 27l6 15 16 1-12 10 4 16-14-9-14 9 4-16-12-10 16-1z" fill="#fff"/></svg>`,
    { 'content-type': 'image/svg+xml' },
  );
}

/** {"today", "streak", "draws", "cards"}: the service's date, and what who is signed in has on it. */
function control(call: Call) {
  const { today = serviceDay(), streak, draws, cards } = fieldsOf(call);
  if (!isDay(today)) return new Reply(400, { message: 'today is a date such as 2026-10-08' });
  // On the 8th a streak can be 8 at most. The negated comparison also refuses a streak that is no
  // number, since NaN fails every comparison.
  if (streak !== undefined && !(Number(streak) <= dayOfMonth(today)))
    return new Reply(400, { message: 'A streak begins with its month.' });
  // Both checks come before this first change, so a refused call leaves the date and the member as
  // they were.
  setServiceDay(today);
  const member = memberOf(readPhone().user.userid);
  // Only what the body names is changed. The streak is set by replacing the active days, and the
  // answer counts it again from them instead of repeating the input.
  if (streak !== undefined) member.days = seedDays(today, Number(streak));
  if (draws !== undefined) member.draws = Number(draws);
  if (cards !== undefined) member.cards = Number(cards);
  return { today, streak: currentStreak(member), draws: member.draws, cards: member.cards };
}

/** Points and prizes for those who come back every day. */
export const service: Service = {
  routes: {
    'GET /api/growth-plan/overview': forProduct(overview),
    'GET /api/growth-plan/activity': forProduct(activity),
    'POST /api/growth-plan/streak/redeem': write(redeem),
    'POST /api/growth-plan/wheel/draw': write(draw),
    'POST /api/growth-plan/tasks/accept': write(accept),
    'POST /api/growth-plan/tasks/claim': write((call, { userid }) =>
      outcome(call, claimTask(userid, fieldsOf(call).taskCode), CLAIM_WORDS),
    ),
    'POST /api/growth-plan/makeup-cards/use': write((call, { userid }) =>
      outcome(call, makeUp(userid, String(fieldsOf(call).activeDate)), MAKEUP_WORDS),
    ),
    'GET /api/growth-plan/icons/*': forProduct(icon),
    'POST /local/growth': control,
  },
  reset: resetGrowth,
};
