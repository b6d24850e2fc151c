import type { GrowthActivityItem } from '../growthRecords';

const DAY_MS = 86_400_000;

/** How strongly a day with so many answers is coloured. */
export function heatLevelOf(answers: number): 1 | 2 | 3 {
  if (answers >= 4) return 3;
  return answers >= 2 ? 2 : 1;
}

interface Day {
  date: string;
  today: string;
  /** Missing for a day without an answer. */
  item: GrowthActivityItem | undefined;
}

type Say = (key: string, values?: Record<string, string | number>) => string;

/** What is to be said of a day. */
export function describeCalendarDay({ date, today, item }: Day, t: Say): string {
  if (item) {
    if (!item.activeCount) return t('growthPlanTipMakeup');
    const level = t(`growthPlanLevel${heatLevelOf(item.activeCount)}`);
    return t('growthPlanTipActive', { level, count: item.activeCount });
  }
  if (date === today) return t('growthPlanTipTodayEmpty');
  return t(date < today ? 'growthPlanTipMissed' : 'growthPlanTipFuture');
}

/** Whole days since some day long ago: clocks that change don't matter. */
const dayNumberOfDateKey = (date: string): number => Date.parse(`${date}T00:00:00Z`) / DAY_MS;

export interface YearActivityStats {
  activeDays: number;
  /** Percent of the days that have gone by, today included. */
  rate: number;
  longestStreak: number;
}

/** Figures for the year of `today`. */
export function computeYearActivityStats(dates: string[], today: string): YearActivityStats {
  const year = today.slice(0, 4);
  const days = [...new Set(dates)]
    .filter((date) => date.startsWith(`${year}-`))
    .sort()
    .map(dayNumberOfDateKey);
  const elapsed = dayNumberOfDateKey(today) - dayNumberOfDateKey(`${year}-01-01`) + 1;
  let run = 0;
  let longestStreak = 0;
  days.forEach((day, position) => {
    run = day - 1 === days[position - 1] ? run + 1 : 1;
    longestStreak = Math.max(longestStreak, run);
  });
  return { activeDays: days.length, rate: Math.round((100 * days.length) / elapsed), longestStreak };
}
