import type { TradingSession } from './tradingSessionCalendar';

const ITEM = /^([TD])?(\d{1,2}):(\d{2})-([TD])?(\d{1,2}):(\d{2})$/;

/** "T" is the trading day; anything else counts from the day before. */
const minuteOf = (day: string | undefined, hours: string, minutes: string): number =>
  60 * Number(hours) + Number(minutes) - (day === 'T' ? 0 : 1440);

function sessionOf(item: string): TradingSession | [] {
  const match = ITEM.exec(item);
  if (!match) return [];
  const [, startDay, startHours, startMinutes, endDay, endHours, endMinutes] = match;
  const start = minuteOf(startDay, startHours, startMinutes);
  let end = minuteOf(endDay, endHours, endMinutes);
  while (end <= start) end += 1440;
  return { start, end };
}

/** Of alternatives between "|" the second one counts. */
function sessionsOf(group: string): TradingSession[] {
  const parts = group.split('|');
  return (parts[1] ?? parts[0])
    .split(',')
    .flatMap(sessionOf)
    .sort((one, other) => one.start - other.start || one.end - other.end);
}

/** Reads a rule such as `[D21:00-D23:00,T09:00-T10:15]`: the first group that names a session. */
export function readTradeInfo(rule: string): TradingSession[] {
  const text = rule.replace(/\s/g, '');
  let groups = Array.from(text.matchAll(/\[([^\]]*)\]/g), ([, group]) => group);
  if (!groups.length && text.startsWith('[')) groups = [text.slice(1)];
  return groups.map(sessionsOf).find((sessions) => sessions.length > 0) ?? [];
}
