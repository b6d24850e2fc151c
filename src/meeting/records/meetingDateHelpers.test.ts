import { beforeEach, expect, it, vi } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { formatMeetingDayLabel, isMeetingDate, resolveMeetingDateRange } from './meetingDateHelpers';

beforeEach(() => {
  initTranslations('zh-CN');
  vi.useFakeTimers({ now: Date.parse('2024-05-10T17:00:00Z') });
});

it.each([
  ['2024-02-29', true],
  ['2026-02-30', false],
  ['2026-2-3', false],
  ['0099-01-01', false],
  ['', false],
])('%s is a day: %s', (text, isDay) => expect(isMeetingDate(text)).toBe(isDay));

it.each([
  [['2026-05-10', ''], '2026-05-10 2026-05-10'],
  [['', '2026-05-10'], '2026-05-10 2026-05-10'],
  [['2026-05-10', '2026-05-01'], '2026-05-10 2026-05-10'],
  // In Beijing it is the 11th.
  [['', ''], '2024-05-10 2024-05-11'],
])('completes %j', ([start, end], range) =>
  expect(Object.values(resolveMeetingDateRange(start, end)).join(' ')).toBe(range),
);

it.each([
  ['2026-01-05', 'zh-CN', '1月5日 周一'],
  ['2026-01-05', 'en-US', 'Mon, Jan 5'],
  ['待定', 'en-US', '待定'],
])('calls %s in %s %s', (date, language, label) => expect(formatMeetingDayLabel(date, language)).toBe(label));
