import {
  sessionOffsetOf,
  slotKeyOfMinute,
  type SessionAxisLabel,
  type TradingSession,
} from './tradingSessionCalendar';

export interface TimeAxisLabel extends SessionAxisLabel {
  hhmm: string;
}

interface PlacedLabel extends TimeAxisLabel {
  /** Trading minutes before it. */
  offset: number;
}

const AXIS_WIDTH = 360;
const CHARACTER_WIDTH = 5.8;
const LEAST_WIDTH = 24;
const GAP = 4;
const WANTED = 5;

const clockText = (minute: number): string => slotKeyOfMinute(minute).replace(/^../, '$&:');

function place(
  minute: number,
  offset: number,
  anchor: PlacedLabel['anchor'],
  text = clockText(minute),
): PlacedLabel {
  return { text, minuteOfDay: minute, hhmm: slotKeyOfMinute(minute), anchor, offset };
}

function minuteAt(offset: number, sessions: readonly TradingSession[]): number {
  let passed = 0;
  for (const { start, end } of sessions) {
    if (passed + end - start >= offset) return Math.round(start + offset - passed);
    passed += end - start;
  }
  return sessions[sessions.length - 1].end;
}

/** A day without a break gets more labels, at the simplest fractions first. */
function fillUp(labels: PlacedLabel[], sessions: readonly TradingSession[], total: number): void {
  for (let parts = 4; parts <= 12; parts += 1) {
    for (let part = 1; part < parts && labels.length < WANTED; part += 1) {
      const offset = (total * part) / parts;
      if (labels.some((label) => Math.abs(label.offset - offset) <= 0.5)) continue;
      labels.push(place(minuteAt(offset, sessions), offset, 'middle'));
    }
  }
}

function extentOf(
  { text, minuteOfDay, anchor }: PlacedLabel,
  sessions: readonly TradingSession[],
  total: number,
) {
  const x = (AXIS_WIDTH * sessionOffsetOf(minuteOfDay, sessions)) / total;
  const width = Math.max(LEAST_WIDTH, CHARACTER_WIDTH * text.length);
  const left = { start: x, middle: x - width / 2, end: x - width }[anchor];
  return { left, right: left + width };
}

/** Those that would touch one before them, or the last, are left out. */
function thinOut(labels: PlacedLabel[], sessions: readonly TradingSession[], total: number): PlacedLabel[] {
  if (labels.length <= 2) return labels;
  const extents = labels.map((label) => extentOf(label, sessions, total));
  const kept = new Set([0, labels.length - 1]);
  for (let index = 1; index < labels.length - 1; index += 1) {
    const { left, right } = extents[index];
    const touches = [...kept].some(
      (other) => left < extents[other].right + GAP && right > extents[other].left - GAP,
    );
    if (!touches) kept.add(index);
  }
  return labels.filter((_, index) => kept.has(index));
}

/** The clock times under a chart of one trading day. */
export function labelSessions(sessions: readonly TradingSession[]): TimeAxisLabel[] {
  const total = sessions.reduce((sum, { start, end }) => sum + Math.max(0, end - start), 0);
  if (total <= 0) return [];
  const labels = [place(sessions[0].start, 0, 'start')];
  let passed = 0;
  for (const [index, { start, end }] of sessions.entries()) {
    passed += end - start;
    const next = sessions[index + 1];
    if (next && next.start > end) {
      labels.push(place(end, passed, 'middle', `${clockText(end)}/${clockText(next.start)}`));
    }
  }
  const hasBreak = labels.length > 1;
  labels.push(place(sessions[sessions.length - 1].end, total, 'end'));
  if (!hasBreak) fillUp(labels, sessions, total);
  labels.sort((one, other) => one.offset - other.offset);
  return thinOut(labels, sessions, total).map(({ text, minuteOfDay, hhmm, anchor }) => ({
    text,
    minuteOfDay,
    hhmm,
    anchor,
  }));
}
