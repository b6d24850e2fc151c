/** A task's plan as the service keeps it. */
export interface Plan {
  /** 1 once, 2 daily, 3 weekly, 4 monthly, 5 from Monday to Friday, 6 quarterly. */
  type: number;
  second: number;
  /** Of a single run, in epoch seconds. */
  time?: number;
  days?: number[];
  dates?: number[];
  quarterPosition?: string;
  timezone: string;
}

const DAY = 86_400_000;
/** A leap day comes back after eight years at the latest; schedules repeat within a quarter. */
const HORIZON_DAYS = 400;

const clocks = new Map<string, Intl.DateTimeFormat>();

/** What the clocks of a zone show, in milliseconds read as UTC. */
function clockIn(zone: string, instant: number): number {
  let clock = clocks.get(zone);
  if (!clock) {
    clock = new Intl.DateTimeFormat('sv-SE', { timeZone: zone, dateStyle: 'short', timeStyle: 'medium' });
    clocks.set(zone, clock);
  }
  return Date.parse(`${clock.format(instant).replace(' ', 'T')}Z`);
}

/** The moment at which the clocks show it; a time that they skip comes an hour later. */
function momentOf(shown: number, zone: string): number {
  const guess = shown - (clockIn(zone, shown) - shown);
  return guess - (clockIn(zone, guess) - shown);
}

/** `day` is midnight, read as UTC. */
function runsOn(plan: Plan, day: Date): boolean {
  const [month, date, weekDay] = [day.getUTCMonth(), day.getUTCDate(), day.getUTCDay() || 7];
  const isMonthEnd = new Date(day.getTime() + DAY).getUTCDate() === 1;
  switch (plan.type) {
    case 2:
      return true;
    case 3:
      return !!plan.days?.includes(weekDay);
    case 4:
      return !!plan.dates?.includes(date);
    case 5:
      return weekDay < 6;
    case 6:
      if (plan.quarterPosition === 'START') return month % 3 === 0 && date === 1;
      if (plan.quarterPosition === 'MIDDLE') return month % 3 === 1 && date === 15;
      return plan.quarterPosition === 'END' && month % 3 === 2 && isMonthEnd;
    default:
      return false;
  }
}

/** The plan of a single run at that moment, to the minute. */
export function singleRun(moment: number, zone: string): Pick<Plan, 'second' | 'time'> {
  const minutes = Math.floor((clockIn(zone, moment) % DAY) / 60_000);
  return { second: minutes * 60, time: Math.floor(moment / 60_000) * 60 };
}

/** The first run after `now`; undefined when there will be none. */
export function nextRun(plan: Plan, now: number): number | undefined {
  try {
    const today = Math.floor(clockIn(plan.timezone, now) / DAY) * DAY;
    if (plan.type === 1) return plan.time && plan.time * 1000 > now ? plan.time * 1000 : undefined;
    for (let day = today; day < today + HORIZON_DAYS * DAY; day += DAY) {
      if (!runsOn(plan, new Date(day))) continue;
      const moment = momentOf(day + plan.second * 1000, plan.timezone);
      if (moment > now) return moment;
    }
  } catch {
    // Nobody knows that zone.
  }
  return undefined;
}
