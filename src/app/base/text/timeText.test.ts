// @vitest-environment jsdom
import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { ageText, timeText } from './timeText';

initTranslations('zh-CN');

const now = new Date(2026, 0, 5, 0, 0, 30);

it.each([
  ['今天 00:00', new Date(2026, 0, 5)],
  ['昨天 23:50', new Date(2026, 0, 4, 23, 50)],
  ['01-03 00:00', '2026-01-03'],
  ['2025-12-31 08:05', new Date(2025, 11, 31, 8, 5).getTime()],
  ['01-06 08:00', new Date(2026, 0, 6, 8)],
  ['2025-12-31 08:05', String(new Date(2025, 11, 31, 8, 5).getTime())],
  ['2025-12-31 08:05', new Date(2025, 11, 31, 8, 5).getTime() / 1000],
  ['?', 0],
  ['?', ''],
  ['?', 'nonsense'],
])('writes %s', (text, time) => {
  expect(timeText(time, { now, fallback: '?' })).toBe(text);
});

it('takes other words for days and dates', () => {
  const options = {
    now,
    dayText: (daysAgo: number, clock: string) => (daysAgo === 0 ? clock : undefined),
    dates: ['MM/DD', 'YYYY/MM/DD'],
  } as const;
  const times = [new Date(2026, 0, 5, 9, 30), new Date(2026, 0, 4), new Date(2025, 11, 31)];
  expect(times.map((time) => timeText(time, options))).toEqual(['09:30', '01/04', '2025/12/31']);
});

it.each([
  ['刚刚', -10],
  ['刚刚', 59],
  ['59分钟前', 59 * 60],
  ['1小时前', 61 * 60],
  ['6天前', 6.9 * 24 * 3600],
  ['2025/12/28', 8 * 24 * 3600],
])('writes %s for an age of %i seconds', (text, seconds) => {
  expect(ageText(now.getTime() - seconds * 1000, { now })).toBe(text);
});

it.each(['2026-01-05 09:30:00', '2026-01-05T09:30:00.123456'])("reads %s by Beijing's clock", (time) => {
  expect(ageText(time, { now: Date.parse('2026-01-05T01:35:30Z') })).toBe('5分钟前');
});
