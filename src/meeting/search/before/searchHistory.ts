import { listOf } from '~/app/base/records/read';
import { readStoredJson, writeStoredJson } from '~/app/base/records/storedJson';
import { meetingHistoryKeys } from '../../data/cache/meetingStorage';

const LENGTH = 10;
export const LONGEST_KEYWORD = 200;

interface HistoryOptions {
  /** Nobody's history is kept. */
  userId: string;
}

const keyOf = (userId: string, scope = 'shared') => `${meetingHistoryKeys(userId)}search:${scope}`;

/** Phones still keep histories of the single lists: they serve until there is one for all. */
const LISTS = ['all', 'mine', 'uploads', 'ai', 'network', 'favorites', 'history', 'booked'];

/** What the user has searched for, the latest first. */
export function getSearchHistory({ userId }: HistoryOptions): string[] {
  if (!userId) return [];
  const stored =
    readStoredJson(keyOf(userId), undefined) ??
    LISTS.flatMap((list) => listOf(readStoredJson(keyOf(userId, list), [])));
  const words = listOf(stored).flatMap((word) => (typeof word === 'string' ? word.trim() || [] : []));
  return [...new Set(words)].slice(0, LENGTH);
}

export function addSearchHistory({ userId }: HistoryOptions, keyword: string): string[] {
  const added = keyword.trim().slice(0, LONGEST_KEYWORD);
  const known = getSearchHistory({ userId });
  if (!userId || !added) return known;
  const words = [added, ...known.filter((word) => word !== added)].slice(0, LENGTH);
  writeStoredJson(keyOf(userId), words);
  return words;
}

export function clearSearchHistory({ userId }: HistoryOptions): string[] {
  if (userId) writeStoredJson(keyOf(userId), []);
  return [];
}
