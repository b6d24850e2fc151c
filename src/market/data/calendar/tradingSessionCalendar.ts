import { futuresSessionProfile } from './futuresSessionProfile';

// Which minutes a market trades, and where a clock time lies on the axis of its day. Nothing here ever fails: what
// can't be read is -1, false or an empty text.

export type TradingMarketKey = 'CN' | 'HK' | 'US' | 'USF' | 'EU' | 'FUTURE';

/** Minutes after midnight on the market's own clock; both ends are traded. */
export interface TradingSession {
  start: number;
  end: number;
}

export interface SessionAxisLabel {
  text: string;
  minuteOfDay: number;
  /** How the text is aligned to its point. */
  anchor: 'start' | 'middle' | 'end';
}

export const TRADING_SESSIONS: Readonly<Record<TradingMarketKey, readonly TradingSession[]>> = {
  CN: [
    { start: 570, end: 690 },
    { start: 780, end: 900 },
  ],
  HK: [
    { start: 570, end: 720 },
    { start: 780, end: 960 },
  ],
  US: [{ start: 570, end: 960 }],
  // Overnight: the second session begins where the first one ends.
  USF: [
    { start: 1020, end: 1440 },
    { start: 0, end: 960 },
  ],
  EU: [{ start: 540, end: 1050 }],
  // An axis of 23 hours that begins at 18:00.
  FUTURE: [{ start: 0, end: 1380 }],
};

const label = (
  text: string,
  minuteOfDay: number,
  anchor: SessionAxisLabel['anchor'] = 'middle',
): SessionAxisLabel => ({ text, minuteOfDay, anchor });

export const SESSION_AXIS_LABELS: Readonly<Record<TradingMarketKey, readonly SessionAxisLabel[]>> = {
  CN: [label('09:30', 570, 'start'), label('11:30/13:00', 690), label('15:00', 900, 'end')],
  HK: [label('09:30', 570, 'start'), label('12:00/13:00', 720), label('16:00', 960, 'end')],
  US: [
    label('09:30', 570, 'start'),
    label('11:00', 660),
    label('12:45', 765),
    label('14:15', 855),
    label('16:00', 960, 'end'),
  ],
  USF: [label('17:00', 1020, 'start'), label('00:00', 0), label('09:30', 570), label('16:00', 960, 'end')],
  EU: [label('09:00', 540, 'start'), label('13:15', 795), label('17:30', 1050, 'end')],
  FUTURE: [
    label('18:00', 0, 'start'),
    label('23:45', 345),
    label('5:30', 690),
    label('11:15', 1035),
    label('17:00', 1380, 'end'),
  ],
};

const twoDigits = (number: number): string => String(number).padStart(2, '0');

/** "hhmm" of a minute that may lie on the day before or after. */
export function slotKeyOfMinute(minute: number): string {
  const ofDay = ((Math.round(minute) % 1440) + 1440) % 1440;
  return twoDigits(Math.floor(ofDay / 60)) + twoDigits(ofDay % 60);
}

/** Both ends of each session, but midnight once where the next one begins with it. */
const slotsOf = (sessions: readonly TradingSession[]): readonly string[] =>
  sessions.flatMap(({ start, end }) =>
    Array.from({ length: Math.min(end, 1439) - start + 1 }, (_, index) => slotKeyOfMinute(start + index)),
  );

/** Every trading minute as "hhmm", in trading order: a key's index is its place on the axis of one day. */
export const SESSION_SLOTS = {
  CN: slotsOf(TRADING_SESSIONS.CN),
  HK: slotsOf(TRADING_SESSIONS.HK),
  US: slotsOf(TRADING_SESSIONS.US),
  USF: slotsOf(TRADING_SESSIONS.USF),
  EU: slotsOf(TRADING_SESSIONS.EU),
} as const;
export const CN_SESSION_SLOTS = SESSION_SLOTS.CN;
export const CN_LAST_SLOT = CN_SESSION_SLOTS.length - 1;

export const EU_EXCHANGE_SUFFIXES: readonly string[] =
  'DF DE PA AS BR L MI MC SS HE CO VI AT LX LI IR OL ZR SW NX BK PO'.split(' ');
export const US_FUTURES_EXCHANGE_SUFFIXES: readonly string[] = 'CME CBT NYB CMX KCBOT NYM'.split(' ');
const FUTURES_EXCHANGE_SUFFIXES =
  'SHF DCE CZC CFE INE GFE GFEX CBT CME CMX IPE LME NYM NYB SG TCE TOCOM'.split(' ');

/** The market by the code's exchange, else by the market's name. */
export function tradingMarketOf(marketName: string | undefined, zoltCode: string): TradingMarketKey {
  const suffix = zoltCode.toUpperCase().split('.').pop() ?? '';
  if (suffix === 'HK') return 'HK';
  if (FUTURES_EXCHANGE_SUFFIXES.includes(suffix)) return 'FUTURE';
  if (US_FUTURES_EXCHANGE_SUFFIXES.includes(suffix)) return 'USF';
  if (['US', 'N', 'O', 'A'].includes(suffix)) return 'US';
  if (EU_EXCHANGE_SUFFIXES.includes(suffix)) return 'EU';
  const name = (marketName ?? '').toUpperCase();
  const names = (...parts: string[]) => parts.some((part) => name.includes(part));
  if (names('HK')) return 'HK';
  if (names('US', 'NY', 'NASDAQ')) return 'US';
  return names('EU', 'XETRA', 'EURONEXT', 'DEUTSCHE') ? 'EU' : 'CN';
}

