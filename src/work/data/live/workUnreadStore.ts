import type { ChatReadState } from '../records/WorkRecords';
import { workApi } from '../requests/workApi';
import { assertWorkIdentity, currentWorkIdentity, type WorkIdentitySnapshot } from '../requests/workIdentity';
import { invalidateReadMarks } from '../requests/workRequestCache';
import { canRefreshUnread } from './unreadCounts';

interface UnreadEntry {
  /** The service's last word; of the whole area, or of one chat. */
  data: unknown;
  error: unknown;
  listeners: Set<() => void>;
  /** Grows with our own writes: a reply that was asked for before them is out of date. */
  revision: number;
  pending?: Promise<void>;
  /** Somebody asked while a refresh was on its way. */
  dirty: boolean;
}

const SUMMARY = 'summary';

let identity: WorkIdentitySnapshot | undefined;
let entries = new Map<string, UnreadEntry>();

export function unreadEntry(groupChatId = SUMMARY): UnreadEntry {
  const current = currentWorkIdentity();
  if (identity !== current) {
    identity = current;
    entries = new Map();
  }
  let entry = entries.get(groupChatId);
  if (!entry) {
    entry = { data: null, error: null, listeners: new Set(), revision: 0, dirty: false };
    entries.set(groupChatId, entry);
  }
  return entry;
}

const isBehind = (known: number | undefined, next: number | undefined) =>
  Number.isInteger(known) && !(Number.isInteger(next) && Number(next) >= Number(known));

/** Answers overtake each other: what is further on stays. */
function isOutdated(known: ChatReadState | null, next: ChatReadState, groupChatId: string): boolean {
  if (next?.group_chat_id !== groupChatId) return true;
  if (!known) return false;
  const isOlder = Number.isInteger(next.latest_seq) && isBehind(known.latest_seq, next.latest_seq);
  return isBehind(known.last_read_seq, next.last_read_seq) || isOlder;
}

async function load(entry: UnreadEntry, groupChatId: string | undefined): Promise<void> {
  const snapshot = currentWorkIdentity();
  const { revision } = entry;
  await Promise.resolve();
  try {
    assertWorkIdentity(snapshot);
    const data = groupChatId
      ? await workApi.readState(groupChatId, snapshot.signal)
      : await workApi.unread(snapshot.signal);
    assertWorkIdentity(snapshot);
    if (entry.revision !== revision) return;
    if (groupChatId && isOutdated(entry.data as ChatReadState | null, data as ChatReadState, groupChatId))
      return;
    entry.data = data;
    entry.error = null;
  } catch (error) {
    if (snapshot.signal.aborted || entry.revision !== revision) return;
    entry.error = error;
    if ((Object(error) as { status?: unknown }).status === 404) entry.data = null;
  }
  entry.listeners.forEach((listener) => listener());
}

/** One request at a time; one more follows when somebody asked meanwhile. */
export function refreshUnread(groupChatId?: string): Promise<void> {
  const entry = unreadEntry(groupChatId);
  const { signal } = currentWorkIdentity();
  if (entry.pending) {
    entry.dirty = true;
    return entry.pending;
  }
  entry.pending = load(entry, groupChatId).finally(() => {
    entry.pending = undefined;
    if (!entry.dirty || signal.aborted) return;
    entry.dirty = false;
    if (canRefreshUnread() && entry.listeners.size) void refreshUnread(groupChatId);
  });
  return entry.pending;
}

export const requestUnreadRefresh = (): void => void refreshUnread();

/** The user has seen the chat up to this message. False when the service doesn't know it yet. */
export async function markChatRead(
  groupChatId: string,
  messageId: string,
  { signal, eligible }: { signal: AbortSignal; eligible: () => boolean },
): Promise<boolean> {
  if (signal.aborted || !eligible()) return false;
  const snapshot = currentWorkIdentity();
  const entry = unreadEntry(groupChatId);
  entry.revision += 1;
  try {
    // Goes on when the screen closes: the message was read.
    await workApi.markRead(groupChatId, messageId);
    assertWorkIdentity(snapshot);
  } catch {
    return false;
  }
  invalidateReadMarks();
  await refreshUnread(groupChatId);
  requestUnreadRefresh();
  return true;
}
