import { isRecord, listOf, numberOf } from '~/app/base/records/read';
import { DEFAULT_TIME_ZONE, type ScheduledTask } from './scheduledTaskRecords';
import { wallClock } from './wallClock';

export const QUARTER_POSITIONS = ['START', 'MIDDLE', 'END'] as const;
export type QuarterPosition = (typeof QUARTER_POSITIONS)[number];

/** When a task runs, by the clocks of its own zone. */
export interface TaskSchedule {
  /** As in `ScheduledTask`. */
  type: number;
  /** HH:mm */
  time: string;
  /** YYYY-MM-DD, of a task that runs once. */
  date: string;
  /** Of the week; 1 is Monday. */
  days: number[];
  /** Of the month. */
  dates: number[];
  quarterPosition: QuarterPosition | '';
}

/** The fields of a task that say when it runs. */
export type StoredSchedule = Pick<ScheduledTask, 'type' | 'executeConfig'>;
type Zoned = Pick<ScheduledTask, 'timezone'>;

const DAY_SECONDS = 86_400;
const HOUR_MS = 3_600_000;

export const isClockTime = (value: unknown): value is string =>
  typeof value === 'string' && /^([01]\d|2[0-3]):[0-5]\d$/.test(value);

export const isQuarterPosition = (value: unknown): value is QuarterPosition =>
  QUARTER_POSITIONS.some((position) => position === value);

/** Whole numbers within the bounds, ascending, each once. */
export function normalizeDayNumbers(list: unknown, min: number, max: number): number[] {
  const days = listOf(list).map(Number);
  const valid = days.filter((day) => Number.isInteger(day) && day >= min && day <= max);
  return [...new Set(valid)].sort((a, b) => a - b);
}

const two = (value: number) => String(value).padStart(2, '0');

/** HH:mm; more than a day gives more than 24 hours. */
export const clockOf = (seconds: number): string =>
  `${two(Math.floor(seconds / 3600))}:${two(Math.floor((seconds % 3600) / 60))}`;

export function clockToSeconds(time: string): number {
  const [hours, minutes] = time.split(':').map(Number);
  return hours * 3600 + minutes * 60;
}

/** Throws when the schedule makes no sense, or the device doesn't know its zone. */
export function decodeSchedule(task: StoredSchedule & Zoned): TaskSchedule {
  const stored = task.executeConfig;
  const config: unknown = typeof stored === 'string' ? JSON.parse(stored) : stored;
  const type = Number(task.type);
  const second = isRecord(config) ? config.second : undefined;
  const isValid =
    Number.isInteger(second) &&
    Number(second) >= 0 &&
    Number(second) < DAY_SECONDS &&
    /^[1-6]$/.test(`${type}`);
  if (!isRecord(config) || !isValid) throw new Error('invalid schedule');
  const instant = numberOf(config.time) ?? 0;
  const isDated = type === 1 && instant > 0;
  return {
    type,
    time: clockOf(Number(second)),
    date: isDated ? wallClock(instant * 1000, task.timezone || DEFAULT_TIME_ZONE).slice(0, 10) : '',
    days: normalizeDayNumbers(config.days, 1, 7),
    dates: normalizeDayNumbers(config.dates, 1, 31),
    quarterPosition: isQuarterPosition(config.quarterPosition) ? config.quarterPosition : '',
  };
}

/** Nothing for a schedule that can't be read, or whose zone this device doesn't know. */
export function readSchedule(task: StoredSchedule & Zoned): TaskSchedule | undefined {
  try {
    return decodeSchedule(task);
  } catch {
    return undefined;
  }
}

/** Epoch seconds. Throws for a date that doesn't exist, and for a time that the clocks skip. */
export function localToEpoch(date: string, time: string, timeZone: string): number {
  const local = `${date}T${time}:00`;
  const guess = /^\d{4}-\d\d-\d\d$/.test(date) && isClockTime(time) ? Date.parse(`${local}Z`) : NaN;
  if (Number.isNaN(guess) || new Date(guess).toISOString().slice(0, 19) !== local)
    throw new Error('invalid date');
  // A change of the clocks may lie on either side of the guess.
  const offsets = [-36, 0, 36].map((hours) => {
    const instant = guess + hours * HOUR_MS;
    return Date.parse(`${wallClock(instant, timeZone)}Z`) - instant;
  });
  const fitting = offsets
    .map((offset) => guess - offset)
    .filter((instant) => wallClock(instant, timeZone) === local);
  if (!fitting.length) throw new Error('invalid local time');
  // Of a time that comes twice the first one counts.
  return Math.min(...fitting) / 1000;
}

/** The fields that a write carries; a schedule that nobody has changed goes back as it was stored. */
export function encodeSchedule(
  task: StoredSchedule & Zoned,
  schedule: TaskSchedule | undefined,
  changed: boolean,
): StoredSchedule {
  if (!changed || !schedule) return { type: task.type, executeConfig: task.executeConfig };
  const { type, date, time, days, dates, quarterPosition } = schedule;
  const config = {
    second: clockToSeconds(time),
    ...(type === 1 && { time: localToEpoch(date, time, task.timezone || DEFAULT_TIME_ZONE) }),
    ...(type === 3 && { days: normalizeDayNumbers(days, 1, 7) }),
    ...(type === 4 && { dates: normalizeDayNumbers(dates, 1, 31) }),
    ...(type === 6 && { quarterPosition }),
  };
  return { type, executeConfig: JSON.stringify(config) };
}
