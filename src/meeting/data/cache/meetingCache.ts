import { isRecord, listOf, recordOf } from '~/app/base/records/read';
import { identityHash } from '~/app/base/text/identityHash';
import { recordOnDevice } from '~/app/net/recordOnDevice';
import { resolveSessionId } from '~/app/net/resolveSessionId';
import type { MeetingListScope } from '../../records/meetingQueries';
import { isMeetingListKey, type MeetingListQuery } from './meetingCacheKeys';
import { meetingCacheIdentity, meetingPlaces } from './meetingStorage';

/** What an entry is; what is invalidated is chosen by it. */
export type MeetingCacheMeta =
  | { type: 'meeting-list'; scope: MeetingListScope; query?: MeetingListQuery; complete: boolean }
  | { type: 'meeting-detail'; meetingId: string; language: string }
  | { type: 'meeting-catalog' }
  | { type?: undefined };

export interface MeetingCacheEntry<Value = unknown> {
  value: Value;
  fetchedAt: number;
  lastAccessedAt: number;
  staleTimeMs?: number;
  meta: MeetingCacheMeta;
}

interface StoredEntry {
  key: string;
  entry: MeetingCacheEntry;
}

const MEETING_CACHE_CAPACITY = 24;
const STORED_LISTS = 8;
/** Phones take the text in one piece while the page waits. */
const MAX_STORED_LENGTH = 900_000;

/** Least recently used first. */
const entries = new Map<string, MeetingCacheEntry>();
const underWay = new Map<string, Promise<unknown>>();
const revisions = new Map<string, number>();
let generation = 0;
let owner: string | undefined;
/** What lies in storage because this page has put it there. */
let saved: StoredEntry[] | undefined;
/** The lists that do lie there: others are too long, or too many, and this page's alone. */
let inStorage = new Set<string>();

/** A long list isn't written out only to learn that it is too long. */
function storedTextOf(item: StoredEntry, room: number): string {
  const rows = listOf(recordOf(item.entry.value).records);
  if (rows.length && JSON.stringify(rows[0]).length * rows.length > room * 1.2) return '';
  const text = JSON.stringify(item);
  return text.length <= room ? text : '';
}

function toStoredText(items: StoredEntry[]): string {
  let room = MAX_STORED_LENGTH;
  inStorage = new Set();
  const texts = items.flatMap((item) => {
    const text = storedTextOf(item, room);
    room -= text.length;
    if (!text) return [];
    inStorage.add(item.key);
    return text;
  });
  const identity = JSON.stringify(meetingCacheIdentity());
  return texts.length ? `{"version":2,"identity":${identity},"entries":[${texts.join()}]}` : '';
}

function readStored(value: unknown): StoredEntry[] | undefined {
  const { version, identity, session, entries: list } = recordOf(value);
  const isMine =
    version === 2
      ? identity === meetingCacheIdentity()
      : version === 1 && session === identityHash(resolveSessionId());
  if (!isMine || !Array.isArray(list)) return undefined;
  return list.filter((item): item is StoredEntry => {
    const { key, entry } = recordOf(item);
    return typeof key === 'string' && isMeetingListKey(key) && isRecord(entry) && entry.value !== undefined;
  });
}

const stored = recordOnDevice<StoredEntry[]>({
  place: meetingPlaces.lists,
  identify: meetingCacheIdentity,
  read: readStored,
  toText: toStoredText,
  // Another page of the phone has changed a list, or dropped it.
  onChange: (items) => items !== saved && takeOver(items),
});

function takeOver(items: StoredEntry[]): void {
  for (const key of inStorage) entries.delete(key);
  inStorage = new Set(items.map(({ key }) => key));
  // The most recently used stands first.
  for (const { key, entry } of [...items].reverse()) entries.set(key, { ...entry, meta: entry.meta ?? {} });
}

/** Before everything else: nobody sees what belongs to the user before him. */
function hydrate(): void {
  const identity = meetingCacheIdentity();
  if (identity === owner) return;
  if (owner) {
    generation += 1;
    underWay.clear();
    for (const [key, { meta }] of entries) if (meta.type !== 'meeting-catalog') entries.delete(key);
  }
  owner = identity;
  const items = identity ? stored.peek() : undefined;
  if (items) takeOver(items);
}

