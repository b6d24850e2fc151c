/*
 * Builds meeting rows afresh from unknown values, taking over only what a row shows and giving
 * every unusable field a fallback. keepFoundMeetings runs it both before storing and after
 * reading, so its results must pass through it again unchanged.
 */
import { type Fields, listOf, recordOf } from '~/app/base/records/read';
import type { Meeting, MeetingStatus } from '../records/Meeting';
import { meetingRoute } from '../records/meetingRoute';

/** A meeting of which only what its row shows is known. */
export type KeptRow = Meeting;

const STATUSES: readonly unknown[] = ['bookable', 'live', 'replay', 'file', 'processing'];
const MOST_LETTERS = 500;

const text = (value: unknown) => (typeof value === 'string' ? value.slice(0, MOST_LETTERS) : '');
/**
 * Numeric text counts as well: "12" becomes 12. Zero, fractions and numbers too large to be exact
 * become undefined.
 */
const idOf = (value: unknown) => (Number.isSafeInteger(Number(value)) && Number(value)) || undefined;

/**
 * Flags are set only by a literal true, so a stored "true" or 1 counts as false. An unknown status
 * falls back to 'file', and any permission other than 'denied' to 'allowed'.
 */
function toKeptRow(row: Fields): KeptRow {
  const status = STATUSES.includes(row.status) ? (row.status as MeetingStatus) : 'file';
  return {
    id: text(row.id),
    title: text(row.title),
    liveId: idOf(row.liveId),
    amtgId: idOf(row.amtgId),
    relationType: idOf(row.relationType),
    startTime: text(row.startTime),
    endTime: text(row.endTime),
    date: text(row.date),
    dateText: text(row.dateText),
    time: text(row.time),
    status,
    currentState: Number(row.currentState) || 0,
    label: text(row.label),
    processingLabel: text(row.processingLabel) || undefined,
    source: text(row.source),
    aiListen: row.aiListen === true,
    isNetworkResource: row.isNetworkResource === true,
    isSubscribed: row.isSubscribed === true,
    isFavorite: row.isFavorite === true,
    permission: row.permission === 'denied' ? 'denied' : 'allowed',
    // Whoever opens it asks for the rest.
    network: false,
    hasPlayback: false,
    hasCaption: false,
    hasMinutes: false,
    hasAbstract: false,
    canOpen: true,
    canListen: false,
  };
}

/** What is stored of rows, and what is read again. Rows that lead nowhere stay out. */
export const readKeptRows = (rows: unknown): KeptRow[] =>
  listOf(rows)
    .map((row) => toKeptRow(recordOf(row)))
    .filter((row) => row.title.trim() && meetingRoute(row));
