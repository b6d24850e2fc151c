/*
 * Pins down the wording for a client's last activity around midnight, the 29-day limit, the turn
 * of the year and a time still to come.
 */
import { expect, it } from 'vitest';
import { initTranslations } from '~/i18n/translate';
import { formatLinkActivityTime } from './formatLinkActivityTime';

// An empty time parses to NaN, which must give no text instead of a broken date.
it.each([
  ['2026-03-31T09:05', '2026-03-31T23:00', 'Today 09:05'],
  ['2025-12-31T23:50', '2026-01-01T00:10', 'Yesterday 23:50'],
  ['2026-03-02T09:05', '2026-03-31T08:00', '29 days ago 09:05'],
  ['2026-03-01T09:05', '2026-03-31T08:00', '03/01 09:05'],
  ['2025-12-30T09:05', '2026-01-01T08:00', '2025/12/30 09:05'],
  ['2026-04-02T09:05', '2026-03-31T08:00', '04/02 09:05'],
  ['', '2026-03-31T08:00', ''],
])('tells of %s at %s as "%s"', (time, now, text) => {
  initTranslations('en-US');
  expect(formatLinkActivityTime(Date.parse(time), Date.parse(now))).toBe(text);
});