function persist(): void {
  if (!owner) return;
  saved = [...entries]
    .flatMap(([key, entry]) => (isMeetingListKey(key) ? { key, entry } : []))
    .sort((a, b) => b.entry.lastAccessedAt - a.entry.lastAccessedAt)
    .slice(0, STORED_LISTS);
  try {
    stored.set(saved);
  } catch {
    // In the middle of a logout nothing more is kept.
  }
}

function moveToEnd(key: string, entry: MeetingCacheEntry): void {
  entries.delete(key);
  entries.set(key, entry);
}

/** What is kept under a key, however old. Its value is what was stored under that key. */
export function getMeetingCacheEntry<Value = unknown>(key: string): MeetingCacheEntry<Value> | undefined {
  hydrate();
  const entry = entries.get(key);
  if (!entry) return undefined;
  entry.lastAccessedAt = Date.now();
  moveToEnd(key, entry);
  return entry as MeetingCacheEntry<Value>;
}

export function setMeetingCacheEntry<Value>(
  key: string,
  value: Value,
  { staleTimeMs, meta = {} }: { staleTimeMs?: number; meta?: MeetingCacheMeta } = {},
): Value {
  hydrate();
  const now = Date.now();
  moveToEnd(key, { value, fetchedAt: now, lastAccessedAt: now, staleTimeMs, meta });
  for (const oldest of entries.keys()) {
    if (entries.size <= MEETING_CACHE_CAPACITY) break;
    entries.delete(oldest);
  }
  if (isMeetingListKey(key)) persist();
  return value;
}

export const isMeetingCacheEntryFresh = (
  entry: Pick<MeetingCacheEntry, 'fetchedAt' | 'staleTimeMs'> | undefined,
  now = Date.now(),
): boolean => !!entry && entry.staleTimeMs !== undefined && now - entry.fetchedAt < entry.staleTimeMs;

export function deleteMeetingCacheEntry(key: string): boolean {
  const isKnown = entries.delete(key);
  if (isKnown && isMeetingListKey(key)) persist();
  return isKnown;
}

type Predicate = (entry: MeetingCacheEntry, key: string) => boolean;

/** Drops what the predicate names, and outdates everything that is on its way. */
export function invalidateMeetingCacheWhere(predicate: Predicate): void {
  hydrate();
  generation += 1;
  underWay.clear();
  for (const [key, entry] of entries) if (predicate(entry, key)) entries.delete(key);
  persist();
}

export function invalidateMeetingCacheKey(key: string): void {
  hydrate();
  revisions.set(key, (revisions.get(key) ?? 0) + 1);
  entries.delete(key);
  for (const name of underWay.keys()) {
    if (name === key || name.startsWith(`${key}:page:`)) underWay.delete(name);
  }
  if (isMeetingListKey(key)) persist();
}

/** The updater gives back the same value where nothing changes. How old an entry is stays as it was. */
export function updateMeetingCacheWhere(
  predicate: Predicate,
  update: (value: unknown, meta: MeetingCacheMeta, key: string) => unknown,
): void {
  hydrate();
  let hasChanged = false;
  const chosen = [...entries].filter(([key, entry]) => predicate(entry, key));
  for (const [key, entry] of chosen) {
    const value = update(entry.value, entry.meta, key);
    if (value === undefined || value === null || value === entry.value) continue;
    moveToEnd(key, { ...entry, value, lastAccessedAt: Date.now() });
    hasChanged = true;
  }
  if (hasChanged) persist();
}

/** One request for all who ask under the same key meanwhile. */
export function shareMeetingRequest<T>(key: string, task: () => Promise<T>): Promise<T> {
  hydrate();
  const running = underWay.get(key);
  if (running) return running as Promise<T>;
  const request: Promise<T> = Promise.resolve()
    .then(task)
    .finally(() => {
      if (underWay.get(key) === request) underWay.delete(key);
    });
  underWay.set(key, request);
  return request;
}

/** Read before a request and again after it: only an answer that nothing has overtaken is kept. */
export function meetingCacheRevision(key?: string): string {
  hydrate();
  return key === undefined ? String(generation) : `${generation}:${revisions.get(key) ?? 0}`;
}
