import { beforeAll, expect, it } from 'vitest';
import { initTranslations, translate } from '~/i18n/translate';
import { computeYearActivityStats, describeCalendarDay } from './calendarDays';

beforeAll(() => initTranslations('zh-CN'));

it.each([
  ['2026-05-03', 3, '渐入佳境 · 3 次有效对话'],
  ['2026-05-03', 0, '已补登 · 仅修复连续活跃'],
  ['2026-05-03', undefined, '当日没有有效对话 · 可消耗 1 张补登卡'],
  ['2026-05-04', undefined, '今日还没有留下足迹 · 完成一次有效对话即可点亮'],
  ['2026-05-05', undefined, '尚未到达'],
])('says of %s with %s answers: %s', (date, activeCount, words) => {
  const item = activeCount === undefined ? undefined : { date, activeCount };
  expect(describeCalendarDay({ date, today: '2026-05-04', item }, translate)).toBe(words);
});

it.each([
  ['2026-01-01 2026-01-02 2026-01-03 2026-01-10 2026-02-01', [5, 14, 3]],
  ['2025-12-31 2026-01-31 2026-02-01 2026-02-01', [2, 6, 2]],
  ['', [0, 0, 0]],
])('counts the year of %s', (dates, figures) => {
  const stats = computeYearActivityStats(dates.split(' '), '2026-02-05');
  expect([stats.activeDays, stats.rate, stats.longestStreak]).toEqual(figures);
});
