/*
 * Writes each record as one line of text to the console method for its level. The line is put
 * together from time, scope, level and message, followed by the data as `name=value` pairs.
 */
import type { LogRecord, LogTransport } from './LogRecord';
import { isRecord } from './logSettings';

/**
 * Info, debug and trace share `console.log`; the level stays readable in the line itself.
 */
const CONSOLE_METHODS = { error: 'error', warn: 'warn', info: 'log', debug: 'log', trace: 'log' } as const;

/** The later build keeps a log of its own, and shows here only what somebody should look at. */
export const ConsoleTransport: LogTransport = {
  send(record) {
    const { level } = record;
    if (globalThis.IS_LATER_BUILD && level !== 'error' && level !== 'warn') return;
    console[CONSOLE_METHODS[level]](formatLogLine(record));
  },
};

/** `2026-08-13-14:31:07.042 [HQFormat.Worker] [DEBUG] worker started name=value …`, in local time. */
function formatLogLine({ time, scope, level, message, data }: LogRecord): string {
  const parts = [formatTime(new Date(time)), `[${scope}]`, `[${level.toUpperCase()}]`, message];
  const text = formatData(data);
  // Missing data, an empty object and one with only undefined fields give an empty text, which
  // would leave a trailing space.
  if (text) parts.push(text);
  return parts.join(' ');
}

function formatTime(date: Date): string {
  const pad = (value: number, digits = 2) => String(value).padStart(digits, '0');
  // `getMonth` counts from 0, so August is 7 and is written as 08.
  const day = [pad(date.getFullYear(), 4), pad(date.getMonth() + 1), pad(date.getDate())].join('-');
  const clock = [pad(date.getHours()), pad(date.getMinutes()), pad(date.getSeconds())].join(':');
  return `${day}-${clock}.${pad(date.getMilliseconds(), 3)}`;
}

function formatData(data: unknown): string {
  if (data === undefined) return '';
  if (!isRecord(data)) return String(data);
  return Object.entries(data)
    .filter(([, value]) => value !== undefined)
    .map(([name, value]) => `${name}=${isRecord(value) ? toJson(value) : String(value)}`)
    .join(' ');
}

/**
 * `JSON.stringify` throws on a bigint and on a circle. The replacer writes bigints as strings; a
 * circle ends in the catch, where a plain object becomes `[object Object]`.
 */
function toJson(value: object): string {
  try {
    return JSON.stringify(value, (_name, member: unknown) =>
      typeof member === 'bigint' ? member.toString() : member,
    );
  } catch {
    return String(value);
  }
}