type ClockTime = string | number | null | undefined;

/** The last four digits; of a timestamp in milliseconds its UTC hours and minutes. */
function clockDigitsOf(time: ClockTime): string {
  const digits = String(time ?? '').replace(/\D/g, '');
  if (digits.length < 4) return '';
  if (digits.length !== 13) return digits.slice(-4);
  const date = new Date(Number(digits));
  return Number.isNaN(date.getTime()) ? '' : twoDigits(date.getUTCHours()) + twoDigits(date.getUTCMinutes());
}

function minuteOf(time: ClockTime): number | null {
  const digits = clockDigitsOf(time);
  return digits ? 60 * Number(digits.slice(0, 2)) + Number(digits.slice(2)) : null;
}

/** An unknown market trades like the mainland's. */
function knownMarket(market: string): TradingMarketKey {
  const key = market.toUpperCase();
  return (Object.keys(TRADING_SESSIONS) as TradingMarketKey[]).find((known) => known === key) ?? 'CN';
}

export function lastSlotIndex(market = 'CN', zoltCode = ''): number {
  const key = knownMarket(market);
  return key === 'FUTURE' ? futuresSessionProfile(zoltCode).lastSlot : SESSION_SLOTS[key].length - 1;
}

/** Hours of futures may begin in the evening before: the minute moves on until it isn't before the first session. */
function futuresMinute(minute: number, [first]: readonly TradingSession[]): number {
  return minute < first.start ? minute + 1440 * Math.ceil((first.start - minute) / 1440) : minute;
}

/** The place of a clock time on the axis of one day; times outside it lie at the nearest end. -1 if unreadable. */
export function slotIndexOfTime(time: ClockTime, market = 'CN', zoltCode = ''): number {
  const minute = minuteOf(time);
  if (minute === null) return -1;
  const key = knownMarket(market);
  if (key === 'FUTURE') {
    const { sessions } = futuresSessionProfile(zoltCode);
    return sessionOffsetOf(futuresMinute(minute, sessions), sessions);
  }
  if (key === 'USF') {
    if (minute >= 1020) return minute - 1020;
    return minute <= 960 ? 420 + minute : 1380;
  }
  let slots = 0;
  for (const { start, end } of TRADING_SESSIONS[key]) {
    // In the break: the last slot before it.
    if (minute < start) return Math.max(0, slots - 1);
    if (minute <= end) return slots + minute - start;
    slots += end - start + 1;
  }
  return slots - 1;
}

export function isInTradingSession(time: ClockTime, market = 'CN', zoltCode = ''): boolean {
  const minute = minuteOf(time);
  if (minute === null) return false;
  const key = knownMarket(market);
  const isWithin = (at: number, sessions: readonly TradingSession[]) =>
    sessions.some(({ start, end }) => at >= start && at <= end);
  if (key === 'FUTURE') {
    const { sessions } = futuresSessionProfile(zoltCode);
    return isWithin(futuresMinute(minute, sessions), sessions);
  }
  // Hong Kong's noon belongs to the break, the mainland's 11:30 doesn't.
  if (key === 'HK' && minute === 720) return false;
  return isWithin(minute, TRADING_SESSIONS[key]);
}

export const hasSlot = (time: ClockTime, slots: readonly string[]): boolean => slotIndexIn(time, slots) >= 0;

/** Whole days of minutes are looked up at each push, so each list of slots gets its index once. */
const slotIndexes = new WeakMap<readonly string[], Map<string, number>>();

function indexOfSlots(slots: readonly string[]): Map<string, number> {
  let index = slotIndexes.get(slots);
  if (!index) {
    index = new Map();
    for (const [place, slot] of slots.entries()) if (!index.has(slot)) index.set(slot, place);
    slotIndexes.set(slots, index);
  }
  return index;
}

export function slotIndexIn(time: ClockTime, slots: readonly string[]): number {
  const index = indexOfSlots(slots);
  return index.get(String(time)) ?? index.get(clockDigitsOf(time)) ?? -1;
}

/** How many trading minutes lie before a minute: its place on an axis without breaks. */
export function sessionOffsetOf(minuteOfDay: number, sessions: readonly TradingSession[]): number {
  if (!sessions.length) return 0;
  const lengths = sessions.map(({ start, end }) => end - start);
  const total = lengths.reduce((sum, length) => sum + length, 0);
  const last = sessions[sessions.length - 1];
  const wrapsAtMidnight = sessions[0].start > last.end;
  if (wrapsAtMidnight && minuteOfDay <= last.end) return total - lengths[lengths.length - 1] + minuteOfDay;
  let sum = 0;
  for (const [index, { start, end }] of sessions.entries()) {
    if (minuteOfDay < start) return sum;
    if (minuteOfDay < end) return sum + minuteOfDay - start;
    sum += lengths[index];
  }
  return sum;
}
