import type { SessionAxisLabel, TradingSession } from './tradingSessionCalendar';

export interface SessionProfile {
  /** Minutes that go on past midnight: 2460 is 17:00 of the next day. */
  sessions: TradingSession[];
  /** All trading minutes, and so the largest index. */
  lastSlot: number;
  labels: SessionAxisLabel[];
}

const DAY = 1440;
const daySessions: readonly TradingSession[] = [
  { start: 540, end: 615 },
  { start: 630, end: 690 },
  { start: 810, end: 900 },
];
const CHINESE_EXCHANGES = 'SHF DCE CZC INE GFE GFEX CFE'.split(' ');
const NIGHT_TO_0100_PRODUCTS = 'CU AL ZN PB NI SN SS BC'.split(' ');
const NIGHT_TO_0230_PRODUCTS = 'AU AG SC LU'.split(' ');
const DAY_ONLY_FUTURES = 'JD.DCE LH.DCE RR.DCE AP.CZC CJ.CZC UR.CZC PK.CZC'.split(' ');

/** From start to end on the clock; an end that isn't later lies on the next day. */
const windows: Record<string, [start: number, end: number]> = {
  IPE: [60, 1380],
  LME: [60, 1140],
  NYB: [1200, 840],
  CBT: [1140, 800],
};
const OVERNIGHT: [start: number, end: number] = [1080, 1020];

function clockText(minute: number): string {
  const ofDay = Math.round(minute) % DAY;
  return [Math.floor(ofDay / 60), ofDay % 60].map((number) => String(number).padStart(2, '0')).join(':');
}

const anchors = ['start', 'middle', 'middle', 'middle', 'end'] as const;

function singleWindow([start, end]: [start: number, end: number], code: string): SessionProfile {
  const length = end > start ? end - start : end + DAY - start;
  // Brent's quarters don't fall on whole minutes.
  const minutes =
    code === 'B.IPE'
      ? [1381, 1741, 2101, 2461, 2820]
      : anchors.map((_, quarter) => start + (length * quarter) / 4);
  return {
    sessions: [{ start, end: start + length }],
    lastSlot: length,
    labels: minutes.map((minuteOfDay, index) => ({
      text: clockText(minuteOfDay),
      minuteOfDay,
      anchor: anchors[index],
    })),
  };
}

function chineseSessions(code: string): TradingSession[] {
  const [product, exchange] = code.split('.');
  if (exchange === 'CFE' || DAY_ONLY_FUTURES.includes(code)) return [...daySessions];
  let nightEnd = 1380;
  if (NIGHT_TO_0100_PRODUCTS.includes(product)) nightEnd = 1500;
  if (NIGHT_TO_0230_PRODUCTS.includes(product)) nightEnd = 1590;
  return [
    { start: 1260, end: nightEnd },
    ...daySessions.map(({ start, end }) => ({ start: start + DAY, end: end + DAY })),
  ];
}

/** The trading hours of a future, which its exchange and product decide. */
export function futuresSessionProfile(zoltCode: string): SessionProfile {
  const code = zoltCode.toUpperCase();
  const suffix = code.split('.').pop() ?? '';
  if (code === 'B.IPE') return singleWindow([1381, 1380], code);
  if (!CHINESE_EXCHANGES.includes(suffix)) return singleWindow(windows[suffix] ?? OVERNIGHT, code);
  const sessions = chineseSessions(code);
  const { start } = sessions[0];
  const { end } = sessions[sessions.length - 1];
  return {
    sessions,
    lastSlot: sessions.reduce((sum, session) => sum + session.end - session.start, 0),
    labels: [
      { text: clockText(start), minuteOfDay: start, anchor: 'start' },
      { text: clockText(end), minuteOfDay: end, anchor: 'end' },
    ],
  };
}
