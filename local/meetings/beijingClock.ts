export const MINUTE = 60_000;
export const HOUR = 60 * MINUTE;
export const DAY = 24 * HOUR;
const AHEAD = 8 * HOUR;

/** A clock of Beijing so many days from today. */
export const beijingTime = (daysFromToday: number, hour: number): number =>
  Math.floor((Date.now() + AHEAD) / DAY + daysFromToday) * DAY - AHEAD + hour * HOUR;

/** As the meeting service writes times: in UTC. */
export const utcText = (time: number): string => new Date(time).toISOString().slice(0, 19).replace('T', ' ');

/** As the other services write them: by Beijing's clock, without saying so. */
export const beijingText = (time = Date.now()): string => utcText(time + AHEAD);

/** Reads such a text, or the same in Beijing's time. */
export function readTime(text: unknown, { isBeijing = false } = {}): number | undefined {
  const time = typeof text === 'string' ? Date.parse(`${text.replace(' ', 'T')}Z`) : Number.NaN;
  return Number.isNaN(time) ? undefined : time - (isBeijing ? AHEAD : 0);
}
