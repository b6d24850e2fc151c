/*
 * Checks the two ways of placing a time on a day's axis. Slots count both ends of a session, while
 * offsets count the minutes between them, so the same clock time can have different places. The
 * futures rows also depend on the code, whose hours come from its own profile.
 */
import { expect, it } from 'vitest';
import {
  isInTradingSession,
  lastSlotIndex,
  SESSION_SLOTS,
  sessionOffsetOf,
  slotIndexIn,
  slotIndexOfTime,
  TRADING_SESSIONS,
  tradingMarketOf,
} from './tradingSessionCalendar';

it('knows every trading minute by its place in the list', () => {
  const lengths = Object.fromEntries(
    Object.entries(SESSION_SLOTS).map(([key, slots]) => [key, slots.length]),
  );
  // Both ends count: CN has 121 + 121. USF has 420 up to 23:59 and 961 from midnight, which is
  // listed once.
  expect(lengths).toEqual({ CN: 242, HK: 332, US: 391, USF: 1381, EU: 511 });
  for (const [market, slots] of Object.entries(SESSION_SLOTS)) {
    const places = slots.map((slot) => slotIndexOfTime(slot, market));
    expect(places).toEqual(slots.map((_, index) => index));
    expect(lastSlotIndex(market)).toBe(slots.length - 1);
  }
});

// A time in a break or outside the day still gets the nearest slot, so the place alone doesn't
// tell whether it is traded.
it.each([
  ['1200', 'CN', '', 120, false],
  ['1130', 'CN', '', 120, true],
  ['0925', 'cn', '', 0, false],
  ['1501', 'nowhere', '', 241, false],
  ['1200', 'HK', '', 150, false],
  ['1300', 'HK', '', 151, true],
  ['1630', 'USF', '', 1380, false],
  ['0930', 'FUTURE', 'M.DCE', 150, true],
  ['2100', 'FUTURE', 'CU.SHF', 0, true],
  ['0230', 'FUTURE', 'AU.SHF', 330, true],
  ['0230', 'FUTURE', 'CU2409.SHF', 120, false],
  [Date.UTC(2026, 0, 5, 9, 30), 'CN', '', 0, true],
  ['930', 'CN', '', -1, false],
  [undefined, 'US', '', -1, false],
])('places %s in %s %s', (time, market, code, slot, isTraded) => {
  expect(slotIndexOfTime(time, market, code)).toBe(slot);
  expect(isInTradingSession(time, market, code)).toBe(isTraded);
});

// The whole code matters, not just its exchange: CU and CU2409 differ by 120.
it.each([
  ['CU.SHF', 465],
  ['CU2409.SHF', 345],
  ['IF2409.CFE', 225],
  ['B.IPE', 1439],
  ['CL.NYM', 1380],
  ['S.CBT', 1100],
])('knows the hours of %s', (code, lastSlot) => expect(lastSlotIndex('FUTURE', code)).toBe(lastSlot));

// SH is in none of the suffix lists, so there the name decides. NYM is in both futures lists, and
// FUTURE is asked first.
it.each([
  ['', 'CL.NYM', 'FUTURE'],
  ['', 'W.KCBOT', 'USF'],
  ['', 'AAPL.O', 'US'],
  ['', 'SHEL.L', 'EU'],
  ['NASDAQ', '600000.SH', 'US'],
  ['', '600000.SH', 'CN'],
  ['nasdaq global', 'X', 'US'],
])('finds the market of %s %s', (name, code, market) => expect(tradingMarketOf(name, code)).toBe(market));

it('counts the minutes before a minute, also past midnight', () => {
  // Minute 100 lies after midnight: 1380 - 960 + 100 = 520. Minute 1000 is between close and open
  // and counts as 0.
  const offsets = [1020, 0, 100, 570, 960, 1000].map((minute) =>
    sessionOffsetOf(minute, TRADING_SESSIONS.USF),
  );
  expect(offsets).toEqual([0, 420, 520, 990, 1380, 0]);
  // The break has no length here: 11:30 and 13:00 share 120, though their slots are 120 and 121.
  expect([690, 780].map((minute) => sessionOffsetOf(minute, TRADING_SESSIONS.CN))).toEqual([120, 120]);
  expect(slotIndexIn('1200', SESSION_SLOTS.CN)).toBe(-1);
});
