import { BEIJING_OFFSET_MINUTES } from '~/app/base/text/dateLib';
import { toUtcText } from '../beijingTime';

export interface MeetingInvitation {
  title: string;
  meetingCode: string;
  /** UTC. */
  startTime: string;
  endTime: string;
  /** "" when the meeting has none. */
  pwd: string;
}

const HOUR_MS = 3_600_000;
const DAY_MS = 24 * HOUR_MS;

const DATE = String.raw`\d{4}[./年-]\d{1,2}[./月-]\d{1,2}日?`;
const ANY_DATE = new RegExp(DATE, 'g');
/** Of "14:00" or "5月10日". */
const CLOCK_OR_DAY = /\b\d{1,2}(?=:\d\d|月\d)/g;

/** A number may be cut by blanks and hyphens, and ends with its line. */
const CODE_PATTERNS = [
  /(?:#?\s*腾讯会议|会议号|会议\s*ID|Meeting\s*ID|Meeting\s*Code)\s*[:：]?\s*(\d(?:\d|-|[^\S\r\n]){6,})/i,
  /(?:^|\W)(\d{3}(?:-|[^\S\r\n])\d{3,4}(?:-|[^\S\r\n])\d{3,4})(?!\w)/,
  /(?:^|\D)(\d{9,12})(?!\d)/,
];

export const plainMeetingCode = (text: string): string => text.replace(/[\s-]/g, '');

/** The number under which an online meeting is joined, or "". */
export function findMeetingCode(text: string): string {
  // A time that follows on the same line is no part of it.
  const timeless = text
    .replace(ANY_DATE, (date) => (readDay(date) === undefined ? date : '\n'))
    .replace(CLOCK_OR_DAY, '\n');
  for (const pattern of CODE_PATTERNS) {
    const found = pattern.exec(timeless);
    if (found) return plainMeetingCode(found[1]);
  }
  return '';
}

/** Where an entry ends: with its line, or at a semicolon that another entry follows. */
const ENTRY_END = String.raw`(?=\s*(?:[;；]\s*[^;；:：\r\n]+[:：]|[\r\n]|$))`;
const PASSWORD = new RegExp(
  String.raw`(?:会议密码|密码|Password|Pwd)\s*[:：]\s*(\S+?)(?=\s|${ENTRY_END})`,
  'i',
);
const TITLE = new RegExp(
  String.raw`(?:会议主题|会议名称|\b(?:Topic|Theme))\s*[:：]\s*([^\r\n]*?)${ENTRY_END}`,
  'i',
);

const findMeetingPassword = (text: string): string => PASSWORD.exec(text)?.[1] ?? '';

const NO_TITLE = /^https?:|会议时间|Time|Meeting\s*ID|腾讯会议|密码|Password/i;

function findMeetingTitle(text: string): string {
  const labelled = TITLE.exec(text)?.[1];
  const lines = text.split(/\r\n?|\n/).map((line) => line.trim());
  const title = labelled?.trim() || lines.find((line) => line && !NO_TITLE.test(line)) || '';
  return title.slice(0, 80);
}

const CLOCK = String.raw`\d{1,2}:\d{2}(?::\d{2})?`;
/** Meetings that repeat name their first and last day before the hours. */
const RANGE = new RegExp(
  String.raw`(${DATE})(?:\s*[-~～到至]\s*${DATE})?\s+(${CLOCK})(?:\s*[-~～到至]\s*(?:(${DATE})\s+)?(${CLOCK}))?`,
);

/** Midnight of a real day, as if it were UTC. */
function readDay(text: string): number | undefined {
  const [year, month, day] = (text.match(/\d+/g) ?? []).map(Number);
  const date = new Date(Date.UTC(year, month - 1, day));
  return date.getUTCMonth() === month - 1 && date.getUTCDate() === day ? date.getTime() : undefined;
}

/** Since midnight; undefined for 25:00. */
function readClock(text = ''): number | undefined {
  const [hours, minutes, seconds = 0] = text.split(':').map(Number);
  return text && hours < 24 && minutes < 60 && seconds < 60
    ? ((hours * 60 + minutes) * 60 + seconds) * 1000
    : undefined;
}

/** Minutes that the invitation's clock is ahead of UTC; Beijing's where it names none. */
function invitationOffsetMinutes(text: string): number {
  const found = /\((?:GMT|UTC)\s*([+-])\s*(\d{1,2})(?::(\d{2}))?\)/i.exec(text);
  if (!found) return BEIJING_OFFSET_MINUTES;
  const [, sign, hours, minutes = '0'] = found;
  return (sign === '-' ? -1 : 1) * (Number(hours) * 60 + Number(minutes));
}

function findMeetingTimeRange(text: string): Pick<MeetingInvitation, 'startTime' | 'endTime'> | undefined {
  const [, startDate, startText, endDate, endText] = RANGE.exec(text) ?? [];
  const [day, clock] = [startDate && readDay(startDate), readClock(startText)];
  if (day === undefined || day === '' || clock === undefined) return undefined;
  const start = day + clock;
  const endDay = (endDate && readDay(endDate)) || day;
  const endClock = readClock(endText);
  let end = endClock === undefined ? endDay + clock + HOUR_MS : endDay + endClock;
  // From 23:00 to 00:30 leads into the next day.
  if (!endDate && end < start) end += DAY_MS;
  const offset = invitationOffsetMinutes(text) * 60_000;
  return { startTime: toUtcText(start - offset), endTime: toUtcText(end - offset) };
}

/** Reads what a meeting application shares; nothing unless it names a number and a time. */
export function parseMeetingInvitation(value: string): MeetingInvitation | undefined {
  const text = value.trim();
  const meetingCode = findMeetingCode(text);
  const range = findMeetingTimeRange(text);
  if (!meetingCode || !range) return undefined;
  return { title: findMeetingTitle(text) || 'AI听会', meetingCode, ...range, pwd: findMeetingPassword(text) };
}
