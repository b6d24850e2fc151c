import type { GroupChatMessage } from '../../data/records/WorkRecords';

/**
 * Both lists as one, oldest first, each message once and as it came last. New ones stand behind the one that comes before
 * them in their own list; a page of older ones stands before the `anchor`.
 */
export function mergeMessages(
  known: readonly GroupChatMessage[],
  incoming: readonly GroupChatMessage[],
  anchor?: string | null,
): GroupChatMessage[] {
  const latest = new Map(incoming.map((message) => [message.id, message]));
  const merged = known.map((message) => latest.get(message.id) ?? message);
  const ids = new Set(known.map(({ id }) => id));
  const fresh = [...latest.values()].filter(({ id }) => !ids.has(id));
  if (!fresh.length) return merged;
  const before = anchor ? merged.findIndex(({ id }) => id === anchor) : -1;
  if (before >= 0) return [...merged.slice(0, before), ...fresh, ...merged.slice(before)];
  const followers = new Map<string | undefined, GroupChatMessage[]>();
  let predecessor: string | undefined;
  for (const message of latest.values()) {
    if (ids.has(message.id)) predecessor = message.id;
    else followers.set(predecessor, [...(followers.get(predecessor) ?? []), message]);
  }
  return [
    ...merged.flatMap((message) => [message, ...(followers.get(message.id) ?? [])]),
    // Nothing of theirs is known: they come after everything that is.
    ...(followers.get(undefined) ?? []),
  ];
}
