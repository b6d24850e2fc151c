/*
 * Keeps the latest public search results on the device, so that a repeated search has rows to show
 * while the service is asked again. createMeetingSearch stores the public group after each
 * completed load and reads it when new words are searched. Entries are told apart by language and
 * keyword and stand latest first.
 */
import { recordOf } from '~/app/base/records/read';
import { recordOnDevice } from '~/app/net/recordOnDevice';
import { meetingCacheIdentity, meetingPlaces } from '../../data/cache/meetingStorage';
import { type KeptRow, readKeptRows } from '../keptRows';
import type { MeetingSearchGroup } from './MeetingSearchGroup';

const KEPT_MS = 5 * 60_000;
const KEPT_SEARCHES = 8;
const MOST_ROWS = 100;

interface SearchKey {
  language: string;
  keyword: string;
}

interface FoundMeetings extends SearchKey {
  foundAt: number;
  rows: KeptRow[];
  pageNum: number;
  hasMore: boolean;
}

/**
 * Another version or identity discards the whole record, while an unsound entry is dropped alone.
 * Version and identity must match what `toText` writes below.
 */
function readSearches(stored: unknown): FoundMeetings[] | undefined {
  const { version, identity, entries } = recordOf(stored);
  const isMine = version === 2 && identity === meetingCacheIdentity();
  if (!isMine || !Array.isArray(entries)) return undefined;
  return entries.flatMap((entry) => {
    const { language, keyword, foundAt, rows, pageNum, hasMore } = recordOf(entry);
    const isSound = typeof language === 'string' && typeof keyword === 'string' && Number(pageNum) > 0;
    if (!isSound) return [];
    return {
      language,
      keyword,
      foundAt: Number(foundAt),
      rows: readKeptRows(rows),
      pageNum: Number(pageNum),
      hasMore: hasMore === true,
    };
  });
}

/** The user's last searches, for all pages of the phone. What is his own is found again from his lists. */
const searches = recordOnDevice<FoundMeetings[]>({
  place: meetingPlaces.searches,
  identify: meetingCacheIdentity,
  read: readSearches,
  toText: (entries) => JSON.stringify({ version: 2, identity: meetingCacheIdentity(), entries }),
});

/**
 * An unreadable `foundAt` is NaN and so never fresh.
 */
const isFresh = ({ foundAt }: FoundMeetings) => Math.abs(Date.now() - foundAt) < KEPT_MS;
const isOther =
  ({ language, keyword }: SearchKey) =>
  (entry: SearchKey) =>
    entry.language !== language || entry.keyword !== keyword;

/** What was found a short while ago, to be shown until the service answers. */
export function readFoundMeetings(key: SearchKey): MeetingSearchGroup | undefined {
  const isElse = isOther(key);
  const found = searches.peek()?.find((entry) => !isElse(entry) && isFresh(entry));
  if (!found) return undefined;
  const { rows, pageNum, hasMore } = found;
  return { rows, pageNum, hasMore, status: 'ready' };
}

export function keepFoundMeetings(key: SearchKey, { rows, pageNum, hasMore }: MeetingSearchGroup): void {
  // A longer group isn't cut, as its rows would no longer fit `pageNum`. The earlier entry stays
  // instead: with full pages of 20, the sixth page leaves the entry of five pages and 100 rows in
  // place.
  if (rows.length > MOST_ROWS) return;
  const found = { ...key, foundAt: Date.now(), rows: readKeptRows(rows), pageNum, hasMore };
  // Taking out the entry with the same key keeps each search single and moves it to the front; a
  // ninth search pushes out the oldest.
  const others = (searches.peek() ?? []).filter((entry) => isFresh(entry) && isOther(key)(entry));
  searches.set([found, ...others].slice(0, KEPT_SEARCHES));
}
