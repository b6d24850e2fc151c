/*
 * Loads the popular meetings in the shown language and gives them out as clean, sorted rows.
 * Answers from the service and records read from storage go through the same normalizing, so both
 * obey the same rules. Each record carries its language and time, and two ages are judged from
 * them: ten minutes for being fresh, a day for being shown at all.
 */
import { listOf, recordOf } from '~/app/base/records/read';
import { forAccountOnDevice } from '~/app/net/forAccountOnDevice';
import { shownLanguage } from '~/i18n/shownLanguage';
import { startTextOf } from '../../data/lists/mergeMeetingRecords';
import { getPopularMeetings } from '../../data/service/meetingLists';
import { isMeetingDate } from '../../records/meetingDateHelpers';
import { meetingRoute } from '../../records/meetingRoute';
import { byLatestStart } from '../found/matchMeetingsLocally';
import { type KeptRow, readKeptRows } from '../keptRows';

interface PopularMeetings {
  language: string;
  rows: KeptRow[];
  updatedAt: number;
}

const MOST_ROWS = 20;
/** What was popular yesterday is no longer shown; it is asked for again much earlier. */
const SHOWN_MS = 24 * 3_600_000;
const FRESH_MS = 10 * 60_000;

const isDated = (row: KeptRow) => isMeetingDate(startTextOf(row).slice(0, 10));

/** Each once, the latest first; those without a sound time stand last, in the service's order. */
export function normalizePopularRows(list: unknown): KeptRow[] {
  // The first row of a route wins, and the map keeps the order of arrival, which the undated rows
  // rely on below.
  const byRoute = new Map<string, KeptRow>();
  for (const row of readKeptRows(list)) {
    const route = meetingRoute(row);
    if (!byRoute.has(route)) byRoute.set(route, row);
  }
  const rows = [...byRoute.values()];
  return [...rows.filter(isDated).sort(byLatestStart), ...rows.filter((row) => !isDated(row))].slice(
    0,
    MOST_ROWS,
  );
}

/**
 * A clock set back can't keep a record young for long, as the distance counts in both directions.
 * An unreadable time becomes NaN, which fails the comparison.
 */
const isYounger = ({ language, updatedAt }: PopularMeetings, milliseconds: number) =>
  language === shownLanguage() && Math.abs(Date.now() - updatedAt) < milliseconds;

export const popularMeetings = forAccountOnDevice<PopularMeetings>(
  async () => {
    // Read once before the wait, so the record names the language that was asked for even if
    // another is shown by the time the answer comes.
    const language = shownLanguage();
    return {
      language,
      rows: normalizePopularRows(await getPopularMeetings({ language })),
      updatedAt: Date.now(),
    };
  },
  {
    place: 'meeting-search:popular:v1',
    read: (stored) => {
      const { language, rows, updatedAt } = recordOf(stored);
      if (typeof language !== 'string') return undefined;
      return { language, rows: normalizePopularRows(listOf(rows)), updatedAt: Number(updatedAt) };
    },
    isFresh: (popular) => isYounger(popular, FRESH_MS),
  },
);

/** What is kept of them, to be shown until the service answers. */
export function readPopularMeetings(): KeptRow[] | undefined {
  const kept = popularMeetings.peek();
  return kept && isYounger(kept, SHOWN_MS) ? kept.rows : undefined;
}
